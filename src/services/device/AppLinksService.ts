import { AppService } from '@/core/services';
import { onAppLink } from '@/platform/appLinks';

/** Hands links that the system gives to the app to whoever opens them. */
export class AppLinksService extends AppService {
  static override readonly serviceName = 'AppLinksService';

  private early: string[] = [];
  private open: ((url: string) => void) | null = null;

  override init(): void {
    super.init();
    onAppLink((url) => this.onLink(url));
  }

  onLink(url: string): void {
    if (this.open) this.open(url);
    else this.early.push(url);
  }

  /** The link router calls this when it can open pages; links that came before it follow at once. */
  setOpener(open: (url: string) => void): void {
    this.open = open;
    for (const url of this.early.splice(0)) open(url);
  }
}

import { AppLogger } from '@/core/logger';
import { AppService } from '@/core/services';
import { dropPicturesFetchedBefore } from '@/platform/pictureCache';

const keptFor = 30 * 24 * 60 * 60 * 1000;

/** Drops pictures that were fetched a month ago, so that the cache holds what is looked at. */
export class PictureCacheService extends AppService {
  static override readonly serviceName = 'PictureCacheService';

  private readonly logger = new AppLogger('PictureCacheService');

  override async onAppStarted(): Promise<void> {
    try {
      await dropPicturesFetchedBefore(Date.now() - keptFor);
    } catch (error) {
      this.logger.severe('Failed to drop old pictures.', error);
    }
  }
}

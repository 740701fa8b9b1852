import { AppService } from '@/core/services';

/** The site sends browsers no messages; while the app is open its live connection tells the news. */
export class MessagingService extends AppService {
  static override readonly serviceName = 'MessagingService';
}

export async function requestPushPermission(): Promise<void> {}

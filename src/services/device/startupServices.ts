import { AppService } from '@/core/services';

/** Opens the row of services; holds nothing. */
export class FirstStartupService extends AppService {
  static override readonly serviceName = 'FirstStartupService';
}

/** Closes the row of services; holds nothing. */
export class TrailingStartupService extends AppService {
  static override readonly serviceName = 'TrailingStartupService';
}

import { AppLogger } from '@/core/logger';

export const chatLogger = new AppLogger('ChatClient');

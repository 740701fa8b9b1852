import { EventEmitter } from '@/core/reactions';
import type { Ref } from '@/core/ref';
import { AppService, getService } from '@/core/services';
import type { EmberlitPost } from '@/models';

/** Tells whoever shows posts what became of one that was just written. */
export class PostEventsService extends AppService {
  static override readonly serviceName = 'PostEventsService';

  static get instance(): PostEventsService {
    return getService(PostEventsService);
  }

  readonly postPublished = new EventEmitter<Ref<EmberlitPost>>();
  readonly postScheduled = new EventEmitter<Ref<EmberlitPost>>();
  readonly postDraftSaved = new EventEmitter<Ref<EmberlitPost>>();
  readonly postEdited = new EventEmitter<Ref<EmberlitPost>>();
}

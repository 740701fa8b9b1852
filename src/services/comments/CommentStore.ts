import type { Ref } from '@/core/ref';
import type { EmberlitPost, Game, User } from '@/models';

export type CommentResource = Ref<EmberlitPost> | Ref<Game> | Ref<User>;

import { compileRoutes } from '../site/router.ts';
import { socketRoutes } from '../socket/routes.ts';
import { accountRoutes } from './account.ts';
import { authRoutes } from './auth.ts';
import { chatRoutes } from './chat.ts';
import { commentRoutes } from './comments.ts';
import { communityRoutes } from './communities.ts';
import { communityDashRoutes } from './communityDash.ts';
import { contentRoutes } from './content.ts';
import { creatorRoutes } from './creators.ts';
import { discoverRoutes } from './discover.ts';
import { editorRoutes } from './editor.ts';
import { feedRoutes } from './feeds.ts';
import { gameRoutes } from './games.ts';
import { notificationRoutes } from './notifications.ts';
import { postRoutes } from './posts.ts';
import { questRoutes } from './quests.ts';
import { reactionRoutes } from './reactions.ts';
import { shopRoutes } from './shop.ts';
import { stickerRoutes } from './stickers.ts';
import { uploadRoutes } from './uploads.ts';
import { userRoutes } from './users.ts';

/** Every feature's table; a new area adds its file here. */
export const apiRoutes = compileRoutes(
  accountRoutes,
  authRoutes,
  chatRoutes,
  commentRoutes,
  communityDashRoutes,
  communityRoutes,
  contentRoutes,
  creatorRoutes,
  discoverRoutes,
  editorRoutes,
  feedRoutes,
  gameRoutes,
  notificationRoutes,
  postRoutes,
  questRoutes,
  reactionRoutes,
  shopRoutes,
  socketRoutes,
  stickerRoutes,
  uploadRoutes,
  userRoutes,
);

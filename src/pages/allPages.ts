/** A browser's address can open any page after a reload, so every name has to be known by then. */
import './auth';
import './chat';
import './communities';
import './developer';
import './games';
import './media';
import './notifications';
import './posts';
import './profiles';
import './quests';
import './realms';
import './search';
import './settings';
import './shop';
import './stickers';

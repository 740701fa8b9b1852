/*
 * Sets up, once on import, how keys and clicks behave.
 */
import { selectOnlyWhatIsClickedTwice } from './doubleClicks';
import { keepFocusNearby } from './keptFocus';
import { handKeysToScrollers } from './scrollKeys';

keepFocusNearby();
handKeysToScrollers();
selectOnlyWhatIsClickedTwice();

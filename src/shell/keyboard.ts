import { keepFocusNearby } from './keptFocus';

keepFocusNearby();

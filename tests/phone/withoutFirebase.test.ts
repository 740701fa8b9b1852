import { walkThroughApp } from './walkThroughApp';

// One process can't hold both ways in which the app is built.
walkThroughApp({ hasFirebase: false, times: 1 });

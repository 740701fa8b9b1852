/**
 * A browser keeps the session in a cookie that no script reads. The device token, which the page
 * itself has to send, is all that lands here.
 */
export { preferences as secrets } from './preferences';

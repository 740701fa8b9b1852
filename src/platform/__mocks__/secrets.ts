export { preferences as secrets } from './preferences';

/** For what one user has written, which nobody else may read: on phones no other app or person can. */
export { preferences as privateNotes } from './preferences';

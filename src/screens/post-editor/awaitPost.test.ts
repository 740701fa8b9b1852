import type { JsonMap } from '@/core/jsonTypes';
import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { EmberlitPost, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { GridService } from '@/realtime/grid/service';
import { PostEventsService } from '@/services/posts/PostEventsService';
import * as growl from '@/ui/growl/showGrowlSnackbar';
import { awaitPost } from './awaitPost';

const film = { id: 5, status: 'active', is_processing: true, user: { id: 1 }, communities: [] };
const ready = { ...film, is_processing: false };

/** Somebody has published a film, which the site still prepares. */
function publishFilm(answer: JsonMap) {
  registerService(new ModelService());
  registerService(new PostEventsService());
  const grid = registerService(Object.create(GridService.prototype) as GridService);
  const listeners = new Set<() => void>();
  grid.onReconnected = (listener) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  };
  currentUserRef.set(User.register({ id: 1 }));
  awaitPost(EmberlitPost.register(film));
  const asked = answerPaths({ 'mobile/post/5': answer });
  const told = jest.spyOn(growl, 'showGrowlSnackbar').mockReset().mockReturnValue();
  return async (meanwhile = () => {}) => {
    for (const listener of listeners) listener();
    meanwhile();
    await new Promise((done) => setTimeout(done, 20));
    return { tells: told.mock.calls.length, asks: asked.length };
  };
}

test.each([
  ['is ready', { post: ready }, { tells: 1, asks: 1 }],
  ['is still being prepared', { post: film }, { tells: 0, asks: 2 }],
  ['was removed', { post: null }, { tells: 0, asks: 1 }],
  ['was taken back', { post: { ...ready, status: 'draft' } }, { tells: 0, asks: 1 }],
])('who comes back twice to a film that %s', async (_case, answer, outcome) => {
  const comeBack = publishFilm(answer);
  await comeBack();
  expect(await comeBack()).toEqual(outcome);
});

test.each([
  [
    'its event comes as well',
    () => PostEventsService.instance.postPublished.emit(EmberlitPost.register(ready)),
  ],
  ['somebody else signs in', () => currentUserRef.set(User.register({ id: 2 }))],
])('a film that was asked about is left alone when %s', async (_case, happen) => {
  const comeBack = publishFilm({ post: ready });
  await comeBack(happen);
  expect(await comeBack()).toEqual({ tells: 0, asks: 1 });
});

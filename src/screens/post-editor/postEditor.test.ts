import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { EmberlitPost, Game, ModelService } from '@/models';
import { transport } from '@/platform/transport';
import * as wakeLock from '@/platform/wakeLock';
import { KeepAwakeService } from '@/services/device/KeepAwakeService';
import { PostEditorMediaEntry } from './media/PostEditorMediaEntry';
import { PostEditorController } from './PostEditorController';
import { findSaved } from './savePost';

jest.mock('@/services/media/pickedImageResize', () => ({
  pickedImageResize: async () => ({ uri: 'a.png', name: 'a.png', type: 'image/png' }),
}));

const lead = JSON.stringify({
  version: '1.0.0',
  createdOn: 1,
  context: 'emberlit-post-lead',
  content: [{ type: 'paragraph', content: [{ type: 'text', text: 'Hi' }] }, { type: 'hologram' }],
  hydration: [],
});
const realm = { id: 7, name: 'Cities', path: 'cities', added_on: 1 };
const post = {
  id: 5,
  status: 'active',
  lead_content: lead,
  has_article: true,
  as_game_owner: true,
  communities: [],
  user: { id: 1 },
  realms: [{ id: 70, emberlit_post_id: 5, realm, added_on: 1 }],
};

beforeEach(() => {
  registerService(new ModelService());
  registerService(new KeepAwakeService());
  jest.mocked(transport).mockClear();
});

const editorOf = (isNew = false) =>
  new PostEditorController({ post: EmberlitPost.register(post), isNew });

test('a load that breaks off is made good by the next one, and nothing counts as changed', async () => {
  const said = jest.spyOn(console, 'error').mockImplementation(() => {});
  const answers = { 'manage/save': { post }, 'posts/article': { article: 'damaged' } };
  answerPaths(answers);
  const editor = editorOf();
  await editor.form.load();
  expect(editor.form.errorController.issue.peek()).toBe('general');
  expect(said).toHaveBeenCalledTimes(1);

  answers['posts/article'].article = lead.replace('post-lead', 'post-article');
  await editor.form.load();
  await editor.form.load();
  expect(editor.form.loaded.peek()).toBe(true);
  expect(editor.realms).toHaveLength(1);
  expect(editor.form.asksBeforeLeaving).toBe(false);
  expect(editor.hasSomethingToSave).toBe(true);
  expect(editor.form.values).toMatchObject({
    lead_content: expect.stringContaining('{"type":"hologram"}'),
    attached_realms: [7],
    as_game_owner: true,
  });
});

test('a save keeps a post to its key groups, even if answers meanwhile name none', async () => {
  const withGroups = { ...post, key_groups: [{ id: 3, name: 'Testers' }] };
  const article = lead.replace('post-lead', 'post-article');
  answerPaths({
    'manage/save': { post: withGroups, emberlitPost: withGroups },
    // Read with each request, also while the editor loads.
    get 'posts/article'() {
      EmberlitPost.register({ ...post, key_groups: [] });
      return { article };
    },
  });
  const editor = editorOf();
  await editor.form.load();
  await editor.form.submit();
  const [request] = jest.mocked(transport).mock.lastCall ?? [];
  expect(JSON.parse(String(request?.body))).toMatchObject({ keyGroups: { 3: true } });
});

test('an upload that is answered without its picture has failed, and only that one goes', async () => {
  answerPaths({ 'manage/save': { post }, 'add-media': { success: true, mediaItems: [] } });
  const editor = editorOf(true);
  const kept = new PostEditorMediaEntry('image', {});
  const pickedFile = { asset: { id: 'a' } } as never;
  editor.addMedia([kept, new PostEditorMediaEntry('image', { pickedFile })]);
  expect(editor.isUploading).toBe(true);
  expect(editor.obstacle).toBe('You must wait for uploads to finish.');
  await new Promise((done) => setTimeout(done, 20));
  expect(editor.media).toEqual([kept]);
  expect(editor.isUploading).toBe(false);
});

test('the screen may go dark once a picture is removed that is still being fetched', () => {
  const keepsOn = jest.spyOn(wakeLock, 'keepScreenOn').mockResolvedValue();
  const editor = editorOf(true);
  const pickedFile = { asset: { file: () => new Promise(() => {}) } } as never;
  const entry = new PostEditorMediaEntry('image', { pickedFile });
  editor.addMedia([entry]);
  expect(keepsOn).toHaveBeenLastCalledWith(true);
  editor.removeMedia(entry);
  expect(keepsOn).toHaveBeenLastCalledWith(false);
});

test.each([
  ['taken off', null],
  ['changed for one of their own', { id: 4, developer: { id: 1 } }],
])("a post that a game owner posts is its author's again once the game is %s", async (_, other) => {
  const game = { id: 3, developer: { id: 2 } };
  answerPaths({ 'manage/save': { post: { ...post, has_article: false, game } } });
  const editor = editorOf();
  await editor.form.load();
  expect(editor.form.values).toMatchObject({ post_to_user_profile: false, as_game_owner: true });
  editor.chooseGame(other && Game.register(other));
  expect(editor.form.values).toMatchObject({
    game_id: other?.id ?? 0,
    post_to_user_profile: true,
    as_game_owner: false,
  });
});

test.each([
  ['a draft needs', false],
  ['a published post can lack', true],
])('%s a channel in each community', async (_case, wasPublished) => {
  const attachedCommunities = [{ id: 1, community: { id: 4 } }];
  const plain = { ...post, has_article: false };
  answerPaths({ 'manage/save': { post: plain, attachedCommunities, wasPublished } });
  const editor = editorOf();
  await editor.form.load();
  expect(editor.obstacle === null).toBe(wasPublished);
  const sent = JSON.parse(JSON.stringify(editor.form.values));
  expect(sent.attached_communities).toEqual([{ community_id: 4 }]);
});

const changed = lead.replace('"Hi"', '"Hi there"');
test.each([
  ['the site holds what was sent', changed, changed, true],
  ['the site holds what was there before', changed, lead, false],
  ['what was sent is what was there before', lead, lead, false],
])('a save got no answer, and %s', async (_case, sent, held, isFound) => {
  const editor = editorOf();
  answerPaths({ 'mobile/post': { post: { ...post, lead_content: held } } });
  const found = await findSaved(editor, { status: 'active', lead_content: sent });
  expect(found !== null).toBe(isFound);
});

test.each([
  ['came out elsewhere stays out', 'active', true, 0],
  ['is still being prepared is saved', 'active', false, 1],
  ['is one still is saved', 'draft', false, 1],
])('a draft of a post that %s', async (_case, status, isOut, saves) => {
  jest.useFakeTimers();
  const draft = { ...post, status: 'draft', has_article: false };
  answerPaths({ 'manage/save': { post: draft } });
  const editor = new PostEditorController({ post: EmberlitPost.register(draft), isNew: false });
  await editor.form.load();
  const held = { ...draft, status };
  answerPaths({ 'manage/save': { post: held, wasPublished: isOut, emberlitPost: held } });
  await editor.saveDraft();
  const sent = jest.mocked(transport).mock.calls.filter(([{ body }]) => body);
  expect(sent).toHaveLength(saves);
  expect([editor.wasPublished.peek(), editor.post.peek().status]).toEqual([isOut, status]);
  jest.useRealTimers();
});

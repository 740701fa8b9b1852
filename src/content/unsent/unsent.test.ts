import { registerService } from '@/core/services';
import { answerPaths } from '@/core/testing';
import { Community, CommunityChannel, ModelService, User } from '@/models';
import { currentUserRef } from '@/models/currentUser';
import { postEditorRoute } from '@/pages/posts';
import { passwordRoute } from '@/pages/settings';
import { replaceStackWithRoute } from '@/routes/pushRoute';
import { rootNavigator } from '@/routes/RouteNavigator';
import {
  keepUnsentTexts,
  offerUnsentPages,
  offerUnsentTexts,
  type UnsentPage,
} from '@/services/unsent/unsentTexts';
import { AppForm } from '@/ui/forms/AppForm';
import { ContentDocument } from '../document/ContentDocument';
import { readBackAll } from './readBack';

const offered: UnsentPage[][] = [];
let answer = false;
offerUnsentPages.fill(async (pages) => {
  offered.push(pages);
  return answer;
});

const signIn = (id: number) => currentUserRef.set(User.register({ id, username: `user${id}` }));

beforeEach(() => {
  registerService(new ModelService());
  offered.length = 0;
  answer = false;
});

test('unsent texts are offered to their user alone, until they answer', async () => {
  signIn(1);
  void replaceStackWithRoute(postEditorRoute, {});
  rootNavigator.peek()[0]?.unsent.add(() => ({ lead: 'An owl', film: new Map(), draft: true }));
  await keepUnsentTexts();

  signIn(2);
  await offerUnsentTexts();
  expect(offered).toEqual([]);
  signIn(1);
  await offerUnsentTexts();
  answer = true;
  await offerUnsentTexts();
  await offerUnsentTexts();
  expect(offered).toHaveLength(2);
  expect(offered[1]).toMatchObject([
    { name: 'do-post', values: { lead: 'An owl', draft: true }, isPart: true },
  ]);
});

test('passwords are written down nowhere, and choices only with words beside them', async () => {
  signIn(3);
  void replaceStackWithRoute(passwordRoute);
  const form = new AppForm();
  const password = form.field<string>('password');
  password.isTyped = true;
  password.isSecret = true;
  password.edit('open sesame');
  form.field<string>('audience').edit('friends');
  rootNavigator.peek()[0]?.unsent.add(() => form.unsent);
  await keepUnsentTexts();
  await offerUnsentTexts();
  expect(offered).toEqual([]);

  const note = form.field<string>('note');
  note.isTyped = true;
  note.edit('A new one');
  await keepUnsentTexts();
  await offerUnsentTexts();
  expect(offered[0]?.[0]?.values).toEqual({ note: 'A new one', audience: 'friends' });
});

test('texts, dates and the records that they are about come back', async () => {
  signIn(4);
  const community = { id: 7, name: 'Owls', path: 'owls' };
  const channel = { id: 8, title: 'Night' };
  const targets = [
    { community: Community.register(community), channel: CommunityChannel.register(channel) },
  ];
  const lead = ContentDocument.fromJson(new ContentDocument('emberlit-post-lead').toJsonText());
  void replaceStackWithRoute(postEditorRoute, {});
  const at = new Date(5000);
  rootNavigator.peek()[0]?.unsent.add(() => ({ title: 'Owls', lead, targets, at }));
  await keepUnsentTexts();
  await offerUnsentTexts();

  registerService(new ModelService());
  answerPaths({ '/mobile/community/7': { community, channels: [channel] } });
  const back = await readBackAll(offered[0]?.[0]?.values ?? {});
  expect(back).toMatchObject({ title: 'Owls', at, lead: { context: 'emberlit-post-lead' } });
  const [target] = back.targets as typeof targets;
  expect([target?.community.peek().name, target?.channel.peek().title]).toEqual(['Owls', 'Night']);
});

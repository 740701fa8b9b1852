/*
 * Runs one scenario against several loaders: a first load is answered with null, then two loads
 * run at once and their answers arrive in a chosen order. At the end the error controller must
 * hold no issue, whichever of the two loads brought the good answer. A table pairs each loader
 * with its controller, so the test needs to know nothing else about it.
 */
import type { ErrorController } from '@/core/errors';
import { registerService } from '@/core/services';
import { answerAlways, siteAnswer } from '@/core/testing';
import { Community, Game, ModelService, Realm, User } from '@/models';
import { transport } from '@/platform/transport';
import { OpenCommunity } from './communities/OpenCommunity';
import { CreatorExperienceLoader } from './creators/CreatorExperienceLoader';
import { GameOverview } from './games/GameOverview';
import { ProfileSummary } from './profiles/ProfileSummary';
import { OpenRealm } from './realms/OpenRealm';

const id = 5;
const record = { id, path: 'rogue', developer: { id } };
/**
 * The same answer serves every loader, so it carries the keys of all of them side by side.
 */
const answer = {
  ...{ user: record, game: record, realm: record, community: record, owner: record },
  ...{ creatorExperience: record, items: [], posts: [] },
};

type Loader = [errors: ErrorController, load: () => Promise<void>];

/**
 * Entries are functions, so that a page is made after its test has registered the model service.
 */
const loaders: Record<string, () => Loader> = {
  community: () => {
    const page = new OpenCommunity(Community.register(record));
    return [page.errors, page.load];
  },
  'people of a community': () => {
    const page = new OpenCommunity(Community.register(record));
    return [page.staffErrors, page.loadStaff];
  },
  profile: () => {
    const profile = new ProfileSummary(User.register({ id }));
    return [profile.errors, profile.load];
  },
  realm: () => {
    const page = new OpenRealm(Realm.register(record), {});
    return [page.errors, page.load];
  },
  game: () => {
    const overview = new GameOverview(Game.register(record));
    return [overview.errors, overview.load];
  },
  "creator's level": () => {
    const loader = new CreatorExperienceLoader();
    // This load is called on its object, while the others are handed over bare and must work
    // without one.
    return [loader.errors, () => loader.load()];
  },
};

/** Leaves the first questions open, and gives the functions that answer them. */
function holdAnswers() {
  const held: ((isGood: boolean) => void)[] = [];
  let isHolding = true;
  jest.mocked(transport).mockImplementation(async () => {
    // A held request waits for its verdict, and false makes it fail as if offline. Requests sent
    // after the release succeed at once.
    const isGood = !isHolding || (await new Promise<boolean>((resolve) => held.push(resolve)));
    if (!isGood) throw new Error('offline');
    return siteAnswer(answer);
  });
  return async () => {
    // Waiting one turn of the event loop lets both loads send their first requests before the
    // holding ends.
    await new Promise(setImmediate);
    isHolding = false;
    return held;
  };
}

test.each(Object.entries(loaders))(
  'what is read again takes the place of an error, whoever asked for it: %s',
  async (_, make) => {
    registerService(new ModelService());
    const [errors, load] = make();
    answerAlways(null);
    await load();
    const release = holdAnswers();
    const loads = [load(), load()];
    const [first, ...later] = await release();
    for (const end of later) end(true);
    await new Promise(setImmediate);
    // With two requests held, the second has succeeded by now and the first fails late, which must
    // not bring an error back. If both loads share one request, there is no later one, and the
    // first has to succeed.
    first?.(later.length === 0);
    await Promise.all(loads);
    expect(errors.issue.peek()).toBeNull();
  },
);

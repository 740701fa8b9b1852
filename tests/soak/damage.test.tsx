/*
 * Feeds randomly damaged texts and posts to the app and checks that everything undamaged around
 * them still appears. The setup takes genuine samples from the demo site and then closes it, so
 * during the tests the mocked transport gives the answers. One seeded Dice chooses samples and
 * damage for both tests, which split COUNT between them, and the draws of the second therefore
 * depend on those of the first.
 */
import { setImmediate as nextTask } from 'node:timers/promises';
import { render, screen } from '@testing-library/react-native';
import { ContentViewer } from '@/content/viewer/ContentViewer';
import type { JsonMap } from '@/core/jsonTypes';
import { getService, registerService } from '@/core/services';
import { ModelService } from '@/models';
import { transport } from '@/platform/transport';
import { AccountService } from '@/services/account/AccountService';
import { KeepAwakeService } from '@/services/device/KeepAwakeService';
import { OrientationService } from '@/services/device/OrientationService';
import { FeedController } from '@/services/feeds/FeedController';
import { ThemeService } from '@/services/ThemeService';
import { AppText } from '@/ui/text/AppText';
import { AppThemeBuilder } from '@/ui/theme/AppThemeScope';
import { startSite } from '../../demo-site/testClient.ts';
import { documentText, writeDocument } from '../../demo-site/world/documents.ts';
import { drawnPicture } from '../../demo-site/world/pictures.ts';
import { Dice } from './damage';

const COUNT = Number(process.env.SOAK_COUNT ?? 2000);
const SEED = Number(process.env.SOAK_SEED ?? Math.floor(Math.random() * 1e9));
/**
 * The default of 2000 gives 150 seconds for each test.
 */
const TIME_LIMIT = 30_000 + COUNT * 60;
/** So many texts share a screen. */
const SCREENFUL = 20;

const dice = new Dice(SEED);
/**
 * Its blocks become the pool that damagedText draws from, so a kind of block missing here is never
 * damaged.
 */
const EVERY_BLOCK = `# Heading

> A quote

- An item

1. Another

| Hidden

    code

---

[[youtube-video:a1b2c3]]

[[soundcloud-song:123]]

[[sketchfab-model:a1b2c3]]

[[loop:frog-yes]]

[[sticker:608]]

[[button:jam-27]]

[[invite:1]]

!picture

@demo, **bold** _slanted_ ~~gone~~ \`code\` #tag [link](https://a.example) :grin:`;

let items: JsonMap[];
let text: { content: unknown[]; hydration: JsonMap[] };

beforeAll(async () => {
  const site = await startSite();
  await site.signIn('demo');
  ({ items } = await site.api('/web/posts/for-you', { perPage: 50 }));
  const { world } = site.site;
  const picture = drawnPicture('shots/bedroom', 'comment');
  world.mediaItems.set(picture.id, picture);
  const document = writeDocument('user-bio', EVERY_BLOCK, 0, { picture });
  // Parsed back from the stored form, so that blocks and hydration can be damaged separately.
  text = JSON.parse(documentText(world, document));
  await site.close();
  for (const service of [ModelService, AccountService, ThemeService, KeepAwakeService]) {
    registerService(new service());
  }
  registerService(new OrientationService());
});

// Damage is logged and reported, as it should be.
beforeEach(() => {
  console.error = () => {};
});

/**
 * The payload is a function so that each request can get new damage. Going through JSON also
 * matters: a key set to undefined disappears from the answer, and an undefined list entry arrives
 * as null.
 */
function answer(payload: () => unknown) {
  jest
    .mocked(transport)
    .mockReset()
    .mockImplementation(async () => ({
      status: 200,
      headers: { 'content-type': ['application/json'] },
      text: JSON.stringify({ payload: payload() }),
    }));
}

const paragraph = (text: string) => ({ type: 'paragraph', content: [{ type: 'text', text }] });

/** Nothing in it may keep its last paragraph from being read. */
function damagedText(last: string): string {
  // One to four blocks, possibly the same one twice. The closing paragraph is added after the
  // damage and so stays intact.
  const blocks = Array.from({ length: 1 + dice.upTo(4) }, () => dice.pick(text.content));
  return JSON.stringify({
    ...text,
    content: [...dice.damaged(blocks), paragraph(last)],
    hydration: dice.damaged(text.hydration),
  });
}

const screenful = Array.from({ length: SCREENFUL }, (_, i) => i);

test(
  `damaged texts leave everything around them standing (seed ${SEED})`,
  async () => {
    answer(() => ({ data: dice.damaged(dice.pick(items)).user }));
    for (let drawn = 0; drawn < COUNT / 2; drawn += SCREENFUL) {
      // The number at the end tells the texts of a screen apart and keeps their keys distinct even
      // when the blocks are the same.
      const texts = screenful.map((i) => damagedText(`end of ${i}`));
      const view = await render(
        <AppThemeBuilder>
          {texts.map((text) => (
            <ContentViewer key={text} content={text} />
          ))}
          <AppText>below</AppText>
        </AppThemeBuilder>,
      );
      // A text counts as blank when its last paragraph is not on the screen, whatever became of
      // the blocks before it. The comparison with an empty list prints the start of each such
      // text.
      const blank = screenful.filter((i) => !screen.queryByText(`end of ${i}`));
      expect(blank.map((i) => texts[i]?.slice(0, 2000))).toEqual([]);
      expect(screen.getByText('below')).toBeTruthy();
      await view.unmount();
    }
  },
  TIME_LIMIT,
);

test(
  `damaged posts leave the others in their feed (seed ${SEED})`,
  async () => {
    for (let drawn = 0; drawn < COUNT / 2; drawn++) {
      // Windows of neighbouring entries overlap from round to round, so models left from an
      // earlier round could hide a loss in this one.
      getService(ModelService).clear();
      const from = dice.upTo(items.length - 6);
      const entries = items.slice(from, from + 6);
      // Both draws may name the same entry, so one or two of the six are damaged and at least four
      // are intact.
      const damagedOnes = new Set([dice.upTo(6), dice.upTo(6)]);
      const page = entries.map((entry, i) => (damagedOnes.has(i) ? dice.damaged(entry) : entry));
      answer(() => ({ items: page, posts: [] }));
      const feed = FeedController.forGame(1);
      // Yields to the event loop until the first page has been handled. Reading items earlier
      // would make intact posts look lost.
      while (feed.isRefreshing.peek()) await nextTask();
      const shown = feed.items.peek().map((item) => item.post.peek()?.peek().id);
      // Only intact entries count. A damaged one may be shown or dropped.
      const lost = entries.filter((entry, i) => {
        return !damagedOnes.has(i) && !shown.includes(entry.action_resource_id as number);
      });
      // The whole page goes into the message, since the damage cannot be told from the missing
      // ids.
      if (lost.length > 0) throw new Error(`Lost posts of ${JSON.stringify(page)}`);
      // Visits each shown post, damaged ones included. The check is simply that nothing throws.
      for (const index of feed.items.peek().keys()) feed.onPageChanged(index);
      feed.detach();
    }
  },
  TIME_LIMIT,
);

/*
 * Shows collectibles, stickers, packs, mastery bars and reactions in their various states. Small
 * factories fill in JSON defaults and wrap the models in refs when the module loads, and the page
 * passes these refs to the cells. Since they live at module level, a change to one, such as the
 * count raised by the button among the reactions, outlasts leaving the page and is seen wherever
 * that ref is drawn.
 */
import { CollectibleCard } from '@/content/collectible/CollectibleCard';
import { ReactionCountChip } from '@/content/reaction/ReactionCountChip';
import { BackpackStickerCell } from '@/content/sticker/BackpackStickerCell';
import { AppStickerPack } from '@/content/sticker/pack/AppStickerPack';
import { StickerCountChip, SupportersChip } from '@/content/sticker/StickerChips';
import { StickerMasteryBar } from '@/content/sticker/StickerMasteryBar';
import { StickerTile } from '@/content/sticker/StickerTile';
import { Ref } from '@/core/ref';
import {
  AcquisitionModel,
  Collectible,
  ReactionCount,
  StickerCountModel,
  StickerModel,
  StickerPackModel,
} from '@/models';
import { VeskydexCollectionController } from '@/services/collection/VeskydexCollectionController';
import { AppButton } from '@/ui/button/AppButton';
import { GridLayout } from '@/ui/lists/GridLayout';
import { GuideRow, GuideSection } from './GuideSection';
import { people } from './people';
import { sampleItem, samplePicture } from './samples';

const nothing = () => {};
/**
 * One controller for all the cards, tied to a single sample user.
 */
const collection = new VeskydexCollectionController(people.partner);
const supporters = Object.values(people);

/**
 * The count doubles as the sticker's id and later as the React key, so the counts must differ.
 */
const stickers = [3, 1_234_567].map((count) =>
  StickerCountModel.fromJson({ sticker_id: count, img_url: samplePicture(70), count }),
);

/**
 * Fields are spread last and so replace the defaults, the id 1 among them.
 */
const sticker = (fields: object) =>
  new Ref(StickerModel.fromJson({ id: 1, img_url: samplePicture(70, 90, 90), ...fields }));

const common = sticker({ name: 'Moth', rarity: 0, mastery: 40 });
/**
 * The long name and the event flag give the tiles with showsOrigin and isSilhouette more to deal
 * with than the common one.
 */
const rare = sticker({ name: 'A Moth That Hardly Anybody Has Seen', rarity: 3, is_event: true });

/**
 * The index becomes the id, 0 or 1, which the grid uses as key.
 */
const packs = ['Moths', 'Everything That Ever Flew Around A Lamp'].map((name, id) => {
  const pack = new Ref(StickerPackModel.fromJson({ id, name }));
  // Just the first pack gets a media item, so the second shows how a pack looks without one.
  if (id === 0) pack.value.mediaItem = sampleItem(250);
  return pack;
});

/**
 * Ids start at 1 while the index starts at 0: the counts 1, 41 and 1234567 get the ids 1, 2 and 3.
 * Only the second has did_react set. The lower row's chosenId of 1 therefore points to the
 * reaction that starts with a count of 1, not to the one already reacted to.
 */
const reactions = [1, 41, 1_234_567].map(
  (count, index) =>
    new Ref(
      ReactionCount.fromJson({
        id: index + 1,
        img_url: samplePicture(index * 110, 100, 100),
        short_name: `wave${index}`,
        count,
        did_react: index === 1,
      }),
    ),
);

/**
 * Two ways to get a collectible, by purchase and as a charge reward, each with the fields that
 * belong to its method.
 */
const ways = [
  { id: 'a', method: 'shop-purchase', sale_id: 1 },
  { id: 'b', method: 'charge-reward', sticker_pack_id: 2, sticker_pack_is_charge_reward: true },
].map((way) => new Ref(AcquisitionModel.fromJson(way)));

/**
 * Without found, a collectible has an empty list of acquisitions, as the first sample does.
 */
function collectible(id: string, fields: object, found: typeof ways = []) {
  const made = new Ref(
    Collectible.fromJson({ id, type: 'Sticker', image_url: samplePicture(190, 90, 90), ...fields }),
  );
  // Assigned after fromJson, as a ref of its own; the second and third samples share the array
  // inside but not the ref around it.
  made.value.acquisitions = new Ref(found);
  return made;
}

/**
 * The first is unlocked with a mastery of 140, above a full hundred. The other two don't set
 * is_unlocked, and the third replaces the default picture with a path that leads nowhere, to show
 * a picture that fails.
 */
const collectibles = [
  collectible('1', { name: 'Moth', is_unlocked: true, sticker_mastery: 140 }),
  collectible('2', { name: 'The Very Long Name Of A Background That Nobody Has' }, ways),
  collectible('3', { name: 'No picture', image_url: '/nowhere.png', sticker_mastery: 30 }, ways),
];

/**
 * The optional call covers an index that the type checker may regard as possibly undefined.
 */
const joinIn = () =>
  reactions[0]?.update((held) => {
    // Changes the held model in place and returns the same object, so the count goes from 1 to 2
    // to 3 with repeated taps, while did_react stays as it was. Both rows draw this ref.
    held.count++;
    return held;
  });

/** Stickers, reactions, and what is collected. */
export const StickersPage = () => (
  <>
    <GuideSection title="Collectibles">
      <GridLayout
        items={collectibles}
        keyOf={(item) => item.peek().id}
        columns={3}
        columnSpacing={8}
        renderItem={(item) => <CollectibleCard collectible={item} collection={collection} />}
      />
    </GuideSection>
    <GuideSection title="Stickers">
      <GuideRow>
        <StickerTile sticker={common} count={1} />
        <StickerTile sticker={rare} count={1_234_567} showsOrigin />
        <StickerTile sticker={rare} isSilhouette />
        <BackpackStickerCell entry={{ sticker: common, count: 3 }} />
        <BackpackStickerCell entry={{ sticker: rare, count: 0 }} />
      </GuideRow>
    </GuideSection>
    <GuideSection title="Packs">
      <GridLayout
        items={packs}
        keyOf={(pack) => pack.peek().id}
        columns={3}
        columnSpacing={8}
        renderItem={(pack) => <AppStickerPack pack={pack} showsName />}
      />
    </GuideSection>
    <GuideSection title="Mastery">
      {[-5, 30, 99, 100].map((mastery) => (
        <StickerMasteryBar key={mastery} mastery={mastery} />
      ))}
    </GuideSection>
    <GuideSection title="Stickers on a post">
      <GuideRow>
        <SupportersChip supporters={supporters} />
        {stickers.map((sticker, index) => (
          <StickerCountChip key={sticker.count} sticker={sticker} isOwn={index === 0} />
        ))}
      </GuideRow>
    </GuideSection>
    <GuideSection title="Reactions">
      <GuideRow>
        {reactions.map((reaction) => (
          <ReactionCountChip key={reaction.peek().id} reaction={reaction} onPress={nothing} />
        ))}
        <AppButton label="Join in" onPress={joinIn} />
      </GuideRow>
      <GuideRow>
        {reactions.map((reaction) => (
          <ReactionCountChip
            key={reaction.peek().id}
            reaction={reaction}
            chosenId={1}
            emojiSize={24}
            textSize={16}
            onPress={nothing}
          />
        ))}
      </GuideRow>
    </GuideSection>
  </>
);

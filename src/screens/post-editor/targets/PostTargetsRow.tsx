import { type ComponentRef, useRef } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { CommunityThumbnail } from '@/content/community/CommunityThumbnail';
import { CommunityThumbnailImage } from '@/content/community/CommunityThumbnailImage';
import { GameListItem } from '@/content/game/GameListItem';
import type { Ref } from '@/core/ref';
import type { Community, Game, Realm } from '@/models';
import { openRealmSelectorPage } from '@/pages/realms';
import { AppPill } from '@/ui/button/AppPill';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { ScrollRow } from '@/ui/lists/ScrollRow';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { space } from '@/ui/theme/spacing';
import type { PostCommunityTarget, PostEditorController } from '../PostEditorController';
import { pickCommunityTarget } from './pickCommunityTarget';

const PICTURE = 20;

interface Target {
  label: string;
  open: () => Promise<void>;
}

/** The game, the realms and the communities that the post goes to, and what may still be added. */
export function PostTargetsRow({ editor }: { editor: PostEditorController }) {
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  const view = useReactive(() => ({
    game: editor.gameField.value.value,
    realms: editor.realms,
    communities: editor.communities,
    ...roomFor(editor),
  }));
  const { game, realms, communities, canAddRealm, isLocked } = view;
  const count = realms.length + communities.length + (game ? 1 : 0);
  /** Scrolls a new target into view. */
  const held = useRef(count);
  const follow = () => {
    if (count > held.current) scroller.current?.scrollToEnd({ animated: true });
    held.current = count;
  };

  const openRealms = () =>
    openRealmSelectorPage({
      max: editor.limits.peek().maxRealms,
      selected: editor.realmTargets.value.peek() ?? [],
      onSelect: (chosen) => editor.realmTargets.edit(chosen),
    }).then(() => {});
  const targets = [
    view.canAddGame && { label: 'game', open: () => chooseGame(editor) },
    canAddRealm && { label: 'realm', open: openRealms },
    view.canAddCommunity && { label: 'community', open: () => addCommunity(editor) },
  ].filter((target) => target !== false);

  return (
    <ScrollRow
      ref={scroller}
      onContentSizeChange={follow}
      contentContainerStyle={styles.row}
      style={styles.area}
    >
      {game && !isLocked && <GamePill editor={editor} game={game} />}
      {realms.map((realm) => (
        <RealmPill
          key={realm.peek().id}
          realm={realm}
          onPress={canAddRealm ? () => void openRealms() : undefined}
          onDelete={() => editor.realmTargets.edit(realms.filter((other) => other !== realm))}
        />
      ))}
      {!isLocked &&
        communities.map((target) => (
          <CommunityPill key={target.community.peek().id} editor={editor} target={target} />
        ))}
      <AddPills targets={targets} areFirst={count === 0} />
    </ScrollRow>
  );
}

/** A post stays with the game and the communities that it was published for. */
function roomFor(editor: PostEditorController) {
  const { maxRealms, maxCommunities } = editor.limits.value;
  const isLocked = editor.wasPublished.value;
  const most = Math.min(maxCommunities, editor.targetableCommunities.value.length);
  return {
    isLocked,
    canAddGame:
      !isLocked && editor.developerGames.value.length > 0 && editor.gameField.value.value === null,
    canAddRealm: editor.realms.length < maxRealms,
    canAddCommunity: !isLocked && editor.communities.length < most,
  };
}

function AddPills({ targets, areFirst }: { targets: readonly Target[]; areFirst: boolean }) {
  const [only, ...others] = targets;
  if (!only) return null;
  if (areFirst || others.length === 0) {
    return targets.map(({ label, open }) => (
      <AppPill
        key={label}
        label={`Add ${label.charAt(0).toUpperCase()}${label.slice(1)}`}
        icon="add"
        size={13}
        onPress={() => void open()}
      />
    ));
  }
  const offer = () =>
    showActionItemsSheet(
      closingFirst(
        targets.map(({ label, open }) => ({
          label: `Add ${label}`,
          icon: 'add',
          onTap: () => void open(),
        })),
      ),
    );
  return <AppPill label="Add ..." icon="add" size={13} onPress={() => void offer()} />;
}

function GamePill({ editor, game }: { editor: PostEditorController; game: Ref<Game> }) {
  const title = useReactive(() => game.value.title);
  return (
    <AppPill
      label={title}
      icon="gamepad"
      size={13}
      onPress={() => void chooseGame(editor)}
      onDelete={() => editor.chooseGame(null)}
    />
  );
}

interface RealmPillProps {
  realm: Ref<Realm>;
  onPress?: () => void;
  onDelete: () => void;
}

function RealmPill({ realm, ...taps }: RealmPillProps) {
  const { name, cover } = useReactive(() => {
    const { name, cover } = realm.value;
    return { name, cover };
  });
  const picture = <CommunityThumbnailImage item={cover} height={PICTURE} radius="sm" />;
  return <AppPill label={name} leading={picture} size={13} {...taps} />;
}

interface CommunityPillProps {
  editor: PostEditorController;
  target: PostCommunityTarget;
}

function CommunityPill({ editor, target }: CommunityPillProps) {
  const { community, channel } = target;
  const { name, channelName } = useReactive(() => ({
    name: community.value.name,
    channelName: channel?.value.shownName,
  }));
  const { communityTargets } = editor;
  const others = () => (communityTargets.value.peek() ?? []).filter((other) => other !== target);
  return (
    <AppPill
      label={name}
      subLabel={channelName ?? 'SELECT CHANNEL'}
      marked={!channel}
      leading={<CommunityThumbnail community={community} size={PICTURE} />}
      size={13}
      onPress={() => void changeCommunity(editor, target)}
      onDelete={() => communityTargets.edit(others())}
    />
  );
}

async function chooseGame(editor: PostEditorController): Promise<void> {
  const game = await showScrollableSheet<Ref<Game>>('do-post/select-game', (close) => (
    <>
      <SheetTitleBar title="Select a Game" />
      <ScrollView style={styles.games} contentContainerStyle={styles.gamesContent}>
        {editor.developerGames.peek().map((game) => (
          <GameListItem key={game.peek().id} game={game} onPress={() => close(game)} />
        ))}
      </ScrollView>
    </>
  ));
  if (game) editor.chooseGame(game);
}

const without = (communities: readonly Ref<Community>[], targets: readonly PostCommunityTarget[]) =>
  communities.filter(
    (it) => !targets.some(({ community }) => community.peek().id === it.peek().id),
  );

async function addCommunity({
  targetableCommunities,
  communityTargets,
}: PostEditorController): Promise<void> {
  const targets = communityTargets.value.peek() ?? [];
  const added = await pickCommunityTarget(without(targetableCommunities.peek(), targets));
  if (added) communityTargets.edit([...targets, added]);
}

/** Another channel of the same community, or another community in its place. */
async function changeCommunity(
  { targetableCommunities, communityTargets }: PostEditorController,
  target: PostCommunityTarget,
): Promise<void> {
  const targets = communityTargets.value.peek() ?? [];
  const others = targets.filter((other) => other !== target);
  const candidates = without(targetableCommunities.peek(), others);
  const changed = await pickCommunityTarget(candidates, target.community);
  if (changed) communityTargets.edit(targets.map((it) => (it === target ? changed : it)));
}

const styles = StyleSheet.create({
  area: { flexGrow: 0 },
  row: { gap: space.sm, paddingHorizontal: space.md, alignItems: 'center' },
  games: { flexGrow: 0, flexShrink: 1 },
  gamesContent: { padding: space.sm },
});

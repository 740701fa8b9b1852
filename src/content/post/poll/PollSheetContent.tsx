/*
 * Shows a post's poll in a sheet, with stickers on it and a button to place one. The poll is read
 * reactively from the post, and an empty state takes its place when there is none. The stickers
 * have a scope made here, which the target area and the button share.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Ref } from '@/core/ref';
import type { EmberlitPost, Poll } from '@/models';
import { presentRef } from '@/models/store/asRefOf';
import { illustrations } from '@/ui/assets/illustrations';
import { AppButton } from '@/ui/button/AppButton';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { EmptyState } from '@/ui/states/EmptyState';
import { space } from '@/ui/theme/spacing';
import { StickerPlacementScope, StickerScopeContext } from '../../sticker/placing/StickerScope';
import { StickerTargetArea } from '../../sticker/placing/StickerTargetArea';
import { placeSticker } from '../postHooks';
import { PostPollView } from './PostPollView';

/** The poll may be taken from the post while its sheet is open. */
export function PollSheetContent({ post }: { post: Ref<EmberlitPost> }) {
  const { poll, id } = useReactive(() => {
    const poll = presentRef(post.value.poll);
    return { poll, id: poll?.value.id };
  });
  if (!poll) {
    return (
      <EmptyState
        illustration={illustrations.noCommentsSmall}
        message="We couldn't find the poll you were looking for."
      />
    );
  }
  // Another id mounts the view anew, with a fresh sticker scope. Changes within the same poll keep
  // it.
  return <StickeredPoll key={id} post={post} poll={poll} />;
}

/** The poll with the stickers that lie on it, and a way to add one. */
function StickeredPoll({ post, poll }: { post: Ref<EmberlitPost>; poll: Ref<Poll> }) {
  // Kept in state so that it survives renders; a new scope each time would separate the button
  // from the stickers shown.
  const [scope] = useState(() => new StickerPlacementScope(post));
  const target = scope.rootTarget.partFor(poll);
  // The result of showLayer goes back to React, which runs a returned function as cleanup when the
  // target changes or the sheet closes.
  useEffect(() => target.showLayer({ show: true }), [target]);
  return (
    <StickerScopeContext value={scope}>
      <StickerTargetArea target={target}>
        <PostPollView post={post} poll={poll} />
      </StickerTargetArea>
      <View style={styles.foot}>
        <AppButton
          label="Place a sticker"
          icon="sticker"
          onPress={() => void placeSticker(scope)}
        />
      </View>
    </StickerScopeContext>
  );
}

const styles = StyleSheet.create({ foot: { alignItems: 'flex-start', padding: space.md } });

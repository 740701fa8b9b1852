/*
 * Opens a sheet that warns about removing a channel and lets the moderator either move its posts
 * to another channel or eject them. Both buttons end in the same `remove` function, which differs
 * only by whether it gets a target channel. After the server has agreed, the channel is dropped
 * from the open community page, the sheet closes and the caller is told. A failure closes the
 * sheet too, but leaves the page's channels alone.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { pickChannel } from '@/content/community/pickChannel';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { CommunityChannel } from '@/models';
import { removeChannel } from '@/services/communities/arrangeChannels';
import type { OpenCommunity } from '@/services/communities/OpenCommunity';
import { AppButton } from '@/ui/button/AppButton';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';

/** Tells what becomes of a channel's posts, and then removes it. */
export const askAndRemoveChannel = (
  page: OpenCommunity,
  channel: Ref<CommunityChannel>,
  onRemoved: () => void,
): Promise<void> =>
  showScrollableSheet<void>('remove-channel', (close) => (
    <Removal {...{ page, channel, close, onRemoved }} />
  ));

interface RemovalProps {
  page: OpenCommunity;
  channel: Ref<CommunityChannel>;
  close: () => unknown;
  onRemoved: () => void;
}

function Removal({ page, channel, close, onRemoved }: RemovalProps) {
  // Names the running action, so that its own button shows the progress while the other one is
  // disabled.
  const [busy, setBusy] = useState<'eject' | 'move' | null>(null);
  // Channels are compared by id. If this is the only one there is nowhere to move posts to, and
  // Move Posts is disabled.
  const { shownName, hasOthers } = useReactive(() => ({
    shownName: channel.value.shownName,
    hasOthers: page.channels.value.some((other) => other.peek().id !== channel.peek().id),
  }));
  // Without a target the posts are ejected; with one they are moved there first-hand by the same
  // request that removes the channel.
  const remove = async (target?: Ref<CommunityChannel>) => {
    setBusy(target ? 'move' : 'eject');
    try {
      await removeChannel(channel.peek(), target?.peek());
      // Moving from "runs" to "maps" gives: Successfully removed channel "runs" and moved posts to
      // channel "maps". When ejecting, `where` is undefined and a full stop ends the sentence.
      const where = target && ` and moved posts to channel "${target.peek().shownName}"`;
      const message = `Successfully removed channel "${shownName}"${where ?? '.'}`;
      showGrowlSnackbar('success', { message });
      // Runs only after the request has succeeded, so the page never loses a channel that the
      // server still has. The sheet is closed before `onRemoved`, which leaves the caller free to
      // navigate.
      page.dropChannel(channel.peek().id, target?.peek().id);
      close();
      onRemoved();
    } catch (error) {
      // The sheet goes first and the error is shown after it. `busy` needs no reset, as this
      // component ends with the sheet.
      close();
      showErrorGrowl(error);
    }
  };
  const moveAndRemove = async () => {
    // The picker leaves out the channel being removed. If it closes without a choice nothing is
    // sent, and the sheet stays open for another answer.
    const target = await pickChannel(page.community, { except: channel.peek().id });
    if (target) await remove(target);
  };
  return (
    <>
      <SheetTitleBar title={`Remove "${shownName}" channel?`} />
      <View style={styles.column}>
        <AppText>Removing a channel is irreversible. Once it's gone, it's gone for good.</AppText>
        <AppText>
          All posts in this channel will be ejected from the community, unless you choose to move
          them to a different channel instead.
        </AppText>
        <View style={styles.answers}>
          <AppButton
            label="Move Posts"
            capitalize={false}
            variant="solid"
            primary
            disabled={!hasOthers || busy === 'eject'}
            loading={busy === 'move'}
            onPress={() => void moveAndRemove()}
          />
          <AppButton
            label="Eject Posts"
            capitalize={false}
            variant="outline"
            disabled={busy === 'move'}
            loading={busy === 'eject'}
            onPress={() => void remove()}
          />
        </View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  column: { paddingHorizontal: space.md, paddingBottom: space.xl, gap: space.md },
  answers: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md, marginTop: space.sm },
});

/*
 * A form page that creates a channel when it is given null and edits the given one otherwise. The
 * fields come from makeChannelForm, while usePlace works out from the community's channel list and
 * the user's permissions whether archiving and removal are on offer. Saving goes through the form.
 * Archiving and restoring bypass it: after a confirmation they call the service, update the
 * OpenCommunity through placeChannel and pop back to the community editor.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { CommunityPageFrame } from '@/content/community/CommunityPageFrame';
import { ChannelBackgroundSection } from '@/content/media/forms/ChannelBackgroundSection';
import { showErrorGrowl } from '@/core/errors';
import type { Ref } from '@/core/ref';
import type { Community, CommunityChannel } from '@/models';
import { hasPermissions } from '@/models/permissions';
import { communityEditorRoute } from '@/pages/communities';
import { useCloser, useIsOpen } from '@/routes/back';
import { navigatorPopUntil } from '@/routes/pushRoute';
import { archiveChannel, restoreChannel } from '@/services/communities/channelArchive';
import { OpenCommunity } from '@/services/communities/OpenCommunity';
import { findOpenCommunity } from '@/services/communities/shownCommunity';
import { AppButton } from '@/ui/button/AppButton';
import { MoreOptionsButton } from '@/ui/button/MoreOptionsButton';
import { closingFirst, showActionItemsSheet } from '@/ui/dialogs/showActionItemsSheet';
import { showConfirmDialog } from '@/ui/dialogs/showConfirmDialog';
import { AppFormScaffold } from '@/ui/forms/AppFormScaffold';
import { AppFormSubmitButton } from '@/ui/forms/AppFormSubmitButton';
import { FormScroller } from '@/ui/forms/FormScroller';
import { AppFormTextInput } from '@/ui/forms/inputs/AppFormTextInput';
import { FormFieldGroup } from '@/ui/forms/inputs/FormFieldGroup';
import { ChannelPostingInput } from '@/ui/forms/permissionInputs';
import { useForm } from '@/ui/forms/useForm';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { useReactive } from '@/ui/reactive/ReactiveBuilder';
import { SectionHeader } from '@/ui/sections/SectionHeader';
import { AppText } from '@/ui/text/AppText';
import { space } from '@/ui/theme/spacing';
import { askAndRemoveChannel } from './askAndRemoveChannel';
import { makeChannelForm } from './channelForm';

interface ChannelEditScreenProps {
  community: Ref<Community>;
  /** None for a new one. */
  channel: Ref<CommunityChannel> | null;
}

/** Makes a channel, or changes one, puts it away and brings it back. */
export function CommunityChannelEditScreen({ community, channel }: ChannelEditScreenProps) {
  // Takes the OpenCommunity already held for this id if there is one, so that placeChannel changes
  // the same object that other callers of findOpenCommunity get. A separate one would leave their
  // channel lists behind. The initialiser runs once, so page stays the same object across renders.
  const [page] = useState(
    () => findOpenCommunity(community.peek().id) ?? new OpenCommunity(community),
  );
  const { form, displayTitle, title, posting } = useForm(() => makeChannelForm(page, channel));
  // Recomputed reactively, so the menu, the posting input and the archive section follow changes
  // to the channel, the channel list or the permissions while the page is open.
  const place = usePlace(page, channel);
  const close = useCloser();
  return (
    <CommunityPageFrame
      community={community}
      title="Channel Details"
      actions={
        <>
          <AppFormSubmitButton form={form} label="Save" />
          {channel && place.mayRemove && (
            <MoreOptionsButton onPress={() => offerRemoval(page, channel, close)} />
          )}
        </>
      }
    >
      <AppFormScaffold form={form}>
        <FormScroller contentContainerStyle={styles.column}>
          <FormFieldGroup
            label="Display Title"
            help="This should be short and to the point. If you don't fill in a display name, we'll use your channel's URL path as its name."
          >
            <AppFormTextInput field={displayTitle} label="Display Title" />
          </FormFieldGroup>
          <FormFieldGroup label="Channel Title">
            <AppFormTextInput
              field={title}
              label="Channel Title"
              autoCapitalize="none"
              autoCorrect={false}
            />
          </FormFieldGroup>
          {channel && <ChannelBackgroundSection channel={channel} />}
          {!place.isArchived && <ChannelPostingInput field={posting} />}
          {channel && place.showsArchive && (
            <ArchiveSection page={page} channel={channel} {...place} />
          )}
        </FormScroller>
      </AppFormScaffold>
    </CommunityPageFrame>
  );
}

/**
 * Reads value and not peek, so a call inside useReactive also subscribes to the channel. With
 * peek, a change of visibility would not update the page.
 */
const isPublishedChannel = (channel: Ref<CommunityChannel>) =>
  channel.value.visibility === 'published';

/** Whether the channel can be archived or removed now. */
const usePlace = (page: OpenCommunity, channel: Ref<CommunityChannel> | null) =>
  useReactive(() => {
    // A new channel counts as neither published nor archived. That hides the archive section and
    // keeps the posting input visible.
    const isPublished = channel !== null && isPublishedChannel(channel);
    const isArchived = channel?.value.isArchived ?? false;
    // Counts the published channels in the community's list, the edited one included if it is
    // there. Both isLast and mayRemove rest on this number.
    const published = page.channels.value.filter(isPublishedChannel);
    const mayArrange = hasPermissions(page.community.value, { required: ['community-channels'] });
    // With one published channel in the list, isLast is true and that channel, while not archived,
    // cannot be removed. With two, isLast turns false and 2 > 1 allows removal. An unpublished or
    // archived channel may be removed whatever the count, since that takes no public channel away.
    // Without community-channels, both showsArchive and mayRemove are false.
    return {
      isArchived,
      showsArchive: isPublished && mayArrange,
      isLast: published.length < 2,
      mayRemove: mayArrange && (!isPublished || isArchived || published.length > 1),
    };
  });

/**
 * isArchived and isLast arrive by spreading the result of usePlace, so renaming either there means
 * renaming it here too.
 */
interface ArchiveSectionProps {
  page: OpenCommunity;
  channel: Ref<CommunityChannel>;
  isArchived: boolean;
  isLast: boolean;
}

function ArchiveSection({ page, channel, isArchived, isLast }: ArchiveSectionProps) {
  const [isBusy, setBusy] = useState(false);
  // Gives a function to ask later and not a fixed answer, because act needs to know whether the
  // page is open after its await.
  const isOpen = useIsOpen();
  const act = async () => {
    setBusy(true);
    try {
      // The confirmation is part of this await, so the button already shows as loading while the
      // dialog is up. The result is false when the user declines.
      const isMoved = await (isArchived ? restore : archive)(page, channel);
      // The user may have left the page while the request ran. Popping then would close pages they
      // have since opened, so the way back is taken only if this one is still open.
      if (isMoved && isOpen()) {
        navigatorPopUntil((route) => route.name === communityEditorRoute.name);
      }
    } catch (error) {
      showErrorGrowl(error);
    }
    // Reached after success, a declined dialog and a failure alike, because the catch does not
    // rethrow. The button can then be pressed again.
    setBusy(false);
  };
  const action = isArchived ? 'Restore' : 'Archive';
  // The limit on the last channel holds for archiving alone. An archived channel with no published
  // ones beside it has isLast true, yet it can still be restored.
  const isRefused = !isArchived && isLast;
  return (
    <View style={styles.section}>
      <SectionHeader title={`${action} Channel`} />
      <AppText color="fgMuted">
        {isArchived
          ? 'Restoring a channel will remove it from the archive and make it publicly visible again.'
          : "Archiving a channel will hide it from the community's channel list and sets it to read-only for all users. Any existing posts in the channel will remain there, and the channel can still be viewed."}
      </AppText>
      {isRefused && <AppText weight={700}>The last public channel cannot be archived.</AppText>}
      <AppButton
        label={action}
        variant="outline"
        disabled={isRefused}
        loading={isBusy}
        onPress={() => void act()}
        style={styles.action}
      />
    </View>
  );
}

/**
 * Resolves to false if the user declines and to true once the channel is archived. A failed
 * request is not caught here but reaches act, which shows the error.
 */
async function archive(page: OpenCommunity, channel: Ref<CommunityChannel>): Promise<boolean> {
  const { shownName } = channel.peek();
  const message = `Are you sure you want to archive the channel ${shownName}?`;
  if (!(await showConfirmDialog({ message }))) return false;
  // The service call has to succeed before the page is touched. If it throws, placeChannel and the
  // success message are both skipped.
  await archiveChannel(channel.peek());
  page.placeChannel(channel);
  showGrowlSnackbar('success', { message: 'Channel is now archived' });
  return true;
}

/**
 * Keeps the same signature, order and results as archive, because act picks one of the two by
 * isArchived and treats them alike.
 */
async function restore(page: OpenCommunity, channel: Ref<CommunityChannel>): Promise<boolean> {
  const { shownName } = channel.peek();
  const message = `Are you sure you want to restore the channel ${shownName} from the archive?`;
  if (!(await showConfirmDialog({ message }))) return false;
  await restoreChannel(channel.peek());
  page.placeChannel(channel);
  showGrowlSnackbar('success', { message: 'Channel was restored from the archive.' });
  return true;
}

/**
 * Only opens the sheet. The removal itself, and the use of close, is left to askAndRemoveChannel.
 */
const offerRemoval = (page: OpenCommunity, channel: Ref<CommunityChannel>, close: () => void) =>
  void showActionItemsSheet(
    closingFirst([
      {
        label: 'Remove Channel',
        icon: 'trash-can',
        onTap: () => void askAndRemoveChannel(page, channel, close),
      },
    ]),
  );

const styles = StyleSheet.create({
  column: { padding: space.md, gap: space.xl },
  section: { gap: space.md },
  action: { alignSelf: 'flex-start' },
});

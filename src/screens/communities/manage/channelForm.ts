import { apiPath } from '@/core/api';
import type { JsonMap } from '@/core/jsonTypes';
import { getIfType, getPayloadList, getPayloadMap, payloadTypes } from '@/core/payload';
import type { Ref } from '@/core/ref';
import { CommunityChannel } from '@/models';
import { readCommunity } from '@/services/communities/communityFields';
import type { OpenCommunity } from '@/services/communities/OpenCommunity';
import { AppForm } from '@/ui/forms/AppForm';
import {
  maxLengthValidator,
  minLengthValidator,
  patternValidator,
  uniqueValidator,
} from '@/ui/forms/validators';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';

const lengths = [minLengthValidator(3), maxLengthValidator(30)];

export function makeChannelForm(page: OpenCommunity, channel: Ref<CommunityChannel> | null) {
  const { id: communityId } = page.community.peek();
  const url = channel
    ? apiPath`/web/dash/communities/channels/save/${communityId}/${channel.peek().id}`
    : apiPath`/web/dash/communities/channels/save/${communityId}`;
  const text = (value: unknown) => getIfType(value, payloadTypes.text);
  const form = new AppForm({
    ...(channel && { loadUrl: url }),
    submitUrl: url,
    // Only a new channel can be looked for after a lost answer; a changed one was there before.
    ...(!channel && { findAnswer: (values) => findChannel(communityId, values) }),
    popOnSuccess: true,
    onLoad: (payload) => {
      if (!channel) return;
      displayTitle.load(text(payload.displayTitle) ?? channel.peek().displayTitle);
      title.load(text(payload.title) ?? channel.peek().title);
      const { permission_posting } = CommunityChannel.plan.inOwnWords(payload);
      posting.load(text(permission_posting) ?? channel.peek().permissionPosting);
    },
    onSubmitSuccess: (payload) => {
      const saved = CommunityChannel.registerNullable(payload.channel);
      if (saved) page.placeChannel(saved);
    },
    onSubmitError: tellRefusal,
  });
  const others = [...page.channels.peek(), ...page.archivedChannels.peek()]
    .map((other) => other.peek())
    .filter(({ id }) => id !== channel?.peek().id);
  const displayTitle = form.field<string>('display_title', {
    initialValue: channel?.peek().displayTitle,
    optional: true,
    trims: true,
    validators: lengths,
  });
  const title = form.field<string>('title', {
    initialValue: channel?.peek().title,
    trims: true,
    validators: [
      ...lengths,
      uniqueValidator(others.map((other) => other.title)),
      patternValidator(
        /^[a-z0-9_]{3,30}$/,
        'Channel names can only contain numbers, lowercase letters, and underscores (_).',
      ),
    ],
  });
  const posting = form.field<string>('permission_posting', {
    initialValue: channel ? null : 'all',
    optional: true,
    // Where the site never said who may post, a save must not decide it.
    encode: (who) => who ?? undefined,
  });
  return { form, displayTitle, title, posting };
}

/** A channel that is there as it was sent. */
async function findChannel(communityId: number, sent: JsonMap): Promise<JsonMap | null> {
  const { channels } = await readCommunity(communityId, 'channels');
  const isSent = ({ title, display_title }: JsonMap) =>
    title === sent.title && (display_title ?? '') === (sent.display_title ?? '');
  const channel = getPayloadList(channels, payloadTypes.map).find(isSent);
  return channel ? { channel } : null;
}

function tellRefusal(payload: JsonMap): void {
  const isFull = getPayloadMap(payload.errors).too_many_channels === true;
  showGrowlSnackbar('error', {
    message: isFull ? 'There are too many channels in this community.' : undefined,
  });
}

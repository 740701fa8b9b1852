import type { Ref } from '@/core/ref';
import type { Community, CommunityChannel } from '@/models';
import { SheetTitleBar } from '@/ui/dialogs/SheetTitleBar';
import { showScrollableSheet } from '@/ui/dialogs/showScrollableSheet';
import { PostableChannels } from './PostableChannels';

interface PickChannelOptions {
  /** The id of a channel that is not offered. */
  except?: number;
}

/** Lets somebody choose one of the channels that they may post in. */
export const pickChannel = (
  community: Ref<Community>,
  { except }: PickChannelOptions = {},
): Promise<Ref<CommunityChannel> | undefined> =>
  showScrollableSheet<Ref<CommunityChannel>>('select-channel', (close) => (
    <>
      <SheetTitleBar title="Select a Channel" />
      <PostableChannels
        communityId={community.peek().id}
        except={except}
        nothing="Uh oh, looks like there are no eligible channels to select..."
        onChosen={close}
      />
    </>
  ));

import { ErrorController } from '@/core/errors';
import { getPayloadList } from '@/core/payload';
import { Ref } from '@/core/ref';
import { SteadyReads } from '@/core/steadyReads';
import { type Community, CommunityChannel } from '@/models';
import { saveChannelOrder } from '@/services/communities/arrangeChannels';
import { readCommunity } from '@/services/communities/communityFields';
import { OpenCommunity } from '@/services/communities/OpenCommunity';
import { findOpenCommunity } from '@/services/communities/shownCommunity';
import { showGrowlSnackbar } from '@/ui/growl/showGrowlSnackbar';
import { movedItem } from '@/ui/lists/reorder';

/** Arranges the channels of a community, in the page of it that lies below. */
export class ChannelManager {
  readonly page: OpenCommunity;
  readonly isLoaded = new Ref(false);
  readonly isSaving = new Ref(false);
  readonly errors = new ErrorController(() => this.load());
  private readonly reads = new SteadyReads();

  constructor(community: Ref<Community>) {
    this.page = findOpenCommunity(community.peek().id) ?? new OpenCommunity(community);
  }

  /** Loads the channels. If that fails, those already known stay. */
  readonly load = async (): Promise<void> => {
    try {
      const { id } = this.page.community.peek();
      const answer = await this.reads.read(() => readCommunity(id, 'channels', 'archivedChannels'));
      const listOf = (list: unknown) => CommunityChannel.registerList(getPayloadList(list)).peek();
      this.page.setChannels(listOf(answer.channels));
      this.page.setArchivedChannels(listOf(answer.archivedChannels));
      this.isLoaded.set(true);
    } catch (error) {
      this.errors.setUnlessLoaded(error, this.isLoaded.peek());
    }
  };

  /** Shows the new order at once, and the old one again when it can't be saved. */
  async move(from: number, to: number): Promise<void> {
    const { community, channels } = this.page;
    if (from === to || this.isSaving.peek()) return;
    const before = channels.peek();
    const after = movedItem(before, from, to);
    this.isSaving.set(true);
    this.page.setChannels(after);
    try {
      await this.reads.change(() => saveChannelOrder(community.peek().id, after));
    } catch {
      this.page.setChannels(before);
      showGrowlSnackbar('error', { message: 'Could not save channel arrangement.' });
    }
    this.isSaving.set(false);
  }
}

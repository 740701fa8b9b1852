import { apiPath } from '@/core/api';
import { showErrorGrowl } from '@/core/errors';
import { HttpError } from '@/core/http';
import type { JsonMap } from '@/core/jsonTypes';
import { AppLogger } from '@/core/logger';
import { Ref } from '@/core/ref';
import { serverNow } from '@/core/serverTime';
import { everyPeriod } from '@/core/ticker';
import { EmberlitPost, Poll } from '@/models';
import { isCurrentUser } from '@/models/currentUser';
import { hasPermissions } from '@/models/permissions';
import { refreshPoll } from '@/services/posts/refreshPoll';
import { AppForm } from '@/ui/forms/AppForm';

const logger = new AppLogger('PollVoting');
const SECOND = 1000;

/** The state of one view of a poll: whether the poll runs, and what its reader may see. */
export class PollVoting {
  readonly isRunning: Ref<boolean>;
  /** The counts won't change any more. */
  readonly isFinal: Ref<boolean>;
  readonly form: AppForm;

  constructor(
    private readonly post: Ref<EmberlitPost>,
    private readonly poll: Ref<Poll>,
    /** Closes the page that shows the poll. */
    private readonly close: () => void,
  ) {
    this.isRunning = new Ref(this.runsNow());
    this.isFinal = new Ref(!this.isRunning.peek());
    this.form = new AppForm({
      submitUrl: apiPath`/web/polls/vote/${poll.peek().id}`,
      confirmDiscard: false,
      findAnswer: () => this.findVote(),
      onSubmitSuccess: (payload) => this.onVoted(payload),
    });
    this.form.field<number>('item_id');
  }

  /** Watches for the end of the poll until the returned function is called. */
  start(): () => void {
    if (!this.isRunning.peek()) return () => {};
    const stop = everyPeriod(SECOND, () => {
      if (this.runsNow()) return;
      stop();
      this.isRunning.set(false);
      void this.loadFinalResults();
    });
    return stop;
  }

  /**
   * Whether the results can be seen: after one's own vote, and always by the post's own people. A
   * tracked read.
   */
  get showsResults(): boolean {
    if (!this.isRunning.value && this.isFinal.value) return true;
    if (this.hasVoted) return true;
    const { game, user } = this.post.value;
    return (game.value !== null && hasPermissions(game.value)) || isCurrentUser(user.value);
  }

  private get hasVoted(): boolean {
    return this.poll.value.items.value.some((item) => item.value.isVoted);
  }

  vote(itemId: number): void {
    if (this.form.submitting.peek()) return;
    this.form.fields.peek()[0]?.setValue(itemId as never);
    void this.form.submit();
  }

  /** A vote whose answer got lost. */
  private async findVote(): Promise<JsonMap | null> {
    await refreshPoll(this.poll.peek());
    return this.hasVoted ? {} : null;
  }

  private runsNow(): boolean {
    const { endTime } = this.poll.peek();
    return endTime !== null && endTime > serverNow();
  }

  private async loadFinalResults(): Promise<void> {
    try {
      await refreshPoll(this.poll.peek());
      this.isFinal.set(true);
    } catch (error) {
      const isLost = error instanceof HttpError;
      logger.severe('Encountered an error when refreshing a poll.', error, {
        closing_parent_route: isLost,
      });
      showErrorGrowl(error, { alreadyReported: true });
      if (isLost) this.close();
    }
  }

  /** The answer redraws the poll. Only where the post has become another one is its page stale. */
  private onVoted(payload: JsonMap): void {
    const { id } = this.poll.peek();
    const hadVideo = this.post.peek().hasVideo;
    const voted = Poll.registerNullable(payload.poll)?.peek();
    if (payload.parent_resource !== 'Emberlit_Post') {
      if (voted && voted.id !== id) this.close();
      return;
    }
    const post = EmberlitPost.registerNullable(payload.parent_resource_model)?.peek();
    if (post && (post.poll.peek()?.id !== id || post.hasVideo !== hadVideo)) this.close();
  }
}

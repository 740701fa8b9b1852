/**
 * Keeps what is read of something that also changes. An answer that was on its way during a change
 * may or may not hold it, so the question waits for the change to end, or is asked again.
 */
export class SteadyReads {
  private readonly open = new Set<Promise<unknown>>();
  private changes = 0;

  async change<Result>(send: () => Promise<Result>): Promise<Result> {
    this.changes++;
    const change = send();
    this.open.add(change);
    try {
      return await change;
    } finally {
      this.open.delete(change);
    }
  }

  /** Says that something else has changed it: an answer on its way may not know of that. */
  askAgain(): void {
    this.changes++;
  }

  get isChanging(): boolean {
    return this.open.size > 0;
  }

  async whenSteady(): Promise<void> {
    while (this.isChanging) await Promise.allSettled(this.open);
  }

  async read<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
    for (;;) {
      if (this.isChanging) await this.whenSteady();
      const { changes } = this;
      const answer = await ask();
      if (changes === this.changes) return answer;
    }
  }
}

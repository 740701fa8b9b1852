import { AppCancelTokenException } from '@/core/async';

export type Task<R> = () => R | Promise<R>;

/** Runs a task at once; what it throws fails the promise. */
export const runTask = <R>(task: Task<R>): Promise<R> => new Promise((resolve) => resolve(task()));

/** Holds tasks back, in order, until what they need is there. */
export class TaskQueue {
  private tasks: { run: () => void; refuse: (error: Error) => void }[] = [];

  add<R>(task: Task<R>): Promise<R> {
    return new Promise((resolve, refuse) => {
      this.tasks.push({ run: () => resolve(runTask(task)), refuse });
    });
  }

  runAll(): void {
    for (const { run } of this.takeAll()) run();
  }

  refuseAll(): void {
    for (const { refuse } of this.takeAll()) refuse(new AppCancelTokenException());
  }

  private takeAll() {
    const { tasks } = this;
    this.tasks = [];
    return tasks;
  }
}

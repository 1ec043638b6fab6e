/**
 * Returns a function that starts `task`, but never twice at the same time. If it is called while the task is running,
 * the task runs once more afterwards, no matter how many calls there were.
 */
export function coalesceRuns(task: () => Promise<void>, onError: (error: unknown) => void): () => void {
  let state: 'idle' | 'running' | 'queued' = 'idle';

  const run = async () => {
    do {
      state = 'running';
      await task().catch(onError);
      // `as string` is needed because TypeScript does not know that a call may have changed `state` during the task.
    } while ((state as string) === 'queued');
    state = 'idle';
  };

  return () => {
    if (state === 'idle') run();
    else state = 'queued';
  };
}

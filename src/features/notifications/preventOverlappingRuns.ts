/**
 * Returns a function that starts `task`, but never lets it run twice at the same time. If the function is called while
 * the task is running, the task runs exactly once more afterwards, no matter how many calls there were.
 */
export function preventOverlappingRuns(task: () => Promise<void>, onError: (error: unknown) => void): () => void {
  let taskState: 'idle' | 'running' | 'queued' = 'idle';

  const runTask = async () => {
    do {
      taskState = 'running';
      await task().catch(onError);
      // A call during the task can change `taskState`. TypeScript does not know this, so `as string` is needed.
    } while ((taskState as string) === 'queued');
    taskState = 'idle';
  };

  return () => {
    if (taskState === 'idle') runTask();
    else taskState = 'queued';
  };
}

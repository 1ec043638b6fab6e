/** Runs a pass at a time: whatever is asked for during one gives exactly one more. */
export function passQueue(pass: () => Promise<void>, onFailure: (error: unknown) => void): () => void {
  let state: 'idle' | 'running' | 'queued' = 'idle';

  const drain = async () => {
    do {
      state = 'running';
      await pass().catch(onFailure);
      // Whoever asked meanwhile has changed it.
    } while ((state as string) === 'queued');
    state = 'idle';
  };

  return () => {
    if (state === 'idle') drain();
    else state = 'queued';
  };
}

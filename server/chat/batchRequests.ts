/** The first input waits this long, so that more inputs can join its batch. */
const BATCH_DELAY_MS = 5;
const MAX_BATCH_SIZE = 500;

type PendingRequest<Input, Result> = {
  question: Input;
  resolve: (result: Result) => void;
  reject: (error: unknown) => void;
};

/**
 * Returns a function that takes a single input and returns its result. The function collects the inputs from all its
 * callers, and passes many of them to `sendBatch` at once. After a restart of the server, thousands of apps reconnect
 * within a second, and a separate request for each of them would be too slow. `sendBatch` must return the results in
 * the order of the inputs.
 */
export function batchRequests<Input, Result>(sendBatch: (inputs: Input[]) => Promise<Result[]>) {
  const pendingRequests: PendingRequest<Input, Result>[] = [];
  let isSending = false;

  async function sendPendingRequests() {
    isSending = true;
    await new Promise((resolve) => setTimeout(resolve, BATCH_DELAY_MS));
    while (pendingRequests.length > 0) {
      const batch = pendingRequests.splice(0, MAX_BATCH_SIZE);
      try {
        const results = await sendBatch(batch.map(({ question }) => question));
        for (const [index, { resolve }] of batch.entries()) resolve(results[index] as Result);
      } catch (error) {
        for (const { reject } of batch) reject(error);
      }
    }
    isSending = false;
  }

  return (input: Input) =>
    new Promise<Result>((resolve, reject) => {
      pendingRequests.push({ question: input, resolve, reject });
      if (!isSending) sendPendingRequests();
    });
}

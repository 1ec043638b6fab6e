/** The first question waits this long for others. */
const COLLECT_MS = 5;
const MAX_BATCH_SIZE = 500;

type PendingQuestion<Question, Answer> = {
  question: Question;
  resolve: (answer: Answer) => void;
  reject: (error: unknown) => void;
};

/**
 * Returns a function that answers a single question. It collects the questions of all its callers, and passes many of
 * them to `ask` at once. After a restart of the server, thousands of apps reconnect within a second, and one request
 * for each of them would be too slow. `ask` must return the answers in the order of the questions.
 */
export function batchRequests<Question, Answer>(ask: (questions: Question[]) => Promise<Answer[]>) {
  const pending: PendingQuestion<Question, Answer>[] = [];
  let isAsking = false;

  async function askAll() {
    isAsking = true;
    await new Promise((resolve) => setTimeout(resolve, COLLECT_MS));
    while (pending.length > 0) {
      const batch = pending.splice(0, MAX_BATCH_SIZE);
      try {
        const answers = await ask(batch.map(({ question }) => question));
        for (const [index, { resolve }] of batch.entries()) resolve(answers[index] as Answer);
      } catch (error) {
        for (const { reject } of batch) reject(error);
      }
    }
    isAsking = false;
  }

  return (question: Question) =>
    new Promise<Answer>((resolve, reject) => {
      pending.push({ question, resolve, reject });
      if (!isAsking) askAll();
    });
}

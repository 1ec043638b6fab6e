const GATHER_MS = 5;
const AT_ONCE = 500;

type Waiting<Question, Answer> = {
  question: Question;
  resolve: (answer: Answer) => void;
  reject: (error: unknown) => void;
};

/** Answers many questions with a few calls: after a restart thousands ask the same within a second. */
export function together<Question, Answer>(ask: (questions: Question[]) => Promise<Answer[]>) {
  const waiting: Waiting<Question, Answer>[] = [];
  let isAsking = false;

  async function askAll() {
    isAsking = true;
    await new Promise((go) => setTimeout(go, GATHER_MS));
    while (waiting.length > 0) {
      const now = waiting.splice(0, AT_ONCE);
      try {
        const answers = await ask(now.map(({ question }) => question));
        for (const [place, { resolve }] of now.entries()) resolve(answers[place] as Answer);
      } catch (error) {
        for (const { reject } of now) reject(error);
      }
    }
    isAsking = false;
  }

  return (question: Question) =>
    new Promise<Answer>((resolve, reject) => {
      waiting.push({ question, resolve, reject });
      if (!isAsking) askAll();
    });
}

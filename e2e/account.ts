import { randomUUID } from 'node:crypto';

const BACKEND_URL = process.env.BACKEND_URL ?? 'http://127.0.0.1:54321';

/** A plan run of a test user. Every day is given as the number of days before today. */
type TestPlanRun = {
  /** The ID of the plan. */
  plan: number;
  /** The day on which the user started the plan. */
  started: number;
  /** The completed trainings, each with the day on which the user completed it. */
  done?: [trainingId: number, daysAgo: number][];
  /** True if the user completed the plan with the last of these trainings. */
  finished?: boolean;
};

/** A run of plan 2, in which only the last training is left. The ID of this training is 206. */
export const ALMOST_FINISHED_RUN: TestPlanRun = {
  plan: 2,
  started: 13,
  done: [
    [201, 12],
    [202, 10],
    [203, 8],
    [204, 6],
    [205, 4],
  ],
};

export const generateEmail = () => `${randomUUID()}@melvora.test`;

/** Sends a POST request and returns the parsed response. Without `accessToken`, it is sent as a signed-out user. */
export async function postToBackend(urlPath: string, body: object, accessToken?: string) {
  const response = await fetch(BACKEND_URL + urlPath, {
    method: 'POST',
    headers: {
      apikey: 'local-public-key',
      'content-type': 'application/json',
      prefer: 'return=representation',
      ...(accessToken && { authorization: `Bearer ${accessToken}` }),
    },
    body: JSON.stringify(body),
  });
  const responseText = await response.text();
  if (!response.ok) throw new Error(`${urlPath}: ${response.status} ${responseText}`);
  return responseText ? JSON.parse(responseText) : null;
}

/** Returns the newest sign-in code that was sent to this email address. */
export async function readSignInCode(email: string): Promise<string> {
  const sentEmails = await fetch(`${BACKEND_URL}/__dev/mails?to=${encodeURIComponent(email)}`).then((response) =>
    response.json(),
  );
  return sentEmails[0].code;
}

/** Signs in with this email address. If it has no account yet, the server creates one. */
async function createSession(email: string) {
  await postToBackend('/auth/v1/otp', { email, create_user: true });
  return postToBackend('/auth/v1/verify', { email, token: await readSignInCode(email), type: 'email' });
}

export class Account {
  private constructor(
    readonly email: string,
    readonly session: { access_token: string; user: { id: string } },
  ) {}

  /** Creates an account with the first name Ania, who has already seen the introduction. */
  static async create() {
    const account = await Account.open(generateEmail());
    await account.change('profiles', 'id', { first_name: 'Ania', last_name: 'Test', has_completed_onboarding: true });
    return account;
  }

  /** Signs in to an existing account, or to a new one without a name. */
  static async open(email: string) {
    return new Account(email, await createSession(email));
  }

  /** Calls a stored procedure as this user. */
  rpc(procedureName: string, parameters: object = {}) {
    return postToBackend(`/rest/v1/rpc/${procedureName}`, parameters, this.session.access_token);
  }

  /** Returns the rows that the user is allowed to read. A filter can follow the table name: `trainings?id=eq.1`. */
  async readRows(tableAndFilter: string) {
    const headers = { apikey: 'local-public-key', authorization: `Bearer ${this.session.access_token}` };
    return fetch(`${BACKEND_URL}/rest/v1/${tableAndFilter}`, { headers }).then((response) => response.json());
  }

  /** Updates the user's own row in a table. `idColumn` is the column that contains the user ID. */
  async change(table: string, idColumn: string, newValues: object) {
    const response = await fetch(`${BACKEND_URL}/rest/v1/${table}?${idColumn}=eq.${this.session.user.id}`, {
      method: 'PATCH',
      headers: { authorization: `Bearer ${this.session.access_token}`, 'content-type': 'application/json' },
      body: JSON.stringify(newValues),
    });
    if (!response.ok) throw new Error(`${table}: ${response.status} ${await response.text()}`);
  }

  /**
   * Replaces all plan runs of the user. Each training is completed at 18:00 on its day. If it is not 18:00 yet today,
   * today's trainings are completed one minute ago.
   */
  async setPlanHistory(...planRuns: TestPlanRun[]) {
    const getIsoTimeOnDay = (daysAgo: number, hour: number) => {
      const date = new Date();
      date.setDate(date.getDate() - daysAgo);
      return new Date(Math.min(date.setHours(hour, 0, 0, 0), Date.now() - 60_000)).toISOString();
    };
    const scenarioRuns = planRuns.map(({ plan, started, done = [], finished }) => {
      const completions = done.map(([trainingId, daysAgo]) => ({
        training_id: trainingId,
        completed_at: getIsoTimeOnDay(daysAgo, 18),
      }));
      return {
        program_id: plan,
        activated_at: getIsoTimeOnDay(started, 7),
        deactivated_at: null,
        completed_at: finished ? completions.at(-1)?.completed_at : null,
        completions,
      };
    });
    await this.rpc('dev_load_scenario', { p_scenario: { runs: scenarioRuns } });
  }
}

/** Returns a Playwright storage state. A browser context that uses it is signed in to the account. */
export function createSignedInStorageState(account: Pick<Account, 'session'>, appUrl: string) {
  const sessionStorageKey = `sb-${new URL(BACKEND_URL).hostname.split('.')[0]}-auth-token`;
  const localStorageItems = [{ name: sessionStorageKey, value: JSON.stringify(account.session) }];
  return { cookies: [], origins: [{ origin: new URL(appUrl).origin, localStorage: localStorageItems }] };
}

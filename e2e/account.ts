import { randomUUID } from 'node:crypto';

const BACKEND_URL = process.env.BACKEND_URL ?? 'http://127.0.0.1:54321';

/** A plan run of a test user. Every day is given as the number of days before today. */
type PlanRun = {
  /** The ID of the plan. */
  plan: number;
  /** The day on which the user started the plan. */
  started: number;
  /** The completed trainings, and the day of each. */
  done?: [trainingId: number, daysAgo: number][];
  /** True if the user completed the plan with the last of these trainings. */
  finished?: boolean;
  /** The day on which the user left the plan. */
  left?: number;
};

export const generateEmail = () => `${randomUUID()}@melvora.test`;

/** Sends a POST request and returns the parsed response. Without a token, it is sent as a signed-out user. */
export async function postToBackend(path: string, body: object, token?: string) {
  const response = await fetch(BACKEND_URL + path, {
    method: 'POST',
    headers: {
      apikey: 'local-public-key',
      'content-type': 'application/json',
      prefer: 'return=representation',
      ...(token && { authorization: `Bearer ${token}` }),
    },
    body: JSON.stringify(body),
  });
  const text = await response.text();
  if (!response.ok) throw new Error(`${path}: ${response.status} ${text}`);
  return text ? JSON.parse(text) : null;
}

/** Returns the newest sign-in code that was sent to this email address. */
export async function readSignInCode(email: string): Promise<string> {
  const emails = await fetch(`${BACKEND_URL}/__dev/mails?to=${encodeURIComponent(email)}`).then((response) =>
    response.json(),
  );
  return emails[0].code;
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
  rpc(name: string, parameters: object = {}) {
    return postToBackend(`/rest/v1/rpc/${name}`, parameters, this.session.access_token);
  }

  /** Returns the rows of a table or view that the user may read. `name` can contain a filter: `trainings?id=eq.1`. */
  async readRows(name: string) {
    const headers = { apikey: 'local-public-key', authorization: `Bearer ${this.session.access_token}` };
    return fetch(`${BACKEND_URL}/rest/v1/${name}`, { headers }).then((response) => response.json());
  }

  /** Updates the user's own row in a table. `idColumn` is the column that contains the user ID. */
  async change(table: string, idColumn: string, values: object) {
    const response = await fetch(`${BACKEND_URL}/rest/v1/${table}?${idColumn}=eq.${this.session.user.id}`, {
      method: 'PATCH',
      headers: { authorization: `Bearer ${this.session.access_token}`, 'content-type': 'application/json' },
      body: JSON.stringify(values),
    });
    if (!response.ok) throw new Error(`${table}: ${response.status} ${await response.text()}`);
  }

  /**
   * Replaces all plan runs of the user. The trainings were completed at 18:00. If it is not 18:00 yet, the trainings of
   * today were completed a minute ago.
   */
  async setPlanHistory(...history: PlanRun[]) {
    const getTime = (daysAgo: number, hour: number) => {
      const day = new Date();
      day.setDate(day.getDate() - daysAgo);
      return new Date(Math.min(day.setHours(hour, 0, 0, 0), Date.now() - 60_000)).toISOString();
    };
    const runs = history.map(({ plan, started, done = [], finished, left }) => {
      const completions = done.map(([trainingId, daysAgo]) => ({
        training_id: trainingId,
        completed_at: getTime(daysAgo, 18),
      }));
      return {
        program_id: plan,
        activated_at: getTime(started, 7),
        deactivated_at: left === undefined ? null : getTime(left, 20),
        completed_at: finished ? completions.at(-1)?.completed_at : null,
        completions,
      };
    });
    await this.rpc('dev_load_scenario', { p_scenario: { runs } });
  }
}

/** Returns a storage state for Playwright. A browser that uses it is signed in to the account. */
export function createSignedInStorageState(account: Pick<Account, 'session'>, appUrl: string) {
  const name = `sb-${new URL(BACKEND_URL).hostname.split('.')[0]}-auth-token`;
  const localStorage = [{ name, value: JSON.stringify(account.session) }];
  return { cookies: [], origins: [{ origin: new URL(appUrl).origin, localStorage }] };
}

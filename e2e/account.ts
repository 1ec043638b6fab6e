import { randomUUID } from 'node:crypto';

const BACKEND_URL = process.env.BACKEND_URL ?? 'http://127.0.0.1:54321';

/** One run of a plan, told in days before today. */
type History = {
  plan: number;
  started: number;
  /** Training and the day on which she did it. */
  done?: [training: number, daysAgo: number][];
  /** The plan ended with the last of them. */
  finished?: boolean;
  /** The day on which she left it. */
  left?: number;
};

export const newAddress = () => `${randomUUID()}@melvora.test`;

export async function call(path: string, body: object, token?: string) {
  const reply = await fetch(BACKEND_URL + path, {
    method: 'POST',
    headers: {
      apikey: 'local-public-key',
      'content-type': 'application/json',
      prefer: 'return=representation',
      ...(token && { authorization: `Bearer ${token}` }),
    },
    body: JSON.stringify(body),
  });
  const text = await reply.text();
  if (!reply.ok) throw new Error(`${path}: ${reply.status} ${text}`);
  return text ? JSON.parse(text) : null;
}

/** The newest sign-in code that was sent to the address. */
export async function readCode(email: string): Promise<string> {
  const mails = await fetch(`${BACKEND_URL}/__dev/mails?to=${encodeURIComponent(email)}`).then((reply) => reply.json());
  return mails[0].code;
}

/** A session of this address; an unknown one gets its account with it. */
async function openSession(email: string) {
  await call('/auth/v1/otp', { email, create_user: true });
  return call('/auth/v1/verify', { email, token: await readCode(email), type: 'email' });
}

export class Account {
  private constructor(
    readonly email: string,
    readonly session: { access_token: string; user: { id: string } },
  ) {}

  /** A new account called Ania, with the introduction behind her. */
  static async create() {
    const her = await Account.open(newAddress());
    await her.change('profiles', 'id', { first_name: 'Ania', last_name: 'Test', has_completed_onboarding: true });
    return her;
  }

  /** An account of the sample data, or a new one without a name. */
  static async open(email: string) {
    return new Account(email, await openSession(email));
  }

  /** Calls a procedure of the backend as her. */
  rpc(name: string, parameters: object = {}) {
    return call(`/rest/v1/rpc/${name}`, parameters, this.session.access_token);
  }

  /** The rows of a table or view that she can see. */
  async read(name: string) {
    const headers = { apikey: 'local-public-key', authorization: `Bearer ${this.session.access_token}` };
    return fetch(`${BACKEND_URL}/rest/v1/${name}`, { headers }).then((reply) => reply.json());
  }

  /** Changes her row of `profiles` or `user_preferences`. */
  async change(table: string, key: string, values: object) {
    const reply = await fetch(`${BACKEND_URL}/rest/v1/${table}?${key}=eq.${this.session.user.id}`, {
      method: 'PATCH',
      headers: { authorization: `Bearer ${this.session.access_token}`, 'content-type': 'application/json' },
      body: JSON.stringify(values),
    });
    if (!reply.ok) throw new Error(`${table}: ${reply.status} ${await reply.text()}`);
  }

  /** Gives her exactly this plan history. Trainings count as done at 18:00, or just now when that is still to come. */
  async hasHistory(...history: History[]) {
    const at = (daysAgo: number, hour: number) => {
      const day = new Date();
      day.setDate(day.getDate() - daysAgo);
      return new Date(Math.min(day.setHours(hour, 0, 0, 0), Date.now() - 60_000)).toISOString();
    };
    const runs = history.map(({ plan, started, done = [], finished, left }) => {
      const completions = done.map(([training, daysAgo]) => ({ training_id: training, completed_at: at(daysAgo, 18) }));
      return {
        program_id: plan,
        activated_at: at(started, 7),
        deactivated_at: left === undefined ? null : at(left, 20),
        completed_at: finished ? completions.at(-1)?.completed_at : null,
        completions,
      };
    });
    await this.rpc('dev_load_scenario', { p_scenario: { runs } });
  }
}

/** What the browser keeps of a signed-in user. */
export function signedInStorage(account: Pick<Account, 'session'>, appUrl: string) {
  const name = `sb-${new URL(BACKEND_URL).hostname.split('.')[0]}-auth-token`;
  const localStorage = [{ name, value: JSON.stringify(account.session) }];
  return { cookies: [], origins: [{ origin: new URL(appUrl).origin, localStorage }] };
}

import type { ComponentType } from 'react';

export type CrashClient = typeof import('@sentry/react-native');

/** The client is large, a quarter of the size of the app. After this delay, the first screen is usually visible. */
const LOAD_DELAY_MS = 1000;

let loading: Promise<CrashClient> | undefined;

/** In the browser, the client is loaded after the first screen. Earlier reports wait until it is available. */
export function withCrashClient(run: (client: CrashClient) => void) {
  loading ??= new Promise((resolve) => setTimeout(resolve, LOAD_DELAY_MS)).then(() => import('@sentry/react-native'));
  loading.then(run, () => {});
}

export const wrapRootComponent = <P extends object>(Root: ComponentType<P>): ComponentType<P> => Root;

const SEND_TIMEOUT_MS = 20_000;

/** Sends a report. Returns its id, or null if it is lost, because a browser never sends it again. */
export async function sendReport(client: CrashClient, capture: () => string | undefined): Promise<string | null> {
  const transport = client.getClient()?.getTransport();
  if (!transport) return null;
  const { send } = transport;
  // The client treats every report as sent, even if the server has refused it. So this function checks the responses.
  const acceptedByEventId = new Map<unknown, PromiseLike<boolean>>();
  transport.send = (envelope) => {
    const response = send(envelope);
    const isAccepted = response.then(
      ({ statusCode = 0 }) => statusCode >= 200 && statusCode < 300,
      () => false,
    );
    acceptedByEventId.set(envelope[0].event_id, isAccepted);
    return response;
  };
  try {
    const eventId = capture();
    const isFlushed = await client.getClient()?.flush(SEND_TIMEOUT_MS);
    return eventId && isFlushed && (await acceptedByEventId.get(eventId)) ? eventId : null;
  } finally {
    transport.send = send;
  }
}

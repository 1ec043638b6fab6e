import type { ComponentType } from 'react';

export type CrashClient = typeof import('@sentry/react-native');

/**
 * The client is a quarter as large as the whole app, so it is loaded after this delay. By then, the first screen is
 * usually visible.
 */
const CLIENT_LOAD_DELAY_MS = 1000;

let clientPromise: Promise<CrashClient> | undefined;

/** Calls `callback` when the client has been loaded, which happens after the first screen is visible. */
export function withCrashClient(callback: (client: CrashClient) => void) {
  clientPromise ??= new Promise((resolve) => setTimeout(resolve, CLIENT_LOAD_DELAY_MS)).then(
    () => import('@sentry/react-native'),
  );
  clientPromise.then(callback, () => {});
}

export const wrapRootComponent = <P extends object>(RootComponent: ComponentType<P>): ComponentType<P> => RootComponent;

const REPORT_SEND_TIMEOUT_MS = 20_000;

/** Returns the id of the report, or null if sending failed. The browser does not try again later. */
export async function sendReport(client: CrashClient, captureReport: () => string | undefined): Promise<string | null> {
  const transport = client.getClient()?.getTransport();
  if (!transport) return null;
  const { send: originalSend } = transport;
  // The client treats a report as sent even if the server has rejected it. So this function checks the response itself.
  const acceptedByEventId = new Map<unknown, PromiseLike<boolean>>();
  transport.send = (envelope) => {
    const response = originalSend(envelope);
    const isAccepted = response.then(
      ({ statusCode = 0 }) => statusCode >= 200 && statusCode < 300,
      () => false,
    );
    acceptedByEventId.set(envelope[0].event_id, isAccepted);
    return response;
  };
  try {
    const eventId = captureReport();
    const isFlushed = await client.getClient()?.flush(REPORT_SEND_TIMEOUT_MS);
    return eventId && isFlushed && (await acceptedByEventId.get(eventId)) ? eventId : null;
  } finally {
    transport.send = originalSend;
  }
}

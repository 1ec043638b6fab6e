import { CRASH_REPORTS_DSN, IS_STAGING } from './build';
import { type CrashClient, withCrashClient } from './crashClient';
import { scrubBreadcrumb, scrubEvent, scrubTransaction } from './scrub';

export { deliver, wrapRoot } from './crashClient';

type Level = 'fatal' | 'error' | 'warning' | 'info';
type Context = { level?: Level; tags?: Record<string, string>; extra?: Record<string, unknown> };
type Breadcrumb = { category: string; message: string; level?: Level; data?: Record<string, unknown> };
type NavigationIntegration = ReturnType<CrashClient['reactNavigationIntegration']>;

let client: CrashClient | null = null;
let navigationIntegration: NavigationIntegration | null = null;

/** Builds without an address for their reports send none, and say so. */
const whenStarted = (run: (client: CrashClient) => void) => {
  if (CRASH_REPORTS_DSN) withCrashClient(run);
};

export function initSentry() {
  whenStarted((sentry) => {
    navigationIntegration = sentry.reactNavigationIntegration();
    sentry.init({
      dsn: CRASH_REPORTS_DSN,
      environment: IS_STAGING ? 'staging' : 'production',
      sendDefaultPii: false,
      tracesSampleRate: IS_STAGING ? 0.2 : 0.1,
      integrations: [navigationIntegration],
      beforeSend: scrubEvent,
      beforeSendTransaction: scrubTransaction,
      beforeBreadcrumb: scrubBreadcrumb,
    });
    client = sentry;
  });
}

export function sentryEnabled(): boolean {
  const options = client?.getClient()?.getOptions();
  return options !== undefined && options.enabled !== false;
}

/** For reports of their own kind; null in builds that send none. */
export const startedCrashClient = (): CrashClient | null => (sentryEnabled() ? client : null);

/** Screen changes become traces. */
export const registerNavigation = (ref: { current: unknown }) =>
  whenStarted(() => navigationIntegration?.registerNavigationContainer(ref));

/** The reports name her by id alone. */
export const identifySentryUser = (id: string | null) => whenStarted((sentry) => sentry.setUser(id ? { id } : null));

export const reportError = (error: unknown, context?: Context) =>
  whenStarted((sentry) => sentry.captureException(error, context));

export const reportMessage = (message: string, context?: Context) =>
  whenStarted((sentry) => sentry.captureMessage(message, context));

/** One step on the way to a later report. */
export const leaveBreadcrumb = (breadcrumb: Breadcrumb) =>
  whenStarted((sentry) => sentry.addBreadcrumb({ level: 'info', ...breadcrumb }));

/** Answers the id of the report, or null when this build sends none. */
export const sendSentryTestError = (): string | null =>
  client && sentryEnabled()
    ? client.captureException(new Error(`[DEV] Testowy błąd z aplikacji (${new Date().toISOString()})`))
    : null;

export const crashForSentryTest = () => client?.nativeCrash();

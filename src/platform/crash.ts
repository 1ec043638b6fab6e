import { CRASH_REPORTS_DSN, IS_STAGING } from './build';
import { type CrashClient, withCrashClient } from './crashClient';
import { scrubBreadcrumb, scrubEvent, scrubTransaction } from './scrub';

export { sendReport, wrapRootComponent } from './crashClient';

type Level = 'fatal' | 'error' | 'warning' | 'info';
type Context = { level?: Level; tags?: Record<string, string>; extra?: Record<string, unknown> };
type Breadcrumb = { category: string; message: string; level?: Level; data?: Record<string, unknown> };
type NavigationIntegration = ReturnType<CrashClient['reactNavigationIntegration']>;

let client: CrashClient | null = null;
let navigationIntegration: NavigationIntegration | null = null;

/** Does nothing in builds without a DSN (the URL for crash reports), because they can't send any reports. */
const runIfConfigured = (run: (client: CrashClient) => void) => {
  if (CRASH_REPORTS_DSN) withCrashClient(run);
};

export function initSentry() {
  runIfConfigured((sentry) => {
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

/** For callers that send special reports, such as feedback. Returns null if this build sends no reports. */
export const getCrashClient = (): CrashClient | null => (sentryEnabled() ? client : null);

/** Records each change of the screen as a performance trace. */
export const registerNavigation = (ref: { current: unknown }) =>
  runIfConfigured(() => navigationIntegration?.registerNavigationContainer(ref));

/** Reports contain only the id of the user. */
export const identifySentryUser = (id: string | null) =>
  runIfConfigured((sentry) => sentry.setUser(id ? { id } : null));

export const reportError = (error: unknown, context?: Context) =>
  runIfConfigured((sentry) => sentry.captureException(error, context));

export const reportMessage = (message: string, context?: Context) =>
  runIfConfigured((sentry) => sentry.captureMessage(message, context));

/** Records a step of the user. The latest steps are sent with the next report. */
export const leaveBreadcrumb = (breadcrumb: Breadcrumb) =>
  runIfConfigured((sentry) => sentry.addBreadcrumb({ level: 'info', ...breadcrumb }));

/** Returns the id of the report, or null if this build sends no reports. */
export const sendSentryTestError = (): string | null =>
  client && sentryEnabled()
    ? client.captureException(new Error(`[DEV] Testowy błąd z aplikacji (${new Date().toISOString()})`))
    : null;

export const crashForSentryTest = () => client?.nativeCrash();

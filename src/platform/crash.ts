import { CRASH_REPORTS_DSN, IS_STAGING } from './build';
import { type CrashClient, withCrashClient } from './crashClient';
import { scrubBreadcrumb, scrubEvent, scrubTransaction } from './scrub';

export { sendReport, wrapRootComponent } from './crashClient';

type ReportLevel = 'fatal' | 'error' | 'warning' | 'info';
type ReportContext = { level?: ReportLevel; tags?: Record<string, string>; extra?: Record<string, unknown> };
type Breadcrumb = { category: string; message: string; level?: ReportLevel; data?: Record<string, unknown> };
type NavigationIntegration = ReturnType<CrashClient['reactNavigationIntegration']>;

let crashClient: CrashClient | null = null;
let navigationIntegration: NavigationIntegration | null = null;

/** The DSN is the URL for crash reports. Builds without a DSN can't send reports, so they skip the callback. */
const runIfReportingConfigured = (callback: (client: CrashClient) => void) => {
  if (CRASH_REPORTS_DSN) withCrashClient(callback);
};

export function initSentry() {
  runIfReportingConfigured((sentry) => {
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
    crashClient = sentry;
  });
}

export function sentryEnabled(): boolean {
  const clientOptions = crashClient?.getClient()?.getOptions();
  return clientOptions !== undefined && clientOptions.enabled !== false;
}

/** For code that sends other kinds of reports, such as user feedback. Returns null if this build sends no reports. */
export const getCrashClient = (): CrashClient | null => (sentryEnabled() ? crashClient : null);

/** Measures how long each navigation to another screen takes. */
export const registerNavigationForTracing = (navigationRef: { current: unknown }) =>
  runIfReportingConfigured(() => navigationIntegration?.registerNavigationContainer(navigationRef));

/** Adds the id of the user to all later reports. Reports contain no other data about the user. */
export const identifySentryUser = (userId: string | null) =>
  runIfReportingConfigured((sentry) => sentry.setUser(userId ? { id: userId } : null));

export const reportError = (error: unknown, context?: ReportContext) =>
  runIfReportingConfigured((sentry) => sentry.captureException(error, context));

export const reportMessage = (message: string, context?: ReportContext) =>
  runIfReportingConfigured((sentry) => sentry.captureMessage(message, context));

/** Records an event, such as a user action. The most recent events are sent with the next crash report. */
export const addBreadcrumb = (breadcrumb: Breadcrumb) =>
  runIfReportingConfigured((sentry) => sentry.addBreadcrumb({ level: 'info', ...breadcrumb }));

/** Sends a report to test the connection. Returns its id, or null if this build sends no reports. */
export const sendSentryTestError = (): string | null =>
  crashClient && sentryEnabled()
    ? crashClient.captureException(new Error(`[DEV] Testowy błąd z aplikacji (${new Date().toISOString()})`))
    : null;

export const crashForSentryTest = () => crashClient?.nativeCrash();

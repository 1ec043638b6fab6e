const STEPS_SENT = 30;
const MAX_STEP_LENGTH = 200;

/** An event that the crash reporter (Sentry) has recorded, such as a tap. `timestamp` is a Unix time in seconds. */
type SentryBreadcrumb = { timestamp?: number; category?: string; message?: string; data?: Record<string, unknown> };

/** Also removes the protocol: "https://a.example/x?y=1" becomes "a.example/x". */
export function urlWithoutQuery(url: unknown): string {
  if (typeof url !== 'string') return '';
  const [urlBeforeQuery = ''] = url.split(/[?#]/, 1);
  return urlBeforeQuery.replace(/^[a-z]+:\/\//i, '');
}

/** Events for requests have no message, so this returns their method, status code and URL instead. */
function crumbText({ message, data = {} }: SentryBreadcrumb): string {
  if (message) return message;
  return [data.method, data.status_code, urlWithoutQuery(data.url)].filter(Boolean).join(' ');
}

/** Returns the local time of a Unix time in seconds, for example "10:15:00". */
function formatLocalTime(timestamp: number | undefined): string {
  if (typeof timestamp !== 'number') return '--:--:--';
  const localDate = new Date(timestamp * 1000);
  return [localDate.getHours(), localDate.getMinutes(), localDate.getSeconds()]
    .map((timePart) => String(timePart).padStart(2, '0'))
    .join(':');
}

/**
 * Returns the latest events in chronological order, for example `{ 'krok 01': '10:15:00 fetch GET 200 host/path' }`.
 * The object is flat, because a report in Sentry can't show nested data.
 */
export function stepsContext(breadcrumbs: SentryBreadcrumb[], limit = STEPS_SENT): Record<string, string> {
  const steps = breadcrumbs.slice(-limit).map((breadcrumb, index) => {
    const text = `${formatLocalTime(breadcrumb.timestamp)} ${breadcrumb.category ?? ''} ${crumbText(breadcrumb)}`;
    return [`krok ${String(index + 1).padStart(2, '0')}`, text.replace(/\s+/g, ' ').trim().slice(0, MAX_STEP_LENGTH)];
  });
  return Object.fromEntries(steps);
}

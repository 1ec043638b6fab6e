const STEPS_SENT = 30;
const STEP_TEXT = 200;

/** What the crash reports remember of one step. */
type Crumb = { timestamp?: number; category?: string; message?: string; data?: Record<string, unknown> };

export function urlWithoutQuery(address: unknown): string {
  if (typeof address !== 'string') return '';
  const [place = ''] = address.split(/[?#]/, 1);
  return place.replace(/^[a-z]+:\/\//i, '');
}

function crumbText({ message, data = {} }: Crumb): string {
  if (message) return message;
  return [data.method, data.status_code, urlWithoutQuery(data.url)].filter(Boolean).join(' ');
}

function clock(timestamp: number | undefined): string {
  if (typeof timestamp !== 'number') return '--:--:--';
  const time = new Date(timestamp * 1000);
  return [time.getHours(), time.getMinutes(), time.getSeconds()].map((part) => String(part).padStart(2, '0')).join(':');
}

/** The newest steps, the oldest of them first, as a flat record that the reports can show. */
export function stepsContext(crumbs: Crumb[], limit = STEPS_SENT): Record<string, string> {
  const steps = crumbs.slice(-limit).map((crumb, place) => {
    const text = `${clock(crumb.timestamp)} ${crumb.category ?? ''} ${crumbText(crumb)}`;
    return [`krok ${String(place + 1).padStart(2, '0')}`, text.replace(/\s+/g, ' ').trim().slice(0, STEP_TEXT)];
  });
  return Object.fromEntries(steps);
}

/**
 * Domains of common email providers, most popular first. If a typo is equally close to two domains, the first of them
 * is suggested.
 */
export const KNOWN_DOMAINS = [
  'gmail.com',
  'wp.pl',
  'o2.pl',
  'onet.pl',
  'interia.pl',
  'op.pl',
  'vp.pl',
  'gazeta.pl',
  'tlen.pl',
  'poczta.onet.pl',
  'outlook.com',
  'hotmail.com',
  'yahoo.com',
  'icloud.com',
  'live.com',
  'protonmail.com',
  'interia.eu',
];

export const EXAMPLE_EMAIL = 'ania@wp.pl';

export const normalizeEmail = (typedEmail: string) => typedEmail.trim().toLowerCase();

export function emailProblem(typedEmail: string): 'empty' | 'invalid' | null {
  const email = normalizeEmail(typedEmail);
  if (!email) return 'empty';
  return /^[^\s@]+@[^\s@]+\.[a-z]{2,}$/.test(email) ? null : 'invalid';
}

/**
 * Corrects a typo in the domain of an email address. Returns the whole address, or null if there is nothing to correct.
 */
export function suggestEmailFix(typedEmail: string): string | null {
  const email = normalizeEmail(typedEmail);
  const atIndex = email.lastIndexOf('@');
  const domain = email.slice(atIndex + 1);
  if (atIndex < 1 || domain.length < 2 || KNOWN_DOMAINS.includes(domain)) return null;
  const suggestedDomain =
    KNOWN_DOMAINS.find((knownDomain) => knownDomain.replace('.', '') === domain) ?? findNearestDomain(domain);
  return suggestedDomain ? `${email.slice(0, atIndex)}@${suggestedDomain}` : null;
}

function findNearestDomain(domain: string): string | undefined {
  let nearestDomain: string | undefined;
  let nearestDistance = Infinity;
  for (const knownDomain of KNOWN_DOMAINS) {
    const distance = editDistance(domain, knownDomain);
    if (distance <= (knownDomain.length <= 5 ? 1 : 2) && distance < nearestDistance) {
      nearestDomain = knownDomain;
      nearestDistance = distance;
    }
  }
  return nearestDomain;
}

/**
 * Returns the number of edits that turn `from` into `to`. An edit adds, removes or replaces a letter, or swaps it with
 * the next letter.
 */
function editDistance(from: string, to: string): number {
  const distanceRows = Array.from({ length: from.length + 1 }, (_, i) => [i]);
  const getDistance = (i: number, j: number) => distanceRows[i]?.[j] ?? 0;
  for (let j = 1; j <= to.length; j++) distanceRows[0]?.push(j);
  for (let fromIndex = 1; fromIndex <= from.length; fromIndex++) {
    for (let toIndex = 1; toIndex <= to.length; toIndex++) {
      const replaceCost = from[fromIndex - 1] === to[toIndex - 1] ? 0 : 1;
      const isSwappedPair =
        fromIndex > 1 &&
        toIndex > 1 &&
        from[fromIndex - 1] === to[toIndex - 2] &&
        from[fromIndex - 2] === to[toIndex - 1];
      const costs = [
        getDistance(fromIndex - 1, toIndex) + 1,
        getDistance(fromIndex, toIndex - 1) + 1,
        getDistance(fromIndex - 1, toIndex - 1) + replaceCost,
      ];
      distanceRows[fromIndex]?.push(
        Math.min(...costs, isSwappedPair ? getDistance(fromIndex - 2, toIndex - 2) + 1 : Infinity),
      );
    }
  }
  return getDistance(from.length, to.length);
}

import { ADMIN_AUTHOR_KEY, type ChatMessage, type ReactionCounts } from './model/protocol';

type Author = Pick<ChatMessage, 'a' | 'name' | 'admin'>;

const VIEWERS: Author[] = [
  { a: 'dev-ania', name: 'Ania K.' },
  { a: 'dev-kasia', name: 'Kasia W.' },
  { a: 'dev-gosia', name: 'Gosia Z.' },
  { a: 'dev-ewa', name: 'Ewa M.' },
  { a: 'dev-zosia', name: 'Zosia P.' },
];
export const ME: Author = { a: 'dev-me', name: 'Ola N.' };
const TRAINER: Author = { a: ADMIN_AUTHOR_KEY, name: 'Melvora', admin: true };
const MODERATOR: Author = { a: ADMIN_AUTHOR_KEY, name: 'Marta', admin: true };

const LINES = [
  'Hej dziewczyny! 👋',
  'Dzień dobry z Gdańska ☀️',
  'Mata rozłożona, woda obok, czekam 💪',
  'Ile powtórzeń robimy w tej serii?',
  'Rozgrzewka już dała mi w kość 😅',
  'Pierwszy raz jestem na żywo, trochę się stresuję',
  'Melvora, dziękuję za wczorajszy trening!',
  '🔥🔥🔥',
  'Wczoraj miałam gorszy dzień i prawie odpuściłam, ale wiedziałam, że tu będziecie, więc rozłożyłam matę, włączyłam telefon i zaraz po rozgrzewce czuję, że to była dobra decyzja 💙',
  'Córka ćwiczy ze mną 😍',
  'Czuję pośladki!',
  'Dajemy, dajemy! 👏',
  'Kto jeszcze prosto po pracy?',
];

/** Authors and lines take turns, each at a step of its own. */
const lineOf = (author: Author | undefined, line: number) => ({
  ...(author ?? ME),
  text: LINES[line % LINES.length] ?? '',
});
export const viewerMessage = (id: number, turn: number, line: number): ChatMessage => ({
  id,
  ...lineOf(VIEWERS[turn % VIEWERS.length], line),
});

const NOTICES: Record<number, Omit<ChatMessage, 'id'>> = {
  3: { ...TRAINER, text: 'Za chwilę zaczynamy! Przygotujcie matę i wodę.' },
  33: { ...TRAINER, text: 'Pamiętajcie o oddechu: wydech przy wysiłku.' },
  36: { ...MODERATOR, text: 'Bądźmy dla siebie miłe. Na pytania o plany odpowiemy po treningu.' },
};

export const SAMPLE_MESSAGES: ChatMessage[] = Array.from({ length: 40 }, (_, i) => {
  const id = 1000 + 3 * i;
  const notice = NOTICES[i];
  if (notice) return { id, ...notice };
  return i % 7 === 5 ? { id, ...lineOf(ME, i) } : viewerMessage(id, i, i);
});

const below = (limit: number) => Math.floor(Math.random() * limit);

/** A second of reactions; now and then everybody sends a heart at once. */
export function sampleReactionCounts(): ReactionCounts {
  const drawn = { heart: below(3), fire: below(3), party: below(3) };
  if (Math.random() < 0.15) drawn.heart += 200 + below(800);
  return Object.fromEntries(Object.entries(drawn).filter(([, count]) => count > 0));
}

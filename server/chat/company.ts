import { REACTION_BUTTONS } from '../../src/features/chat/model/protocol.ts';
import { SAMPLE_LIVE } from '../sampleLive.ts';
import type { Room } from './room.ts';
import type { Rooms } from './rooms.ts';

const NAMES = ['Kasia M.', 'Agnieszka W.', 'Ewa', 'Magda K.', 'Zosia P.', 'Beata Ł.'];

// They come in this order, so that greetings stand at the beginning.
const LINES = [
  'Hej wszystkim! 👋',
  'Cześć! Mata rozłożona, woda jest 💪',
  'Dobry wieczór z Gdyni',
  'Kto dziś pierwszy raz na żywo?',
  'Ja! Trochę się stresuję 😅',
  'Spokojnie, każda robi w swoim tempie',
  'Ciężarki czy bez?',
  'Na początek bez, potem się zobaczy',
  'Rozgrzewka już mnie rozgrzała 🔥',
  'Mój kot położył się na macie...',
  'U mnie pies 😂',
  'Jeszcze trzy i koniec serii!',
  'Dajemy dziewczyny!',
  'Nogi mi się trzęsą, ale robię',
  'Lubię ten moment, kiedy wszystkie robimy to samo',
  'Ktoś jeszcze po nocce?',
  'Oddychamy 🙂',
  'Dobrze, że jesteście. Sama bym dziś odpuściła',
  'Jutro będą zakwasy 🙈',
  'To był świetny trening 💙',
];

/** Others who talk and cheer now and then, so that nobody sits alone in the sample live. Flows bring their own guests. */
export function keepCompany(rooms: Promise<Rooms>) {
  let said = 0;
  const chance = (seconds: number) => Math.random() * seconds < 1;

  function join(room: Room) {
    const turn = said;
    if (chance(turn < 3 ? 3 : 12)) {
      said += 1;
      const place = turn % NAMES.length;
      room.say({ a: `~guest${place}`, name: NAMES[place] ?? '', text: LINES[turn % LINES.length] ?? '' });
    }
    const kind = REACTION_BUTTONS[turn % REACTION_BUTTONS.length];
    if (kind && chance(4)) room.cheer({ [kind]: 1 + (turn % 3) });
  }

  setInterval(async () => {
    const room = (await (await rooms).all()).find(({ id }) => id === String(SAMPLE_LIVE));
    if (room?.isOpen && room.guests.size > 0) join(room);
  }, 1_000).unref();
}

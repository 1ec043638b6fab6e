import { REACTION_BUTTONS } from '../../src/features/chat/model/protocol.ts';
import { SAMPLE_LIVE_ID } from '../sampleLive.ts';
import type { Room } from './room.ts';
import type { Rooms } from './rooms.ts';

const AUTHOR_NAMES = ['Kasia M.', 'Agnieszka W.', 'Ewa', 'Magda K.', 'Zosia P.', 'Beata Ł.'];

// They are sent in this order, so that the chat begins with greetings.
const MESSAGES = [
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

/**
 * Sends invented messages and reactions while somebody watches the sample live, so that its chat is not empty. The
 * browser tests don't use this function: they sign in with several users of their own.
 */
export function simulateSampleChat(rooms: Promise<Rooms>) {
  let messageCount = 0;
  /** When it is called once a second, it returns true every `averageSeconds` seconds on average. */
  const isRandomlyDue = (averageSeconds: number) => Math.random() * averageSeconds < 1;

  function sendToRoom(room: Room) {
    const messageIndex = messageCount;
    if (isRandomlyDue(messageIndex < 3 ? 3 : 12)) {
      messageCount += 1;
      const authorIndex = messageIndex % AUTHOR_NAMES.length;
      room.say({
        a: `~guest${authorIndex}`,
        name: AUTHOR_NAMES[authorIndex] ?? '',
        text: MESSAGES[messageIndex % MESSAGES.length] ?? '',
      });
    }
    const kind = REACTION_BUTTONS[messageIndex % REACTION_BUTTONS.length];
    if (kind && isRandomlyDue(4)) room.addReactions({ [kind]: 1 + (messageIndex % 3) });
  }

  setInterval(async () => {
    const room = (await (await rooms).all()).find(({ id }) => id === String(SAMPLE_LIVE_ID));
    if (room?.isOpen && room.connections.size > 0) sendToRoom(room);
  }, 1_000).unref();
}

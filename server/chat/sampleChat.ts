import { REACTION_BUTTONS } from '../../src/features/chat/model/protocol.ts';
import { SAMPLE_LIVE_TRAINING_ID } from '../sampleLiveTraining.ts';
import type { Room } from './room.ts';
import type { Rooms } from './rooms.ts';

const SAMPLE_AUTHOR_NAMES = ['Kasia M.', 'Agnieszka W.', 'Ewa', 'Magda K.', 'Zosia P.', 'Beata Ł.'];

// The messages are sent in this order, so that the chat starts with greetings.
const SAMPLE_MESSAGES = [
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
 * Sends sample messages and reactions while somebody is in the room of the sample live training, so that the chat is
 * not empty. The browser tests don't use this function. They sign in as several users instead.
 */
export function simulateSampleChat(rooms: Promise<Rooms>) {
  let messageCount = 0;
  /** If this function is called once a second, it returns true every `averageSeconds` seconds on average. */
  const isRandomlyDue = (averageSeconds: number) => Math.random() * averageSeconds < 1;

  function sendSampleActivity(room: Room) {
    const messageIndex = messageCount;
    if (isRandomlyDue(messageIndex < 3 ? 3 : 12)) {
      messageCount += 1;
      const authorIndex = messageIndex % SAMPLE_AUTHOR_NAMES.length;
      room.say({
        a: `~guest${authorIndex}`,
        name: SAMPLE_AUTHOR_NAMES[authorIndex] ?? '',
        text: SAMPLE_MESSAGES[messageIndex % SAMPLE_MESSAGES.length] ?? '',
      });
    }
    const reactionKind = REACTION_BUTTONS[messageIndex % REACTION_BUTTONS.length];
    if (reactionKind && isRandomlyDue(4)) room.addReactions({ [reactionKind]: 1 + (messageIndex % 3) });
  }

  setInterval(async () => {
    const room = (await (await rooms).all()).find(({ id }) => id === String(SAMPLE_LIVE_TRAINING_ID));
    if (room?.isOpen && room.connections.size > 0) sendSampleActivity(room);
  }, 1_000).unref();
}

import { DEFAULT_REMINDER_TIME } from './reminderSettings';

/** The text of the prompt that asks the user to allow notifications. */
export const NOTIFICATION_PROMPT_COPY = {
  title: 'Nie przegap treningu',
  benefits: [
    'Przypomnienie o treningu o wybranej porze',
    'Wiadomość przed startem treningu na żywo w wyzwaniu',
    'Bez spamu, tylko to, co ważne',
  ],
  enable: 'Włącz powiadomienia',
  later: 'Nie teraz',
  doneTitle: 'Powiadomienia włączone',
  doneText: 'Przypomnienia o treningu są włączone. Godzinę możesz zmienić w Profilu, w Przypomnieniach.',
  done: 'Gotowe',
  blockedTitle: 'Powiadomienia są wyłączone',
  blockedText: 'Telefon nie pozwala nam teraz wysyłać powiadomień. Możesz to zmienić w ustawieniach:',
  blockedSteps: [
    'Kliknij "Otwórz ustawienia".',
    'Wybierz Powiadomienia i włącz je.',
    'Wróć tutaj, resztę zrobimy sami.',
  ],
  openSettings: 'Otwórz ustawienia',
  preview: {
    app: "Melvora's App",
    time: DEFAULT_REMINDER_TIME,
    title: 'Czas na trening',
    text: 'Nogi i pośladki - Siła bez sprzętu',
  },
} as const;

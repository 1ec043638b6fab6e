import { EXAMPLE_EMAIL } from './email';

export const START_COPY = {
  eyebrow: 'Plany treningowe dzień po dniu',
  title: 'Ćwicz w domu z\u00a0Melvorą',
  fieldLabel: 'Twój adres e-mail',
  fieldExample: `np. ${EXAMPLE_EMAIL}`,
  hint: 'Nie potrzebujesz hasła. Za każdym razem wyślemy Ci na ten adres kod, którym się zalogujesz.',
  hintReturning: 'Ostatnio logowałaś się tym adresem.',
  next: 'Dalej',
  checking: 'Sprawdzam...',
  signedOutTitle: 'Wylogowaliśmy Cię na tym telefonie',
  signedOutMessage:
    'Ktoś zalogował się na Twoje konto na innym urządzeniu. Możesz korzystać z aplikacji na jednym telefonie naraz. Wpisz e-mail, żeby zalogować się tutaj.',
  legalLead: 'Kontynuując, akceptujesz',
};

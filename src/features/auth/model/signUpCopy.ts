import { formWords } from '@melvoras/design/words';
import { MARKETING_CONSENT_TEXT } from '@/features/legal/model/consents';

export const SIGN_UP_COPY = {
  lead: 'Konto jest już założone. Podaj jeszcze imię i nazwisko.',
  leadExisting: 'Podaj jeszcze imię i nazwisko.',
  firstName: 'Imię',
  lastName: 'Nazwisko',
  ...formWords,
  saveFailed: 'Nie udało się zapisać imienia. Sprawdź internet i spróbuj jeszcze raz.',
  agreementsFailed: 'Nie udało się zapisać zgód. Sprawdź internet i spróbuj jeszcze raz.',
  send: 'Dalej',
  sending: 'Zapisuję...',
  consent: MARKETING_CONSENT_TEXT,
  consentNote: 'Bez spamu. Wypiszesz się linkiem na dole każdego maila.',
  consentChecking: 'Sprawdzam, czy już masz tę zgodę...',
  newsletterFailed: 'Nie udało się zapisać na newsletter. Zapiszesz się w profilu.',
};

import { OPERATOR_ADDRESS, OPERATOR_NAME, OPERATOR_REGISTRY, SUPPORT_EMAIL } from '@/platform/build';
import type { LegalDocument } from './document';

/**
 * The screen for deleting an account refers to §5, so the section about storage periods must keep that number.
 * The data locations in §4 and the storage periods in §5 are promises to the users. The settings of the external
 * services, such as Supabase and Sentry, must match them.
 */
export const privacy: LegalDocument = {
  title: 'Polityka prywatności',
  version: '1.0',
  updatedAt: '2026-11-24',
  content: `# Polityka prywatności Melvora's App

Piszemy tu, jakie dane o Tobie zbieramy, po co, kto nam w tym pomaga i jakie masz prawa. **Nie sprzedajemy Twoich danych** i nie pokazujemy reklam dobranych na ich podstawie.

## §1. Kto odpowiada za Twoje dane

1. Administratorem Twoich danych jest **${OPERATOR_NAME}**, ${OPERATOR_ADDRESS}, ${OPERATOR_REGISTRY}.

2. W sprawie swoich danych napisz na adres ${SUPPORT_EMAIL}.

3. Dane przetwarzamy zgodnie z RODO, czyli rozporządzeniem Parlamentu Europejskiego i Rady (UE) 2016/679.

## §2. Jakie dane zbieramy

1. W aplikacji zbieramy:
- **dane konta**: adres e-mail, imię, nazwisko i datę założenia konta,
- **dane, które możesz dodać**: zdjęcie, płeć, rok urodzenia, wzrost i wagę,
- **Twoje treningi**: rozpoczęte plany, zrobione treningi, odznaki i nagrody,
- **czat**: wiadomości, reakcje i zgłoszenia,
- **Twoje zgody i oświadczenia**: ich treść, wersję i czas,
- **dane techniczne**: model telefonu, wersję systemu i aplikacji, raporty o błędach i pomiary szybkości aplikacji z numerem Twojego konta oraz to, czy włączyłaś powiadomienia, gdy o nie zapytaliśmy.

2. Na samym telefonie lub w przeglądarce zapisujemy to, czego potrzebuje aplikacja: logowanie, ustawienia, przypomnienia, ostatnio użyty adres e-mail, kopię planów i treningi, które czekają na wysłanie. Aparatu i galerii używamy tylko wtedy, gdy dodajesz swoje zdjęcie.

3. **Nie zbieramy** Twojej lokalizacji, kontaktów, danych kart płatniczych ani dźwięku i obrazu z Twoich treningów.

4. Serwis internetowy aplikacji, czyli wersja w przeglądarce i serwery, z którymi łączy się aplikacja, zapisuje adres IP, czas połączenia, adres strony i rodzaj przeglądarki. Nie używamy plików cookie do reklam ani do śledzenia.

## §3. Po co nam dane i na jakiej podstawie

1. Każdy cel ma swoją podstawę prawną:

| Cel | Dane | Podstawa prawna |
|---|---|---|
| **Konto i logowanie** | adres e-mail, imię, nazwisko, kody logowania | umowa z Tobą (art. 6 ust. 1 lit. b RODO) |
| **Plany, postępy, odznaki i nagrody** | Twoje treningi | umowa z Tobą (art. 6 ust. 1 lit. b RODO) |
| **Transmisje i czat** | imię, pierwsza litera nazwiska, wiadomości i reakcje | umowa z Tobą (art. 6 ust. 1 lit. b RODO) |
| **Moderowanie czatu** | wiadomości, zgłoszenia i decyzje moderatorów | obowiązek prawny (art. 6 ust. 1 lit. c RODO) i nasz uzasadniony interes: bezpieczny czat (lit. f) |
| **Dodatkowe informacje o Tobie** | zdjęcie, płeć, rok urodzenia, wzrost i waga | Twoja zgoda (art. 6 ust. 1 lit. a i art. 9 ust. 2 lit. a RODO) |
| **Newsletter** | adres e-mail, imię i Twoja zgoda | Twoja zgoda (art. 6 ust. 1 lit. a RODO) |
| **Odpowiedzi na wiadomości i reklamacje** | adres e-mail i treść korespondencji | obowiązek prawny (art. 6 ust. 1 lit. c RODO) i nasz uzasadniony interes: pomoc użytkowniczkom (lit. f) |
| **Naprawianie błędów** | dane techniczne, raporty o błędach i pomiary szybkości | nasz uzasadniony interes: sprawna aplikacja (art. 6 ust. 1 lit. f RODO) |
| **Bezpieczeństwo** | adres IP, czas połączeń i informacje o logowaniu | nasz uzasadniony interes: ochrona kont i serwerów (art. 6 ust. 1 lit. f RODO) |
| **Wyjaśnianie sporów i roszczeń** | zgody, oświadczenia i korespondencja | nasz uzasadniony interes: ochrona praw Twoich i naszych (art. 6 ust. 1 lit. f RODO) |

Adres e-mail, imię i nazwisko są potrzebne, żeby założyć konto. Zdjęcie, płeć, rok urodzenia, wzrost i wagę podajesz dobrowolnie i w każdej chwili możesz je usunąć w Profilu. **Nie podejmujemy o Tobie decyzji automatycznie** i nie tworzymy Twojego profilu do celów reklamowych.

## §4. Kto nam pomaga

1. Dane powierzamy firmom, które przetwarzają je w naszym imieniu i tylko na nasze polecenie:

| Dostawca | Do czego | Gdzie |
|---|---|---|
| **Supabase** | baza danych, logowanie i zdjęcia profilowe | Unia Europejska i USA |
| **Sentry** | raporty o błędach i pomiary szybkości aplikacji | Unia Europejska i USA |
| **Hosting filmów** | odtwarzanie treningów z najbliższego serwera | cały świat |
| **Hosting czatu** | wiadomości i reakcje podczas transmisji | Unia Europejska |
| **Operator poczty** | wysyłanie kodów logowania | Unia Europejska |
| **Operator newslettera** | wysyłanie newslettera i wypisywanie z niego | Unia Europejska |
| **Hosting strony internetowej** | aplikacja w przeglądarce | Unia Europejska |
| **Operator skrzynki pomocy** | odpowiadanie na Twoje wiadomości | Unia Europejska |
| **Zespół techniczny** | rozwijanie i naprawianie aplikacji | Unia Europejska |
| **Doradcy prawni** | reklamacje i spory | Polska |

2. Transmisje na żywo odtwarza YouTube, serwis Google Ireland Limited. Gdy oglądasz transmisję, dostaje on Twój adres IP i dane o urządzeniu i sam odpowiada za to, co z nimi robi.

3. Poza Unię Europejską dane trafiają tylko wtedy, gdy Komisja Europejska uznała ochronę danych w danym kraju lub programie za odpowiednią albo gdy z dostawcą wiążą nas standardowe klauzule umowne. Ich kopię wyślemy Ci, gdy o nią poprosisz.

4. Partnerom, od których masz rabaty, nie przekazujemy Twoich danych. Urzędom i sądom przekazujemy je tylko wtedy, gdy wymaga tego prawo.

## §5. Jak długo przechowujemy dane

1. **Dane konta i treningów przechowujemy tak długo, jak masz konto.** Po usunięciu konta znikają od razu, a z kopii zapasowych w ciągu 30 dni.

2. Dłużej przechowujemy tylko:
- adres e-mail i imię do newslettera: dopóki się z niego nie wypiszesz,
- reklamacje, inną korespondencję oraz zgodę na newsletter i jej wycofanie: do przedawnienia roszczeń, których mogą dotyczyć,
- wiadomości z czatu: do 12 miesięcy od transmisji, po usunięciu konta już bez Twojego imienia,
- raporty o błędach, pomiary szybkości i dzienniki serwerów: do 90 dni.

## §6. Twoje prawa

1. Masz prawo:
- wiedzieć, jakie dane o Tobie mamy, i dostać ich kopię,
- poprawić je i uzupełnić,
- usunąć je albo ograniczyć ich używanie,
- przenieść je do innego dostawcy,
- sprzeciwić się używaniu danych na podstawie naszego uzasadnionego interesu,
- wycofać zgodę w każdej chwili, co nie zmienia oceny tego, co zrobiliśmy wcześniej.

2. Wiele z tego zrobisz sama w Profilu. W pozostałych sprawach napisz na adres ${SUPPORT_EMAIL}. Odpowiemy w ciągu miesiąca.

3. Z newslettera wypiszesz się linkiem na dole każdego maila.

4. Możesz też złożyć skargę do Prezesa Urzędu Ochrony Danych Osobowych, ul. Stanisława Moniuszki 1A, 00-014 Warszawa.

## §7. Usunięcie konta

1. Konto usuniesz w aplikacji: wybierz Profil, potem swoje imię i "Usuń konto". Działa to od razu i nie da się tego cofnąć.

2. Jeżeli nie masz już aplikacji, napisz na adres ${SUPPORT_EMAIL} z adresu e-mail swojego konta. Usuniemy je w ciągu 30 dni.

3. Usuwamy Twoje dane, zdjęcie, postępy, plany, odznaki i nagrody. Zostaje tylko to, co wymienia §5.

4. **Newsletter nie zależy od konta.** Jeżeli nie chcesz go już dostawać, wypisz się linkiem na dole każdego maila.

## §8. Bezpieczeństwo

1. Aplikacja łączy się z serwerami przez szyfrowane połączenia. Nie ma haseł, które ktoś mógłby wykraść: logujesz się jednorazowym kodem.

2. Do danych mają dostęp tylko osoby, które potrzebują ich do pracy. Z raportów o błędach usuwamy kody, klucze i adresy e-mail.

3. Zdjęcie profilowe może otworzyć każdy, kto zna jego pełny adres w internecie. Tego adresu nigdzie nie publikujemy.

4. Jeżeli mimo to dojdzie do naruszenia, które może Ci zaszkodzić, napiszemy do Ciebie i powiemy, co robić.

## §9. Zmiany polityki

1. Gdy zmienimy tę politykę, napiszemy Ci o tym w mailu, zanim nowa wersja zacznie obowiązywać.

2. Ta wersja polityki obowiązuje od 24 listopada 2026 r.
`,
};

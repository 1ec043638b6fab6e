import { OPERATOR_ADDRESS, OPERATOR_NAME, OPERATOR_REGISTRY, SUPPORT_EMAIL } from '@/platform/build';
import type { LegalDocument } from './document';

/** New users accept a health statement that refers to §9, so the section about health must keep that number. */
export const terms: LegalDocument = {
  title: 'Regulamin',
  version: '1.0',
  updatedAt: '2026-11-24',
  content: `# Regulamin Melvora's App

## §1. Kto prowadzi aplikację

1. Aplikację Melvora's App prowadzi **${OPERATOR_NAME}**, ${OPERATOR_ADDRESS}, ${OPERATOR_REGISTRY}.

2. W każdej sprawie napisz do nas na adres ${SUPPORT_EMAIL}. Odpowiadamy po polsku. Pod tym adresem kontaktują się z nami także urzędy, również w sprawie treści z czatu.

3. Regulamin mówi, na jakich zasadach korzystasz z aplikacji. Przeczytasz go przed założeniem konta na ekranie logowania, a później w zakładce Profil, w wierszu "Regulamin i prywatność".

4. To, jakie dane o Tobie zbieramy i jak je chronimy, opisuje **Polityka prywatności**. Znajdziesz ją na tym samym ekranie co Regulamin.

## §2. Słowniczek

1. W Regulaminie te słowa znaczą:
- **aplikacja**: Melvora's App na telefon z systemem Android i w przeglądarce internetowej,
- **konto**: Twoje miejsce w aplikacji, w którym zapisujemy Twoje dane i postępy,
- **plan**: treningi i dni odpoczynku ułożone dzień po dniu,
- **wyzwanie**: plan z datą startu, zwykle z transmisjami na żywo,
- **transmisja**: trening, który trenerka prowadzi na żywo,
- **czat**: rozmowa uczestniczek podczas transmisji,
- **materiały**: filmy, transmisje, muzyka, zdjęcia, teksty i układ planów w aplikacji.

## §3. Czego potrzebujesz

1. Do korzystania z aplikacji potrzebujesz:
- telefonu z systemem Android w wersji podanej w sklepie z aplikacjami albo aktualnej przeglądarki internetowej,
- dostępu do internetu,
- własnego adresu e-mail.

2. **Korzystanie z aplikacji jest bezpłatne.** Treningi i transmisje odtwarzają się z internetu, a za przesłane dane płacisz swojemu operatorowi według jego cennika.

3. Udostępniamy aktualizacje, dzięki którym aplikacja działa poprawnie i bezpiecznie. Instaluj je, bo stara wersja może z czasem przestać działać.

## §4. Kto może korzystać z aplikacji

1. Z aplikacji może korzystać osoba, która **ukończyła 18 lat**.

2. Aplikacja służy do prywatnego użytku. Jeżeli chcesz jej używać w pracy, na przykład na zajęciach, które prowadzisz, najpierw napisz do nas.

## §5. Konto

1. Żeby założyć konto, podajesz adres e-mail, przepisujesz 6-cyfrowy kod, który na niego wysyłamy, podajesz imię i nazwisko, akceptujesz Regulamin i potwierdzasz, że znasz zasady z §9. Wtedy zawieramy umowę o korzystanie z aplikacji, na czas nieokreślony.

2. **W aplikacji nie ma haseł.** Za każdym razem logujesz się nowym kodem z maila. Nie podawaj go nikomu. Nigdy Cię o niego nie zapytamy w rozmowie ani w wiadomości.

3. Konto jest osobiste. Podaj w nim prawdziwe dane i nie udostępniaj go innym.

4. **Na jednym koncie można być zalogowaną na jednym telefonie naraz.** Gdy zalogujesz się na innym telefonie, na poprzednim wylogujemy Cię automatycznie. Przeglądarka liczy się tak jak telefon. Twoje postępy zostają na koncie.

5. Konto usuniesz w każdej chwili w aplikacji: wybierz Profil, potem swoje imię i "Usuń konto".

## §6. Co daje aplikacja

1. W aplikacji możesz:
- wybrać plan i ćwiczyć z filmami dzień po dniu,
- dołączać do wyzwań i transmisji na żywo,
- śledzić swoje postępy, zdobywać odznaki i nagrody,
- korzystać z rabatów partnerów,
- włączyć przypomnienia o treningach i transmisjach.

2. Nagrody i rabaty opisujemy w aplikacji, razem z tym, jak z nich skorzystać. Rabat partnera realizuje partner na swoich zasadach. Nagród i rabatów nie wymieniamy na pieniądze.

3. Dodajemy nowe plany, a niektóre wycofujemy. Plan, który już rozpoczęłaś, możesz dokończyć także po wycofaniu.

4. Aplikacja może mieć krótkie przerwy potrzebne na naprawy i aktualizacje. Staramy się robić je wtedy, gdy ćwiczy najmniej osób.

## §7. Transmisje na żywo

1. Godziny transmisji podajemy według czasu obowiązującego w Polsce.

2. Transmisję możemy przesunąć albo odwołać, na przykład z powodu choroby trenerki lub awarii. Nową godzinę podamy w aplikacji. Po transmisji zwykle udostępniamy jej nagranie.

3. Obraz transmisji odtwarza serwis YouTube. Podczas oglądania obowiązują także zasady tego serwisu.

4. Trenerka nie widzi Cię i nie słyszy podczas transmisji.

## §8. Czat

1. Podczas transmisji możesz pisać na czacie i wysyłać reakcje. Przy wiadomości inne uczestniczki widzą Twoje imię i pierwszą literę nazwiska.

2. Piszemy życzliwie i z szacunkiem. Na czacie nie wolno:
- obrażać, nękać, grozić ani dyskryminować,
- używać wulgaryzmów,
- zamieszczać reklam, linków i danych kontaktowych, swoich lub cudzych,
- podszywać się pod inne osoby,
- zamieszczać treści niezgodnych z prawem ani namawiać do czegoś, co zagraża zdrowiu.

3. **Wiadomości sprawdzają moderatorzy.** Mogą usunąć wiadomość, zamknąć czat albo odebrać możliwość pisania osobie, która łamie zasady. O tym decyduje człowiek. Automatycznie ograniczamy tylko długość wiadomości i to, jak często można je wysyłać.

4. Gdy jakaś wiadomość Ci przeszkadza, przytrzymaj ją. Możesz ją wtedy zgłosić albo ukryć wiadomości tej osoby. Zgłoszenie możesz też wysłać na adres ${SUPPORT_EMAIL}.

5. **Od decyzji moderatora możesz się odwołać.** W ciągu 6 miesięcy napisz na adres ${SUPPORT_EMAIL}. W ciągu 14 dni sprawdzi ją inna osoba i odpowie Ci mailem, z uzasadnieniem. Tak samo możesz się odwołać, gdy nie usunęliśmy wiadomości, którą zgłosiłaś.

## §9. Zdrowie i bezpieczeństwo

1. **Aplikacja nie zastępuje lekarza ani fizjoterapeuty.** Treningi są ogólne i przygotowane dla zdrowych dorosłych osób. Nie znamy Twojego stanu zdrowia, a to, co mówimy i piszemy, nie jest poradą medyczną.

2. **Zanim zaczniesz ćwiczyć, porozmawiaj z lekarzem**, jeżeli:
- jesteś w ciąży albo niedawno urodziłaś,
- chorujesz przewlekle, na przykład na serce, nadciśnienie, cukrzycę, astmę lub osteoporozę,
- masz lub niedawno miałaś uraz albo operację,
- bolą Cię plecy lub stawy albo masz kłopoty z dnem miednicy,
- bierzesz leki, które wpływają na tętno, ciśnienie lub równowagę,
- lekarz kiedykolwiek odradził Ci wysiłek,
- dawno nie ćwiczyłaś albo masz jakiekolwiek wątpliwości.

3. **Przerwij trening od razu**, gdy poczujesz ból w klatce piersiowej, duszność, kołatanie serca, zawroty głowy, drętwienie, nagły ból albo gdy zrobi Ci się słabo. Jeżeli to nie mija lub jest silne, zadzwoń pod numer 112.

4. Przygotuj miejsce do ćwiczeń:
- ćwicz na równym i nieśliskim podłożu, z wolną przestrzenią wokół,
- sprawdź, czy sprzęt jest cały i stabilny,
- zadbaj, żeby dzieci i zwierzęta były w bezpiecznej odległości,
- miej pod ręką wodę.

5. Wybieraj plany na swoim poziomie i ćwicz we własnym tempie. Nie pomijaj rozgrzewki, rób przerwy, kiedy ich potrzebujesz, a ćwiczenie, które sprawia ból, opuść.

6. Ćwiczysz rozważnie i na własną odpowiedzialność. Nie ogranicza to naszej odpowiedzialności tam, gdzie nie pozwala na to prawo, w szczególności za szkodę na zdrowiu, którą wyrządziliśmy z własnej winy.

## §10. Zasady korzystania i prawa do materiałów

1. Materiały w aplikacji chroni prawo autorskie. Należą do nas albo do osób, które pozwoliły nam z nich korzystać.

2. Dopóki masz konto, możesz korzystać z materiałów w aplikacji na własny, prywatny użytek.

3. Nie wolno:
- nagrywać, pobierać, kopiować ani publikować filmów, transmisji i muzyki,
- odtwarzać ich publicznie ani prowadzić na ich podstawie zajęć,
- sprzedawać ani publikować kodów rabatowych,
- omijać zabezpieczeń aplikacji ani zakłócać jej działania.

4. Prawa do tego, co piszesz na czacie, zostają przy Tobie. Pozwalasz nam tylko pokazywać Twoje wiadomości uczestniczkom transmisji.

## §11. Reklamacje

1. Gdy coś w aplikacji nie działa tak, jak powinno, napisz na adres ${SUPPORT_EMAIL}. Podaj adres e-mail swojego konta i opisz, co się stało.

2. **Na reklamację odpowiadamy mailem w ciągu 14 dni.** Jeżeli nie odpowiemy w tym czasie, uznajemy ją za zasadną.

3. Odpowiadamy za to, żeby aplikacja była zgodna z umową. Jeżeli nie jest, masz prawa z ustawy o prawach konsumenta: możesz żądać, żebyśmy to naprawili, a jeżeli tego nie zrobimy, odstąpić od umowy.

4. Jeżeli się nie porozumiemy, bezpłatnie pomoże Ci miejski lub powiatowy rzecznik konsumentów albo Inspekcja Handlowa, która prowadzi mediacje.

## §12. Zakończenie umowy

1. **Możesz zakończyć umowę w każdej chwili, bez podania powodu.** Usuń konto w aplikacji albo napisz do nas. Tak samo możesz odstąpić od umowy w ciągu 14 dni od założenia konta. Nic Cię to nie kosztuje.

2. Razem z kontem znikają Twoje postępy, plany, odznaki i nagrody. Tego nie da się cofnąć.

3. My możemy wypowiedzieć umowę z wyprzedzeniem 30 dni, mailem i z podaniem powodu, gdy:
- przestajemy prowadzić aplikację,
- mimo upomnienia łamiesz Regulamin,
- wymaga tego prawo.

4. Gdy ktoś zagraża innym osobom albo bezpieczeństwu aplikacji, możemy od razu zablokować jego konto. Napiszemy wtedy dlaczego. Od tej decyzji można się odwołać tak jak od decyzji moderatora.

## §13. Zmiany Regulaminu

1. Możemy zmienić Regulamin, gdy:
- zmienia się prawo albo tak zdecydował sąd lub urząd,
- dodajemy, zmieniamy lub wycofujemy funkcje aplikacji,
- wymaga tego bezpieczeństwo,
- zmieniają się nasze dane.

2. **O zmianie napiszemy Ci w mailu co najmniej 14 dni wcześniej.**

3. Jeżeli nie zgadzasz się na zmianę, możesz usunąć konto, zanim zacznie obowiązywać. Zmiana nie odbiera Ci nagród, które już masz.

## §14. Postanowienia końcowe

1. Do umowy stosujemy prawo polskie. Jeżeli mieszkasz w innym kraju Unii Europejskiej, chronią Cię też przepisy tego kraju, których umowa nie może wyłączyć.

2. Spory, których nie uda się rozwiązać inaczej, rozstrzyga sąd właściwy według przepisów.

3. Ta wersja Regulaminu obowiązuje od 24 listopada 2026 r.
`,
};

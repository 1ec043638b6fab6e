import type { Story, StoryModule } from '@melvoras/design/stories/format';
import { longNames } from '@melvoras/design/stories/people';
import { photoUrl } from '@melvoras/design/stories/photos';
import avatar from '@/assets/images/team/melvora-avatar.jpg';
import { TodayScreen } from '../TodayScreen';
import { dashboard, restingDashboard, TODAY_STATES } from './fixtures';

const nothing = () => {};

const storyHandlers = {
  onOpenCard: nothing,
  onCardSecondary: nothing,
  onOpenChallenge: nothing,
  onJoinLive: nothing,
  onOpenWeek: nothing,
  onOpenProgress: nothing,
  onOpenProfile: nothing,
  onOpenPlan: nothing,
  onAllPlans: nothing,
};

const TODAY_STATE_NAMES: Record<keyof typeof TODAY_STATES, string> = {
  training: 'Trening na dziś',
  done: 'Dzień zrobiony',
  rest: 'Odpoczynek',
  comeback: 'Powrót po przerwie',
  noPlan: 'Bez planu: plan na start i dwa inne',
  noPlanProgress: 'Bez planu, po treningach: wiersz Postępy',
  challengeEvening: 'Wyzwanie: transmisja wieczorem',
  challengeLive: 'Wyzwanie: transmisja trwa',
  loading: 'Ładowanie',
  offline: 'Brak internetu',
  dashboard: 'Kilka planów naraz',
  dashboardRest: 'Kilka planów, dwa odpoczynki',
  longName: 'Długie imię',
  dashboardEmptyWeek: 'Pusty tydzień',
};

const storyOf = (state: keyof typeof TODAY_STATES, notes: string): Story => ({
  name: TODAY_STATE_NAMES[state],
  parameters: { notes },
  render: () => <TodayScreen {...storyHandlers} {...TODAY_STATES[state]} />,
});

const streakStory = (days: number, look: string): Story => ({
  name: `Nagłówek, seria ${days}`,
  parameters: {
    notes: `Nagłówek ze zdjęciem i krótkim imieniem; liczba i ogień są tak wysokie jak ikona wykresu obok i nigdy się nie ściskają. ${look}`,
  },
  render: () => (
    <TodayScreen
      {...storyHandlers}
      {...TODAY_STATES.dashboardRest}
      firstName="Anna"
      progressStreak={days}
      dashboard={{ ...restingDashboard, avatarUrl: photoUrl(avatar) }}
    />
  ),
});

export const todayScreenStories: StoryModule = {
  default: {
    title: 'Ekrany/Dziś',
    parameters: {
      layout: 'fullscreen',
      notes:
        'Zdjęcie wchodzi pod pasek stanu i niesie tytuł treningu, a fakty i przycisk stoją tuż pod nim na bieli, żeby nic nie zasłaniało twarzy. Dalej słowa trenerki bez drugiej twarzy, części z minutą startu, plany i na końcu tydzień. Brzoskwiniowy tylko w dniu, który jest zrobiony.',
    },
  },
  Training: storyOf(
    'training',
    'Zdjęcie zajmuje 40% wysokości: powitanie z datą i tytuł treningu. Pod nim dzień planu i fakty. "Rozpocznij trening" mieści się nad paskiem zakładek także na małym telefonie.',
  ),
  Done: storyOf(
    'done',
    'Brzoskwiniowa góra z sercem: "Brawo", zrobiony dzień, zdanie trenerki po treningu, pasek treningów i następny trening. Bez przycisku.',
  ),
  Rest: storyOf(
    'rest',
    'Trenerka na sofie i plakietka odpoczynku. Trening mimo to jest możliwy: przycisk z obrysem, nic niebieskiego.',
  ),
  Comeback: storyOf(
    'comeback',
    'Bez kary: powitanie, jedno zdanie o tym, co stało się z planem, i powrót do dnia 8 jako jedyny niebieski przycisk. Tydzień słowami zamiast pustych dni.',
  ),
  NoPlan: storyOf(
    'noPlan',
    'Zaproszenie trenerki na zdjęciu, przycisk i jej zdanie, potem dwa plany na start i link do wszystkich. Kto jeszcze nie ćwiczył, nie ma wejścia do postępów.',
  ),
  NoPlanProgress: storyOf(
    'noPlanProgress',
    'Wszystkie plany ukończone. Bez planu nie ma nagłówka z tygodniem, więc postępy są lekkim wierszem pod zdjęciem.',
  ),
  ChallengeEvening: storyOf(
    'challengeEvening',
    'Wyzwanie to wiersz pod przyciskiem treningu; cały wiersz je otwiera. Bez drugiego licznika dni.',
  ),
  ChallengeLive: storyOf(
    'challengeLive',
    'W czasie transmisji wyzwanie jest kartą dnia: jego zdjęcie, znak "na żywo" i jedyny niebieski przycisk. Inne plany zostają na miejscu.',
  ),
  Loading: storyOf('loading', 'Zarys zdjęcia z sercem, przycisku i wierszy. Nigdy "wybierz plan".'),
  Offline: storyOf(
    'offline',
    'Pasek "brak internetu" pod zdjęciem. Trening można obejrzeć, ale nie odtworzyć, więc przycisk ma tylko obrys.',
  ),
  Dashboard: storyOf(
    'dashboard',
    'Kilka planów naraz. W nagłówku zdjęcie, data z powitaniem, seria z ogniem i wykres, który prowadzi do postępów. Pod nim tydzień: haczyk, obrys, szare kółko, księżyc. Trening na dziś ma duże zdjęcie, o ile przycisk pod nim zostaje na ekranie; przy brawach i na małym telefonie małe.',
  ),
  DashboardRest: storyOf(
    'dashboardRest',
    'Dni odpoczynku stoją pod treningami: przyciemniona okładka z księżycem, nazwa planu i następny trening. Dotknięcie otwiera plan. Seria 0: szare zero i szary ogień.',
  ),
  LongName: storyOf(
    'longName',
    'Powitanie ma najwyżej dwa wiersze, potem się zmniejsza. Seria i wykres nigdy się nie ściskają. Po środkowym dniu wyzwania zrobiony jest dzień, nie wyzwanie.',
  ),
  DashboardEmptyWeek: storyOf(
    'dashboardEmptyWeek',
    'Pierwszy dzień planu to czwartek: wcześniej puste szare kółka, od dziś niebieskie obrysy, w sobotę księżyc. Bez treningów nie ma serii ani wykresu, powitanie sięga brzegu.',
  ),
  Streak0: streakStory(0, '"Wygaszony": szare zero i szary obrys ognia.'),
  Streak2: streakStory(2, '"Żarzy się" (1-3): pomarańczowy obrys znika ku czubkowi, wypełnienie ledwo na dole.'),
  Streak5: streakStory(5, '"Rozpala się" (4-6): pełny obrys i przejrzyste wypełnienie do dwóch trzecich.'),
  Streak8: streakStory(8, '"Rozpalony" (7-9): pełny bursztyn i mały jasny płomień w środku, bez ruchu.'),
  Streak30: streakStory(30, '"Mocno rozpalony" (10-49): żółty, pomarańczowy i czerwony, duży jasny środek, bez ruchu.'),
  Streak60: streakStory(60, '"Buzuje" (50-99): jak przy 30, ale czubek się kołysze, a środek oddycha i migocze.'),
  Streak150: streakStory(
    150,
    '"Niebieski płomień" (od 100): niebieska liczba i niebieski ogień w ruchu, bez poświaty.',
  ),
  LongName15: {
    name: 'Nagłówek, imię 15 liter',
    parameters: {
      notes:
        'Takie imię nie mieści się między zdjęciem a serią: powitanie schodzi do własnego wiersza i tam się zmniejsza, zamiast łamać słowo. Przy największym tekście data może mieć dwa wiersze.',
    },
    render: () => (
      <TodayScreen
        {...storyHandlers}
        {...TODAY_STATES.dashboard}
        firstName={longNames.oneFirstName}
        progressStreak={12}
        dashboard={{ ...dashboard, avatarUrl: photoUrl(avatar) }}
      />
    ),
  },
};

import { actions, plural } from '@melvoras/design/words';
import type { VideoQuality } from '../usePlayerSettingsStore';
import { formatClock } from './clock';

export const controlLabels = {
  start: actions.startTraining,
  play: 'Odtwórz',
  pause: 'Pauza',
  back15: 'Cofnij o 15 sekund',
  forward15: 'Do przodu o 15 sekund',
  soundOn: 'Dźwięk wł.',
  soundOff: 'Dźwięk wył.',
  captionsOn: 'Napisy wł.',
  captionsOff: 'Napisy wył.',
  parts: 'Części',
  quality: 'Ustawienia',
  close: 'Zamknij',
  scrub: 'Miejsce w części',
};

/** Number of seconds, shown inside the icons of the skip buttons. */
export const SKIP_LABEL = '15';

export const scrubValue = (position: number, duration: number) => `${formatClock(position)} z ${formatClock(duration)}`;

export const scrubTimeLine = (position: number, duration: number) =>
  `${formatClock(position)} / ${formatClock(duration)}`;

export const dayTimeLine = (elapsed: number, total: number) => `${formatClock(elapsed)} / ${formatClock(total)}`;

export const dayBarLabel = (elapsed: number, total: number, partNumber: number, partCount: number) =>
  `Trening ${formatClock(elapsed)} z ${formatClock(total)}, część ${partNumber} z ${partCount}`;

export const partNotice = {
  part: (partNumber: number, partCount: number) => `Część ${partNumber} z ${partCount}`,
  first: 'To pierwsza część',
  last: 'To ostatnia część',
};

export const partsCopy = {
  done: 'Zrobione',
  current: 'Teraz',
  length: (seconds: number) =>
    seconds >= 60 ? `${Math.round(seconds / 60)} min` : `${Math.max(0, Math.round(seconds))} s`,
  rowLabel: (partNumber: number, partName: string, partState: string) =>
    `Część ${partNumber}, ${partName}, ${partState}`,
};

export const volumePercent = (volume: number) => `${Math.round(volume)}%`;

export const settingsCopy = {
  title: 'Ustawienia',
  sound: 'Dźwięk',
  music: 'Muzyka',
  voice: 'Trener',
  /** Shown below the volume sliders if the training has no music, and while the music is loading. */
  musicNote:
    'Filmy mają na razie jeden wspólny dźwięk: głośność zmienia suwak Trener. Osobna muzyka będzie działać, gdy pojawi się w nagraniach.',
};

export const qualityCopy = {
  title: 'Jakość obrazu',
  options: {
    auto: 'Automatyczna',
    '1080p': '1080p',
    '720p': '720p',
    '480p': '480p',
    '360p': '360p',
    '240p': '240p',
  } satisfies Record<VideoQuality, string>,
};

/** The Polish word for "seconds" after the preposition "za" ("in"): "za 1 sekundę", "za 3 sekundy", "za 10 sekund". */
export const secondsAfterZa = (seconds: number) => plural(seconds, 'sekundę', 'sekundy', 'sekund');

export const breakCopy = {
  title: 'Przerwa',
  next: 'Następna część zaraz się zacznie.',
  tip: 'Napij się wody, ustaw matę.',
  hold: 'Zatrzymaj odliczanie',
  resume: 'Wznów odliczanie',
  skip: 'Pomiń przerwę',
  countdownLabel: (seconds: number, isPaused: boolean) =>
    `Następna część za ${seconds} ${secondsAfterZa(seconds)}${isPaused ? ', odliczanie zatrzymane' : ''}`,
};

export const videosFailedCopy = {
  message: 'Nie udało się wczytać filmów. Sprawdź połączenie i spróbuj ponownie.',
  retry: actions.retry,
  close: controlLabels.close,
};

/** Beside the music slider of the player. */
export const musicCopy = {
  note: 'Muzyka gra osobno od głosu trenera. Ustaw suwakami, czego ma być więcej; zapamiętamy to na tym telefonie.',
  silencedNote: 'Gra muzyka z innej aplikacji, więc nasza jest wyciszona. Przesuń suwak Muzyka, żeby ją włączyć.',
};

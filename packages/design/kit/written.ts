import { largeText, longestWordFits, type ScaleRole } from '../tokens';
import { hyphenate, tieShortWords } from '../words';

/** The room beside an icon in a card, on the narrowest phone: for one word, and for words that are held together. */
const NARROWEST = { word: 130, tie: 215 };

type Letters = { fontSize: number; fontScale: number; role: ScaleRole };

/** A text with its line breaks in good places. In large letters a line may be too short for a long word. */
export function written(text: string, letters: Letters): string {
  const tied = tieShortWords(text);
  if (letters.fontScale < largeText.stack) return tied;
  const fits = (part: string, width: number) => longestWordFits({ ...letters, letters: part.length, width });
  const loose = tied.replace(/[^ \n]*\u00a0[^ \n]*/g, (tie) =>
    fits(tie, NARROWEST.tie) ? tie : tie.replaceAll('\u00a0', ' '),
  );
  return hyphenate(loose, (word) => !fits(word, NARROWEST.word));
}

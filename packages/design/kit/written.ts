import { largeText, longestWordFits, type ScaleRole } from '../tokens';
import { hyphenate, tieShortWords } from '../words';

/** The room on the narrowest phone: beside an icon in a card, for one word and for words held together; for a title. */
const NARROWEST = { word: 130, tie: 215, title: 272 };

type Letters = { fontSize: number; fontScale: number; role: ScaleRole };

/** A text with its line breaks in good places. In large letters a line may be too short for a long word. */
export function written(text: string, letters: Letters): string {
  const tied = tieShortWords(text);
  if (letters.fontScale < largeText.stack) return tied;
  const fits = (part: string, width: number) => longestWordFits({ ...letters, letters: part.length, width });
  const isTitle = letters.role === 'title' || letters.role === 'onPhoto';
  const loose = tied.replace(/[^ \n]*\u00a0[^ \n]*/g, (tie) =>
    fits(tie, isTitle ? NARROWEST.title : NARROWEST.tie) ? tie : tie.replaceAll('\u00a0', ' '),
  );
  return hyphenate(loose, (word) => !fits(word, NARROWEST.word));
}

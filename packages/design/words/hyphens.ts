const VOWELS = 'aąeęioóuy';
const CONSONANTS = 'bcćdfghjklłmnńprsśtvwxzźż';

/** Consonants that stand together at the beginning of a syllable, as in "prze", "szcze", "mnie", "cja". */
const ONSET = [
  'szcz',
  's[tpk]?(?:rz|[rlłw])?',
  'ś[cmlnrw]',
  '[bpdtgkfw](?:rz|[rlł])',
  'tw',
  'ch[rlłw]?',
  '[mg]n',
  '[csz]j',
  '[cs]z',
  'd[zźż]',
  'rz',
  `[${CONSONANTS}]`,
].join('|');

const SYLLABLE = new RegExp(`[${VOWELS}][${CONSONANTS}]*?(?=(?:${ONSET})[${VOWELS}])`, 'gi');

/** Whole words. The parts of an address stay as they are, since she may copy it, and so do codes in capitals. */
const WORD = /(?<![\p{L}\p{N}@._/])\p{L}\p{Ll}{4,}(?!\p{L}|[._/]\p{L}|\S*@)/gu;

/** Marks where a word may be parted with a hyphen, in those that are too long for a line. */
export const hyphenate = (text: string, isTooLong: (word: string) => boolean): string =>
  text.replace(WORD, (word) =>
    isTooLong(word)
      ? word
          .replace(SYLLABLE, '$&\u00ad')
          // No line begins or ends with a crumb of a word.
          .replace(/^(..?)\u00ad|\u00ad(?=.$)/g, '$1')
      : word,
  );

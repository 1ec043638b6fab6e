const MARKUP = /<(?:(!--)|([!?]|\/(?![a-z]))|(\/?)(?=[a-z]))/gi;
const COMMENT_REST = /-?>|.*?--!?>/sy;
const OTHER_REST = /[^>]*>/y;
const TAG_NAME = /[^\t\n\f\r />]*/y;
const GAP = /[\t\n\f\r /]*/y;
const ATTRIBUTE_NAME = /[^\t\n\f\r />][^\t\n\f\r />=]*/y;
const EQUALS = /[\t\n\f\r ]*=[\t\n\f\r ]*/y;
const BARE_VALUE = /[^\t\n\f\r >]*/y;
const WORD_END = /[\t\n\f\r >]/;

/** What they hold is text, whatever it looks like. */
const HOLDS_TEXT = /^(script|style|textarea|title|xmp|iframe|noembed|noframes|noscript)$/;
/** A drawing or formula, in which the elements above hold tags like any other. */
const IS_FOREIGN = /^(svg|math)$/;
const ENDS_FOREIGN =
  /^(b|big|blockquote|body|br|center|code|dd|div|dl|dt|em|embed|h[1-6]|head|hr|i|img|li|listing|menu|meta|nobr|ol|p|pre|ruby|s|small|span|strong|strike|sub|sup|table|tt|u|ul|var)$/;

/**
 * Removes every `target` and `formtarget`: a page that opens a new window would pass by the rules for its links.
 * Reads tags as a browser does, in one go, and leaves the rest as written once a tag has no end.
 */
export function withoutLinkTargets(html: string): string {
  const kept: string[] = [];
  let keptTo = 0;
  let at = 0;

  const take = (pattern: RegExp) => {
    pattern.lastIndex = at;
    const found = pattern.exec(html);
    if (found) at = pattern.lastIndex;
    return found;
  };

  const takeValue = () => {
    const quote = html[at];
    if (quote !== '"' && quote !== "'") return take(BARE_VALUE);
    const end = html.indexOf(quote, at + 1);
    at = end === -1 ? html.length : end + 1;
  };

  const takeTag = () => {
    const name = take(TAG_NAME)?.[0].toLowerCase() ?? '';
    const targets: { from: number; to: number }[] = [];
    for (;;) {
      const from = at;
      const gap = take(GAP)?.[0];
      if (at === html.length) return undefined;
      if (html[at] === '>') {
        at++;
        return { name, targets, closesItself: gap?.endsWith('/') };
      }
      const attribute = take(ATTRIBUTE_NAME)?.[0].toLowerCase();
      if (take(EQUALS)) takeValue();
      if (attribute === 'target' || attribute === 'formtarget') targets.push({ from, to: at });
    }
  };

  const remove = ({ from, to }: { from: number; to: number }) => {
    if (from > keptTo) kept.push(html.slice(keptTo, from));
    if (!WORD_END.test(html[to] ?? '') && kept.at(-1) !== ' ') kept.push(' ');
    keptTo = to;
  };

  let foreignDepth = 0;
  for (let markup = take(MARKUP); markup; markup = take(MARKUP)) {
    const [, comment, other, slash] = markup;
    if (comment || other) {
      if (take(comment ? COMMENT_REST : OTHER_REST)) continue;
      break;
    }
    const tag = takeTag();
    if (!tag) break;
    const { name, targets, closesItself } = tag;
    const isForeign = IS_FOREIGN.test(name);
    if (slash) {
      if (isForeign) foreignDepth = Math.max(0, foreignDepth - 1);
      continue;
    }
    targets.forEach(remove);
    if (ENDS_FOREIGN.test(name)) foreignDepth = 0;
    if (isForeign && !closesItself) foreignDepth++;
    if (foreignDepth > 0) continue;
    if (name === 'plaintext') break;
    if (HOLDS_TEXT.test(name) && !take(new RegExp(`.*?(?=</${name}[\\t\\n\\f\\r />])`, 'isy'))) break;
  }
  return kept.join('') + html.slice(keptTo);
}

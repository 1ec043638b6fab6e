import { textScale } from '../tokens';
import { useFontScale } from './device/fontScale';

/** How large a web page inside the application draws its text, in whole percent. */
export const webTextZoomPercent = (fontScale: number): number =>
  Math.round(Math.min(textScale.content, Math.max(1, fontScale)) * 100);

/** What a web view needs so that the text of its page grows with hers; `script` runs before the page loads. */
export const useWebTextZoom = (script?: string) => ({
  textZoom: webTextZoomPercent(useFontScale()),
  injectedJavaScriptBeforeContentLoaded: script,
});

/** The same for a page that is given as text. */
export const useWebTextZoomHtml = () => ({
  textZoom: webTextZoomPercent(useFontScale()),
  wrap: (html: string) => html,
});

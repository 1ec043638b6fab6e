import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { type LayoutChangeEvent, type StyleProp, StyleSheet, Text, type TextProps, type TextStyle } from 'react-native';
import './page';
import { enlarged, useFontScale } from './fontScale';

type Props = TextProps & { minimumFontScale?: number; ref?: Ref<Text> };

/** Text that does in the browser what a phone does by itself: grows with the font scale, shrinks to fit, is cut in its middle. */
export function PlatformText({ style, maxFontSizeMultiplier, ...rest }: Props) {
  const factor = Math.min(useFontScale(), maxFontSizeMultiplier ?? Number.POSITIVE_INFINITY);
  const Form = rest.adjustsFontSizeToFit || rest.ellipsizeMode === 'middle' ? FittedText : Text;
  return <Form {...rest} style={[styles.text, rest.numberOfLines ? tails : null, enlarged(style, factor)]} />;
}

function FittedText({ ref, style, children, adjustsFontSizeToFit, minimumFontScale = 0.5, onLayout, ...rest }: Props) {
  const text = useRef<Text>(null);
  useImperativeHandle(ref, () => text.current as Text, []);

  const fit = () => {
    const element = text.current as unknown as HTMLElement;
    if (typeof children === 'string' && element.firstChild) element.firstChild.nodeValue = children;
    shrink(element, style, adjustsFontSizeToFit ? minimumFontScale : 1);
    if (rest.ellipsizeMode === 'middle' && typeof children === 'string') cutMiddle(element, children);
  };
  useLayoutEffect(fit);
  useEffect(() => {
    window.addEventListener('resize', fit);
    return () => window.removeEventListener('resize', fit);
  });
  // Its own layout tells of a smaller frame, the window of a larger one.
  const layout = (event: LayoutChangeEvent) => {
    fit();
    onLayout?.(event);
  };
  return (
    <Text {...rest} ref={text} style={style} onLayout={layout}>
      {children}
    </Text>
  );
}

/** Letters may reach a little over their line, so only half a line more counts as a further one. */
const fits = (element: HTMLElement) =>
  element.scrollWidth <= element.clientWidth &&
  !isCut(element) &&
  element.scrollHeight <= element.clientHeight + Number.parseFloat(element.style.fontSize) / 2;

/** The sizes above are whole numbers, while a single line is cut for a tenth of a point. */
function isCut(element: HTMLElement): boolean {
  if (getComputedStyle(element).whiteSpace !== 'nowrap') return false;
  const letters = document.createRange();
  letters.selectNodeContents(element);
  return letters.getBoundingClientRect().width > element.getBoundingClientRect().width + 0.01;
}

function shrink(element: HTMLElement, style: StyleProp<TextStyle>, smallest: number) {
  const { fontSize = 14, lineHeight } = StyleSheet.flatten(style) ?? {};
  const set = (scale: number) => {
    element.style.fontSize = `${fontSize * scale}px`;
    if (lineHeight) element.style.lineHeight = `${lineHeight * scale}px`;
  };
  // A word wider than its line shall count as too large, not be broken.
  element.style.overflowWrap = 'normal';
  let scale = 1;
  set(scale);
  while (scale > smallest && !fits(element)) {
    scale = Math.max(smallest, scale - 0.05);
    set(scale);
  }
  element.style.overflowWrap = '';
}

function cutMiddle(element: HTMLElement, whole: string) {
  const node = element.firstChild;
  for (let kept = whole.length - 1; node && kept > 1 && !fits(element); kept--) {
    const tail = Math.floor(kept / 2);
    node.nodeValue = `${whole.slice(0, kept - tail)}…${whole.slice(-tail)}`;
  }
}

/** The lines of a title stand so close that their edge would cut the tails of "g" and "ę". */
const tails: object = { overflow: 'clip', overflowClipMargin: '0.12em' };

const styles = StyleSheet.create({
  // As on a phone, a text in a row only gives way when it is told to.
  text: { flexShrink: 0, minWidth: 0 },
});

import { color, textScale } from '@melvoras/design/tokens';
import { StyleSheet, type TextStyle, View } from 'react-native';
import type { Rect } from '../model/layout';
import { OutlinedText } from './OutlinedText';
import { onVideo } from './onVideo';

export type CaptionStyle = {
  /** Distance between the text and the bottom of the captions area, in points. */
  bottomOffset: number;
  fontSize: number;
  color: string;
  /** Width of the text outline in points. 0 means no outline. */
  outline: number;
  /** Radius of the text shadow in points. 0 means no shadow. */
  shadow: number;
  align: TextStyle['textAlign'];
};

export const CAPTION_STYLE_DEFAULTS: CaptionStyle = {
  bottomOffset: 20,
  fontSize: 20,
  color: color.video.text,
  outline: 0,
  shadow: 4,
  align: 'center',
};

export const CAPTION_MAX_FONT_SCALE = textScale.onPhoto;

type CaptionsProps = { text: string | null; area: Rect; style: CaptionStyle };

/** The current caption, at the bottom of the video. Captions with several lines grow upwards. */
export function Captions({ text, area, style }: CaptionsProps) {
  if (!text) return null;
  const height = Math.max(0, area.y + area.height - style.bottomOffset);
  return (
    <View style={[styles.frame, { left: area.x, width: area.width, height }]}>
      <OutlinedText
        variant="headline"
        scale="onPhoto"
        color={style.color}
        align={style.align}
        outline={style.outline}
        outlineColor={onVideo.textShadow}
        style={[
          { fontSize: style.fontSize, lineHeight: Math.round(style.fontSize * 1.3) },
          // These properties must be in the same object, because react-native-web combines them into one CSS value.
          style.shadow > 0 && {
            textShadowColor: onVideo.textShadow,
            textShadowOffset: { width: 0, height: 1 },
            textShadowRadius: style.shadow,
          },
        ]}
      >
        {text}
      </OutlinedText>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { position: 'absolute', top: 0, justifyContent: 'flex-end', pointerEvents: 'none' },
});

type Curve = { animationTimingFunction?: 'linear' | 'ease-in' | 'ease-out' | 'ease-in-out' };
type Change =
  | { scale: number }
  | { scaleX: number }
  | { scaleY: number }
  | { translateX: number }
  | { translateY: number }
  | { rotate: string };
type Frame = Curve & { opacity?: number; transform?: readonly Change[] };

/** What a view does by itself. Times are milliseconds. */
export type Animation = Curve & {
  animationName: Readonly<Record<string, Frame>>;
  animationDuration: number;
  animationDelay?: number;
  animationIterationCount?: number | 'infinite';
  animationDirection?: 'alternate';
  animationFillMode?: 'backwards';
};

const REACH = 80;

const from = (translateY: number) =>
  ({
    animationName: { from: { opacity: 0, transform: [{ translateY }] } },
    animationDuration: 320,
    animationTimingFunction: 'ease-out',
  }) as const;

const SLIDES = { top: from(-REACH), bottom: from(REACH) };

/** How a control comes in from its edge of the screen. */
export const slideIn = (edge: keyof typeof SLIDES) => SLIDES[edge];

import drawings from './paths.json';

export type IconName = keyof typeof drawings;

type Drawing = { viewBox: string; paths: string[]; isClipped?: boolean; circle?: number[] };

/** The icon as an SVG document; shapes and colour are all that it holds. */
export function iconSvg(name: IconName, width: number, height: number, color: string): string {
  const { viewBox, paths, isClipped, circle }: Drawing = drawings[name];
  const [, , side] = viewBox.split(' ');
  const look = circle ? `stroke="${color}" stroke-width="2.5"` : `fill="${color}"`;
  const shapes = paths.map((path) => `<path d="${path}" ${look}${circle ? ' stroke-linecap="round"' : ''}/>`);
  if (circle) shapes.unshift(`<circle cx="${circle[0]}" cy="${circle[1]}" r="${circle[2]}" ${look}/>`);
  const clip = `clip0_176_${Object.keys(drawings).indexOf(name) + 1}`;
  return [
    `<svg width="${width}" height="${height}" viewBox="${viewBox}" fill="none" xmlns="http://www.w3.org/2000/svg">`,
    ...(isClipped ? [`<g clip-path="url(#${clip})">`, ...shapes, '</g>'] : shapes),
    ...(isClipped
      ? [
          '<defs>',
          `<clipPath id="${clip}">`,
          `<rect width="${side}" height="${side}" fill="white"/>`,
          '</clipPath>',
          '</defs>',
        ]
      : []),
    '</svg>',
  ].join('\n');
}

import { bottle, bottleShadow } from './bottle';
import { Drawing } from './drawing';
import type { BottleKind } from './bottle-shapes';
import type { PictureSpec } from './picture-spec';

export type { PictureKind, PictureSpec } from './picture-spec';

/** Picture of a product as SVG text: 600 by 800, on a transparent ground. */
export function productPicture(spec: PictureSpec): string {
  const drawing = new Drawing(JSON.stringify(spec), 600, 800, spec.seed);
  const content =
    bottleShadow(drawing, spec as PictureSpec & { kind: BottleKind }) +
    bottle(drawing, spec as PictureSpec & { kind: BottleKind });
  return drawing.toSvg(spec.name, `<g transform="translate(300 0)">${content}</g>`);
}

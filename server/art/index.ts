import { bottle } from './bottle';
import { bottleCase, giftBox, giftSet, sixPack } from './boxes';
import { can } from './can';
import { Drawing, hash } from './drawing';
import { glassware } from './glassware';
import type { PictureSpec } from './picture-spec';

export type { PictureKind, PictureSpec } from './picture-spec';

function content(drawing: Drawing, spec: PictureSpec): string {
  switch (spec.kind) {
    case 'beer-can':
      return can(drawing, spec);
    case 'six-pack':
      return sixPack(drawing, spec);
    case 'case':
      return bottleCase(drawing, spec);
    case 'gift-box':
      return giftBox(drawing, spec);
    case 'gift-set':
      return giftSet(drawing, spec);
    case 'glassware':
      return glassware(drawing, spec);
    default:
      return bottle(drawing, { ...spec, kind: spec.kind });
  }
}

/** Picture of a product as SVG text: 600 by 800, on a transparent ground. */
export function productPicture(spec: PictureSpec): string {
  // The back of a product must come out in the colours of its front.
  const seed = spec.seed ?? hash(spec.kind + spec.name + spec.maker);
  const drawing = new Drawing(JSON.stringify(spec), 600, 800, seed);
  return drawing.toSvg(spec.name, `<g transform="translate(300 0)">${content(drawing, spec)}</g>`);
}

/*
 * Draws the packaged products: gift box, gift set, six-pack and wooden case. Each function returns
 * SVG text whose order is the depth of the picture, so what stands behind has to come first and
 * the front panel hides the feet of bottles and glasses. Repeated contents are defined once on the
 * drawing and placed with use elements. The seed decides between variants, and print() sets the
 * name and maker on the front.
 */
import { plainBottle } from './bottle';
import { GROUND } from './bottle-shapes';
import { colourOr, darker, lighter, n, type Drawing } from './drawing';
import { drinkingGlass, GLASSES } from './glassware';
import { FACES, setText, type Typeface } from './lettering';
import { MOTIFS } from './motifs';
import { labelColours } from './palettes';
import type { PictureSpec } from './picture-spec';

/**
 * A rounding of 0 leaves the rx attribute out altogether.
 */
const rect = (x: number, y: number, width: number, height: number, fill: string, rounding = 0): string =>
  `<rect x="${n(x)}" y="${n(y)}" width="${n(width)}" height="${n(height)}"${rounding ? ` rx="${rounding}"` : ''} fill="${fill}"/>`;

/** Flat faces are lit from the upper left. */
const faceLight = (drawing: Drawing): string =>
  drawing.gradient([
    [0, '#ffffff', 0.2],
    [0.5, '#ffffff', 0],
    [1, '#000000', 0.24],
  ]);

/** Name and maker on the front of a box, between two heights. */
function print(spec: PictureSpec, ink: string, width: number, top: number, bottom: number, face: Typeface): string {
  const maker = spec.maker
    ? setText(spec.maker.toUpperCase(), { width, sizes: [15, 9], lines: 1, face: FACES.sans, fill: ink, spacing: 0.16 })
    : undefined;
  // The maker's line and a gap of 10 are taken off first, so the name is fitted only into what
  // remains.
  const height = bottom - top - (maker ? maker.height + 10 : 0);
  const name = setText(spec.name, { width, height, sizes: [46, 15], lines: 3, face, fill: ink });
  // Centres name and maker as one block. Between 490 and 628, a maker 15 high leaves 113; a name
  // 46 high then starts at 523.5 and the maker at 579.5, with 33.5 free above and below.
  const start = top + (height - name.height) / 2;
  return name.at(0, start) + (maker?.at(0, start + name.height + 10) ?? '');
}

/**
 * The knot is the origin and y places it. Tails come first, then the loops, their darker insides
 * and the knot that covers the joins.
 */
const bow = (colour: string, y: number): string =>
  `<g transform="translate(0 ${y})" fill="${colour}"><path d="M0 0L-46 74L-22 66L-12 84L6 4L24 82L34 64L56 70Z" fill="${darker(colour, 0.2)}"/>` +
  `<path d="M0 0C-30-64-104-62-104-18C-104 26-36 24 0 0C36 24 104 26 104-18C104-62 30-64 0 0"/>` +
  `<path d="M-12-2C-40-34-78-36-78-16C-78 2-40 8-12-2M12-2C40-34 78-36 78-16C78 2 40 8 12-2" fill="${darker(colour, 0.32)}"/>` +
  `<rect x="-17" y="-18" width="34" height="34" rx="9" fill="${lighter(colour, 0.14)}"/></g>`;

export function giftBox(drawing: Drawing, spec: PictureSpec): string {
  const colours = labelColours(drawing, spec);
  const paper = colours.paper;
  const ribbon = colours.accent;
  const light = faceLight(drawing);
  // Body and lid each get their own light after the ribbon, so the ribbon is shaded with the
  // paper. The name card follows the light and stays evenly bright; it is mixed 90 percent towards
  // white, which lets the ink be a fixed dark colour.
  return (
    drawing.groundShadow(0, GROUND - 1, 176) +
    rect(-164, 330, 328, GROUND - 330, paper) +
    rect(-22, 330, 44, GROUND - 330, ribbon) +
    rect(-164, 330, 328, GROUND - 330, light) +
    rect(-164, 372, 328, 12, '#00000022') +
    rect(-176, 292, 352, 82, lighter(paper, 0.08), 3) +
    rect(-22, 292, 44, 82, ribbon) +
    rect(-176, 292, 352, 82, light, 3) +
    bow(ribbon, 290) +
    rect(-124, 470, 248, 178, lighter(paper, 0.9), 4) +
    `<rect x="-116" y="478" width="232" height="162" fill="none" stroke="${ribbon}" stroke-width="1.5"/>` +
    print(spec, '#2b2320', 206, 490, 628, FACES.serif)
  );
}

export function giftSet(drawing: Drawing, spec: PictureSpec): string {
  const colours = labelColours(drawing, spec);
  // An odd seed makes a whiskey set, an even one a wine set; glass, device and bottle all follow
  // this one choice.
  const isSpirit = drawing.seed % 2 === 1;
  // define() calls this function twice, first with an empty id to get the key. The gradients
  // inside are registered on the first call and found again on the second, so the function must
  // give the same markup both times or ids would collide.
  const glass = drawing.define(
    (id) => `<g id="${id}">${drinkingGlass(drawing, isSpirit ? GLASSES.tumbler : GLASSES.wine)}</g>`,
  );
  const device = drawing.choose('motif', MOTIFS[isSpirit ? 'whiskey' : 'wine']!);
  // The feet must end up behind the front panel, which starts at 576. A tumbler's ground line
  // lands at 756 * 0.9 - 84 = 596.4, a wine glass's at 620.4.
  const lift = isSpirit ? -84 : -60;
  return (
    drawing.groundShadow(0, GROUND - 1, 226) +
    rect(-214, 540, 428, 80, darker(colours.paper, 0.5)) +
    `<g transform="translate(-104 ${isSpirit ? -30 : -26}) scale(.86 ${isSpirit ? 0.86 : 0.93})">${plainBottle(drawing, isSpirit ? 'whiskey' : 'wine', spec)}` +
    `<g transform="translate(0 500) scale(1.3)">${device(colours.accent)}</g></g>` +
    `<g transform="translate(122 ${lift}) scale(.9)"><use href="#${glass}"/></g>` +
    `<g transform="translate(44 ${lift + 16}) scale(.9)"><use href="#${glass}"/></g>` +
    rect(-222, 576, 444, GROUND - 576, colours.paper, 3) +
    rect(-222, 576, 444, 12, colours.accent) +
    print(spec, colours.ink, 390, 596, 746, FACES.serif) +
    rect(-222, 576, 444, GROUND - 576, faceLight(drawing), 3)
  );
}

export function sixPack(drawing: Drawing, spec: PictureSpec): string {
  const colours = labelColours(drawing, spec);
  const bottle = drawing.define((id) => `<g id="${id}">${plainBottle(drawing, 'beer-bottle', spec)}</g>`);
  const motif = drawing.choose('motif', MOTIFS['six-pack']!);
  const row = (y: number, scale: number): string =>
    [-136, 0, 136].map((x) => `<use href="#${bottle}" transform="translate(${x} ${y}) scale(${scale})"/>`).join('');
  // The handle stands between the two rows of bottles, and the front panel covers their feet. The
  // print is moved 44 to the right to leave room for the motif on the left.
  return (
    drawing.groundShadow(0, GROUND - 1, 222) +
    row(140, 0.74) +
    `<path d="M-212 560L-120 330Q-110 300-84 300H84Q110 300 120 330L212 560ZM-62 326a15 15 0 0 0 0 30H62a15 15 0 0 0 0-30Z" fill="${darker(colours.paper, 0.16)}"/>` +
    row(186, 0.74) +
    `<path d="M-218 ${GROUND}V520Q-109 548 0 520Q109 548 218 520V${GROUND}Z" fill="${colours.paper}"/>` +
    `<path d="M-218 716H218V728H-218Z" fill="${colours.accent}"/>` +
    `<g transform="translate(-158 634) scale(1.25)">${motif(colours.accent)}</g>` +
    `<g transform="translate(44 0)">${print(spec, colours.ink, 300, 556, 706, FACES.sansBold)}</g>` +
    `<path d="M-218 ${GROUND}V520Q-109 548 0 520Q109 548 218 520V${GROUND}Z" fill="${faceLight(drawing)}"/>`
  );
}

/** A wooden case with the necks of its bottles showing. */
export function bottleCase(drawing: Drawing, spec: PictureSpec): string {
  // A label colour that is not a # with six hex digits gives way to the plain wood tone.
  const wood = colourOr(spec.label, '#d3ab74');
  const burnt = darker(wood, 0.68);
  const bottle = drawing.define(
    (id) => `<g id="${id}">${plainBottle(drawing, drawing.seed % 2 ? 'beer-bottle' : 'wine', spec)}</g>`,
  );
  // Pairs of top and height. The planks end at 528, 697 and 756, which leaves gaps of 3 where the
  // dark board behind them shows through.
  const planks = [
    [472, 56],
    [531, 166],
    [700, 56],
  ].map(([y, height], row) => {
    const grain = `M-226 ${y! + height! * 0.25}q120 12 226 0t226 6M-226 ${y! + height! * 0.72}q150-14 250 2t202-6`;
    return (
      rect(-226, y!, 452, height!, row % 2 ? lighter(wood, 0.08) : wood, 2) +
      `<path d="${grain}" fill="none" stroke="${darker(wood, 0.13)}" stroke-width="1.5"/>`
    );
  });
  // Each nail is a stroke only 0.1 long; the round caps at width 6 turn it into a dot. Every plank
  // gets two heights on both sides.
  const nails = [-214, 214].flatMap((x) => [486, 514, 550, 680, 714, 742].map((y) => `M${x} ${y}h.1`)).join('');
  // With a scale of 0.68 the bottles' ground lines fall at 642 and 682, well behind the planks.
  return (
    drawing.groundShadow(0, GROUND - 1, 232) +
    rect(-216, 440, 432, 60, darker(wood, 0.6)) +
    [-108, 36, 180].map((x) => `<use href="#${bottle}" transform="translate(${x - 36} 128) scale(.68)"/>`).join('') +
    [-146, 0, 146].map((x) => `<use href="#${bottle}" transform="translate(${x} 168) scale(.68)"/>`).join('') +
    rect(-222, 476, 444, GROUND - 480, darker(wood, 0.55)) +
    planks.join('') +
    `<path d="${nails}" stroke="${burnt}" stroke-width="6" stroke-linecap="round"/>` +
    print(spec, burnt, 380, 542, 686, FACES.serifBold) +
    rect(-226, 472, 452, GROUND - 472, faceLight(drawing))
  );
}

/*
 * Draws the front or back label of a bottle or can as SVG markup. printLabel gathers all that a
 * design needs into one Layout and passes it to a single design function: a fixed one for backs, a
 * chosen one for fronts. All designs count x from the middle of the label and y downwards from
 * area.top to area.bottom. Texts are measured when they are set and get their place only later
 * through `at`, so stack can share out the height before any markup is written.
 */
import { lighter, mix, n, type Drawing } from './drawing';
import { FACES, setText, type SetText, type Typeface } from './lettering';
import { MOTIFS, type Motif } from './motifs';
import type { LabelColours } from './palettes';
import type { PictureSpec } from './picture-spec';

/**
 * The label in the drawing's units, reaching from -half to half across. The markup refers to
 * `clip` as url(#id), so the same SVG must define an element with that id.
 */
export interface LabelArea {
  top: number;
  bottom: number;
  /** Half the width that printing may use. */
  half: number;
  /** Id of the label's outline, for art that runs to its edges. */
  clip: string;
}

interface Layout {
  drawing: Drawing;
  spec: PictureSpec;
  colours: LabelColours;
  area: LabelArea;
  motif: Motif;
  face: Typeface;
  promise: string;
}

/** The line of small print that every label carries. */
const PROMISE: Partial<Record<PictureSpec['kind'], string>> = {
  wine: 'Estate bottled',
  champagne: 'Méthode traditionnelle',
  whiskey: 'Aged in oak',
  vodka: 'Distilled from grain',
  gin: 'Distilled with botanicals',
  tequila: '100% agave',
  rum: 'From sugar cane',
  liqueur: 'Fine liqueur',
  soda: 'Serve cold',
};

export function printLabel(
  drawing: Drawing,
  spec: PictureSpec,
  colours: LabelColours,
  area: LabelArea,
  face?: Typeface,
): string {
  // A face given by the caller wins, and then none is chosen. A kind without motifs of its own
  // borrows those of wine, and one without a line in PROMISE, such as beer-can, gets 'Brewed
  // slowly'.
  const layout: Layout = {
    drawing,
    spec,
    colours,
    area,
    motif: drawing.choose('motif', MOTIFS[spec.kind] ?? MOTIFS.wine),
    face: face ?? drawing.choose('face', [FACES.serif, FACES.serifBold, FACES.italic]),
    promise: PROMISE[spec.kind] ?? 'Brewed slowly',
  };
  if (spec.angle === 'back') return backLabel(layout);
  // A straight frame would look flat on a can, whose print runs around it.
  return drawing.choose(
    'layout',
    spec.kind === 'beer-can' ? [horizon, banner] : [estate, horizon, banner, initial],
  )(layout);
}

/**
 * Motifs are drawn around 0, 0, so scaling keeps their middle at x, y. The scale passes through n
 * a hundredfold and e-2 undoes that: 0.84 is written as 84e-2.
 */
const placed = (motif: string, x: number, y: number, size: number): string =>
  `<g transform="translate(${n(x)} ${n(y)}) scale(${n(size * 100)}e-2)">${motif}</g>`;

/** A part of a stack; a function is given the height that the other parts leave over. */
type StackPart = SetText | ((height: number) => SetText) | undefined;

const heightOf = (parts: SetText[]): number => parts.reduce((sum, part) => sum + part.height, 0);

/** Sets the parts one under the other, in the middle of the height between `top` and `bottom`. */
function stack(parts: StackPart[], top: number, bottom: number): string {
  // Missing parts drop out before anything is counted, so they take up neither height nor a gap.
  const given = parts.filter((part) => part !== undefined);
  const fixed = heightOf(given.filter((part) => typeof part !== 'function'));
  // Five units a part are kept back for gaps. With 200 units in all and three parts, of which the
  // fixed ones take 40, the function gets 200 - 40 - 15 = 145. Each function would get the whole
  // rest, so a stack should hold at most one.
  const rest = bottom - top - fixed - given.length * 5;
  const shown = given.map((part) => (typeof part === 'function' ? part(rest) : part));
  const free = bottom - top - heightOf(shown);
  // With 60 units free and three parts, 60 / 4 = 15 is held to 13, and the first part starts (60 -
  // 26) / 2 = 17 below `top`. If the parts are too tall together, the gap turns negative and they
  // move into each other, still centred.
  const gap = Math.min(13, free / (shown.length + 1));
  let y = top + (free - gap * (shown.length - 1)) / 2;
  return shown
    .map((part) => {
      // The parts must be placed in order, because each one starts at the running y that the part
      // before it has moved on.
      const markup = part.at(0, y);
      y += part.height + gap;
      return markup;
    })
    .join('');
}

/**
 * Without a text the result is undefined, which stack leaves out. Otherwise it is one line of
 * spaced capitals that shrinks to size 8 at the least and is then cut.
 */
const small = (text: string | undefined, width: number, fill: string, size = 13): SetText | undefined =>
  text
    ? setText(text.toUpperCase(), { width, sizes: [size, 8], lines: 1, face: FACES.sans, fill, spacing: 0.14 })
    : undefined;

/**
 * Has the shape of a SetText so that stack can space it like a line of print. The line stops 7
 * units from the middle on both sides to make room for a diamond 6 units wide, so `half` must be
 * more than 7.
 */
const rule = (half: number, colour: string): SetText => ({
  width: half * 2,
  height: 6,
  at: (x, y) =>
    `<path d="M${n(x - half)} ${n(y + 3)}H${n(x - 7)}M${n(x + 7)} ${n(y + 3)}H${n(x + half)}M${n(x - 3)} ${n(y + 3)}l3-3 3 3-3 3z" stroke="${colour}" fill="${colour}"/>`,
});

/** Classic: a fine frame, a device on top, everything centred. */
function estate({ spec, colours, area, motif, face, promise }: Layout): string {
  const { top, bottom, half } = area;
  const height = bottom - top;
  // Leaves 13 units free on each side, which keeps the print 5 units inside the inner frame at
  // inset 8.
  const width = half * 2 - 26;
  // Labels at least 250 high carry the device at full size. At 125 it is halved, and the stack
  // below moves up with it, from top + 86 to top + 53.
  const device = Math.min(1, height / 250);
  const frame = (inset: number, weight: number): string =>
    `<rect x="${n(inset - half)}" y="${n(top + inset + 5)}" width="${n((half - inset) * 2)}" height="${n(height - inset * 2)}" fill="none" stroke="${colours.accent}" stroke-width="${weight}"/>`;
  // The `!` on the last line holds because printLabel always fills in a promise that is not empty;
  // an empty entry in PROMISE would break it.
  return (
    frame(3, 2) +
    frame(8, 0.8) +
    placed(motif(colours.accent), 0, top + 20 + 34 * device, device) +
    stack(
      [
        small(spec.maker, width, colours.ink),
        (rest) => setText(spec.name, { width, height: rest, sizes: [38, 13], lines: 4, face, fill: colours.ink }),
        rule(width * 0.36, colours.accent),
        spec.year
          ? setText(spec.year, { width, sizes: [22, 22], lines: 1, face, fill: colours.accent, spacing: 0.08 })
          : undefined,
      ],
      top + 20 + 66 * device,
      bottom - 24,
    ) +
    small(promise, width, colours.ink, 9)!.at(0, bottom - 19)
  );
}

/** Modern: layered hills under a large sun, the name above them. */
function horizon({ drawing, spec, colours, area, face, promise }: Layout): string {
  const { top, bottom, half } = area;
  const art = bottom - (bottom - top) * 0.36;
  const width = half * 2 - 16;
  const edge = half + 20;
  // Each hill is filled down past the bottom edge, so the hills have to be drawn from the highest
  // to the lowest for those behind to stay in view. They also run 20 units past both sides, and
  // the clip path trims them to the label.
  const hill = (y: number, swing: number, share: number): string =>
    `<path d="M${n(-edge)} ${n(y)}C${n(-half * 0.4)} ${n(y - swing)} ${n(half * 0.2)} ${n(y + swing)} ${n(edge)} ${n(y - swing * 0.4)}V${n(bottom + 12)}H${n(-edge)}Z" fill="${mix(colours.accent, colours.ink, share)}"/>`;
  const sun = drawing.choose('sun', [-0.4, 0, 0.42]) * half;
  // The name's stack ends near the upper edge of the sun, which lies at art + 6 - half * 0.3.
  // Without a year, the last line is the promise alone, with no dot before it.
  return (
    `<g clip-path="url(#${area.clip})">` +
    `<circle cx="${n(sun)}" cy="${n(art + 6)}" r="${n(half * 0.3)}" fill="${mix(colours.accent, colours.paper, 0.45)}"/>` +
    hill(art + 14, 30, 0) +
    hill(art + 40, -26, 0.3) +
    hill(art + 66, 20, 0.6) +
    '</g>' +
    stack(
      [
        small(spec.maker, width, colours.accent),
        (rest) => setText(spec.name, { width, height: rest, sizes: [40, 13], lines: 4, face, fill: colours.ink }),
        small([spec.year, promise].filter(Boolean).join('  ·  '), width, colours.ink, 11),
      ],
      top + 12,
      art - half * 0.3 + 8,
    )
  );
}

/** Bold: the name in a coloured band, the device above it, the small print below. */
function banner({ spec, colours, area, motif, face, promise }: Layout): string {
  const { top, bottom, half } = area;
  const height = bottom - top;
  const onAccent = lighter(colours.accent, 0.9);
  // Set before the band is measured, because the band's height follows from the height of the
  // name.
  const name = setText(spec.name, {
    width: half * 2 - 6,
    height: height * 0.4,
    sizes: [40, 13],
    lines: 3,
    face,
    fill: onAccent,
  });
  // On a label from 0 to 200 with a name 50 high, the band is max(72, 64) = 72 high. Centred at
  // 120 it would start at 84, but the second limit of 200 - 72 - 48 = 80 wins, which keeps 48
  // units below it for the small print.
  const bandHeight = Math.max(name.height + 22, height * 0.32);
  const bandTop = Math.min(top + height * 0.6 - bandHeight / 2, bottom - bandHeight - 48);
  const edge = half + 20;
  const device = Math.min(1.15, (bandTop - top - 16) / 74);
  // The control points of the band's edges lie 10 units lower than their ends, so the curves sink
  // by 5 in the middle. The name is moved down by the same 5 to stay centred in the band.
  return (
    `<g clip-path="url(#${area.clip})"><path d="M${n(-edge)} ${n(bandTop)}Q0 ${n(bandTop + 10)} ${n(edge)} ${n(bandTop)}V${n(bandTop + bandHeight)}Q0 ${n(bandTop + bandHeight + 10)} ${n(-edge)} ${n(bandTop + bandHeight)}Z" fill="${colours.accent}"/></g>` +
    placed(motif(colours.accent), 0, (top + bandTop) / 2 + 6, device) +
    name.at(0, bandTop + 5 + (bandHeight - name.height) / 2) +
    stack(
      [
        small(spec.maker, half * 2 - 10, colours.ink, 12),
        small([spec.year, promise].filter(Boolean).join('  ·  '), half * 2, colours.ink, 10),
      ],
      bandTop + bandHeight + 10,
      bottom - 2,
    )
  );
}

/** Plain: a large initial and much paper. */
function initial({ spec, colours, area, face, promise }: Layout): string {
  const { top, bottom, half } = area;
  const width = half * 2 - 8;
  const size = Math.min(96, (bottom - top) * 0.38);
  // Spreading the name takes a whole character even where it fills two UTF-16 units. An empty name
  // gives a text without lines. Both sizes are the same, so the letter never shrinks.
  const letter = setText([...spec.name][0] ?? '', {
    width,
    sizes: [size, size],
    lines: 1,
    face: FACES.serif,
    fill: colours.accent,
  });
  // For a size of 76 the letter's baseline is at top + 14 + 0.84 * 76, about top + 78, and the
  // stack starts just below it at top + 84.
  return (
    letter.at(0, top + 14) +
    stack(
      [
        (rest) => setText(spec.name, { width, height: rest, sizes: [30, 13], lines: 3, face, fill: colours.ink }),
        rule(width * 0.3, colours.accent),
        small(spec.maker, width, colours.ink, 11),
        small([spec.year, promise].filter(Boolean).join('  ·  '), width, colours.ink, 9),
      ],
      top + 8 + size,
      bottom - 6,
    )
  );
}

/** The name, a few lines of small print and a barcode. */
function backLabel({ drawing, spec, colours, area, face, promise }: Layout): string {
  const { top, bottom, half } = area;
  const width = half * 2 - 20;
  const name = setText(spec.name, { width, sizes: [22, 12], lines: 2, face, fill: colours.ink });
  const printTop = top + 26 + name.height;
  const codeTop = bottom - 62;
  const lines: string[] = [];
  // Strokes 10 units apart stand for lines of print, and the last is half as wide, like the end of
  // a paragraph. From 50 with codeTop at 138 they run to y = 120. If the name leaves no room, none
  // are drawn.
  for (let y = printTop; y < codeTop - 16; y += 10) {
    const isLast = y + 10 >= codeTop - 16;
    lines.push(
      `M${n(-width / 2)} ${n(y)}h${n(width * (isLast ? 0.5 : 0.9 + drawing.choose(`line ${y}`, [0, 0.04, 0.08])))}`,
    );
  }
  const bars = Array.from({ length: 26 }, (_, index) => `M${index * 3 + 4} 4v36`);
  // Asked twice for each bar, once for each path below. It has to answer the same for the same
  // index, or a bar would appear in both paths or in neither.
  const isWide = (index: number): boolean => drawing.choose(`bar ${index}`, [true, false, false]);
  return (
    name.at(0, top + 16) +
    `<path d="${lines.join('')}" stroke="${colours.ink}" stroke-width="2.4" opacity=".45"/>` +
    `<g transform="translate(-42 ${n(codeTop)})"><rect width="84" height="44" rx="2" fill="#fff"/>` +
    `<path d="${bars.filter((_, index) => !isWide(index)).join('')}" stroke="#111" stroke-width="1.2"/>` +
    `<path d="${bars.filter((_, index) => isWide(index)).join('')}" stroke="#111" stroke-width="2.4"/></g>` +
    small(promise, width, colours.ink, 9)!.at(0, bottom - 14)
  );
}

import { escapeText, n } from './drawing';

export interface Typeface {
  family: string;
  /** Width of letters against the plain serif face. */
  width: number;
  attributes?: string;
}

// Faces whose widths are the same on every system, so that lines break and fit everywhere as they do here.
const SERIF = "'Times New Roman',Tinos,serif";
const SANS = 'Arial,Arimo,sans-serif';

export const FACES = {
  serif: { family: SERIF, width: 1 },
  serifBold: { family: SERIF, width: 1.07, attributes: 'font-weight="700"' },
  italic: { family: SERIF, width: 1, attributes: 'font-style="italic"' },
  sans: { family: SANS, width: 1.1 },
  sansBold: { family: SANS, width: 1.18, attributes: 'font-weight="700"' },
} satisfies Record<string, Typeface>;

/** From line to line, in units of the font size. */
const LEADING = 1.08;

const NARROW = /[iljtfrI.,:;'’!|()[\]\- ]/;
const WIDE = /[mwMWQOGDCNHUAVKXYR&%@—]/;

/** Width of a text in units of its font size. */
function textWidth(text: string, face: Typeface, spacing: number): number {
  let width = 0;
  for (const character of text) {
    if (NARROW.test(character)) width += 0.31;
    else if (WIDE.test(character)) width += 0.76;
    else width += /[A-Z]/.test(character) ? 0.63 : 0.49;
    width += spacing;
  }
  return width * face.width;
}

function breakLines(text: string, maximum: number, face: Typeface, spacing: number): string[] {
  const lines: string[] = [];
  for (const word of text.split(/\s+/).filter(Boolean)) {
    const last = lines.at(-1);
    if (last !== undefined && textWidth(`${last} ${word}`, face, spacing) <= maximum) {
      lines[lines.length - 1] = `${last} ${word}`;
    } else lines.push(word);
  }
  return lines;
}

export interface TextBox {
  width: number;
  height?: number;
  /** Greatest and smallest font size. */
  sizes: [number, number];
  lines: number;
  face: Typeface;
  fill: string;
  /** Added between letters, in units of the font size. */
  spacing?: number;
  anchor?: 'start' | 'middle';
}

export interface SetText {
  width: number;
  height: number;
  /** Markup with the top of the first line at `y`. */
  at(x: number, y: number): string;
}

/** Sets a text as large as its box allows; what does not fit at the smallest size is cut with an ellipsis. */
export function setText(text: string, box: TextBox): SetText {
  const { face, spacing = 0, anchor = 'middle', height = Infinity } = box;
  let [size] = box.sizes;
  const fits = (lines: string[]): boolean =>
    lines.length <= box.lines &&
    lines.length * size * LEADING <= height &&
    lines.every((line) => textWidth(line, face, spacing) * size <= box.width);
  let lines = breakLines(text, box.width / size, face, spacing);
  while (!fits(lines) && size > box.sizes[1]) {
    size = Math.max(box.sizes[1], size - 1);
    lines = breakLines(text, box.width / size, face, spacing);
  }
  if (!fits(lines)) lines = shorten(lines, box, size);
  const leading = size * LEADING;
  const attributes = [
    `font-family="${face.family}" font-size="${n(size)}" fill="${box.fill}"`,
    face.attributes,
    anchor === 'middle' && 'text-anchor="middle"',
    spacing && `letter-spacing="${n(spacing * size)}"`,
  ];
  return {
    width: Math.max(0, ...lines.map((line) => textWidth(line, face, spacing) * size)),
    height: lines.length * leading,
    at: (x, y) => {
      const rows = lines.map((line, index) =>
        index
          ? `<tspan x="${n(x)}" dy="${n(leading)}">${escapeText(line)}</tspan>`
          : lines.length > 1
            ? `<tspan>${escapeText(line)}</tspan>`
            : escapeText(line),
      );
      return `<text x="${n(x)}" y="${n(y + size * 0.84)}" ${attributes.filter(Boolean).join(' ')}>${rows.join('')}</text>`;
    },
  };
}

function shorten(lines: string[], box: TextBox, size: number): string[] {
  const isCut = lines.length > box.lines;
  return lines.slice(0, box.lines).map((line, index, kept) => {
    let shown = line;
    const mark = (): string => (shown !== line || (isCut && index === kept.length - 1) ? '…' : '');
    while (shown && textWidth(shown + mark(), box.face, box.spacing ?? 0) * size > box.width) {
      shown = [...shown].slice(0, -1).join('').trimEnd();
    }
    return shown + mark();
  });
}

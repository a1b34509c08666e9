/** Position along a gradient (0 to 1), colour, and opacity when not full. */
export type Stop = [offset: number, colour: string, opacity?: number];

export const n = (value: number): string => String(Math.round(value * 10) / 10);

export const escapeText = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => `&#${character.charCodeAt(0)};`);

export function hash(text: string): number {
  let value = 0x811c9dc5;
  for (const character of text) value = Math.imul(value ^ character.codePointAt(0)!, 0x01000193);
  value ^= value >>> 15;
  return Math.imul(value, 0x2c1b3c6d) >>> 0;
}

export const colourOr = (colour: string | undefined, fallback: string): string =>
  colour && /^#[0-9a-f]{6}$/i.test(colour) ? colour : fallback;

const channels = (colour: string): number[] => [1, 3, 5].map((at) => parseInt(colour.slice(at, at + 2), 16));

const toColour = (values: number[]): string =>
  `#${values.map((value) => Math.round(value).toString(16).padStart(2, '0')).join('')}`;

/** `share` of the second colour in the first. */
export function mix(first: string, second: string, share: number): string {
  const target = channels(second);
  return toColour(channels(first).map((value, index) => value + (target[index]! - value) * share));
}

export const darker = (colour: string, share: number): string => mix(colour, '#000000', share);
export const lighter = (colour: string, share: number): string => mix(colour, '#ffffff', share);

/** The colour in a thicker layer: darker but fuller, and pale colours stay pale. */
export const deeper = (colour: string): string => toColour(channels(colour).map((value) => (value * value) / 255));

export function isDark(colour: string): boolean {
  const [red, green, blue] = channels(colour) as [number, number, number];
  return red * 0.3 + green * 0.59 + blue * 0.11 < 140;
}

/**
 * One picture in the making. Its ids are derived from what it shows, so that several pictures can stand in one page
 * and the same picture always comes out as the same text.
 */
export class Drawing {
  private readonly prefix: string;
  private readonly definitions = new Map<string, { id: string; markup: string }>();

  constructor(
    identity: string,
    private readonly width: number,
    private readonly height: number,
    readonly seed = hash(identity),
  ) {
    this.prefix = `a${hash(identity).toString(36)}`;
  }

  /** One of `options`, always the same for this picture and `purpose`. */
  choose<Option>(purpose: string, options: readonly Option[]): Option {
    return options[hash(`${purpose}${this.seed}`) % options.length]!;
  }

  /** Keeps a definition once and returns its id. */
  define(markup: (id: string) => string): string {
    const key = markup('');
    const known = this.definitions.get(key);
    if (known) return known.id;
    const id = this.prefix + this.definitions.size;
    this.definitions.set(key, { id, markup: markup(id) });
    return id;
  }

  /** Paint that runs from left to right, or from top to bottom. */
  gradient(stops: Stop[], direction: 'across' | 'down' = 'across'): string {
    const end = direction === 'down' ? ' x2="0" y2="1"' : '';
    return `url(#${this.define((id) => `<linearGradient id="${id}"${end}>${stopMarkup(stops)}</linearGradient>`)})`;
  }

  glow(stops: Stop[]): string {
    return `url(#${this.define((id) => `<radialGradient id="${id}">${stopMarkup(stops)}</radialGradient>`)})`;
  }

  /** Soft shadow of something that stands on the ground line `y`. */
  groundShadow(centre: number, y: number, halfWidth: number): string {
    const soft = this.glow([
      [0, '#1a1410', 0.5],
      [0.6, '#1a1410', 0.22],
      [1, '#1a1410', 0],
    ]);
    return (
      `<ellipse cx="${n(centre + 8)}" cy="${n(y)}" rx="${n(halfWidth * 1.32)}" ry="17" fill="${soft}"/>` +
      `<ellipse cx="${n(centre)}" cy="${n(y - 1)}" rx="${n(halfWidth)}" ry="7" fill="${soft}"/>`
    );
  }

  toSvg(title: string, content: string): string {
    const definitions = [...this.definitions.values()].map(({ markup }) => markup).join('');
    return (
      `<svg xmlns="http://www.w3.org/2000/svg" width="${this.width}" height="${this.height}" viewBox="0 0 ${this.width} ${this.height}" role="img">` +
      `<title>${escapeText(title)}</title><defs>${definitions}</defs>${content}</svg>`
    );
  }
}

const stopMarkup = (stops: Stop[]): string =>
  stops
    .map(([offset, colour, opacity = 1]) => {
      const transparency = opacity < 1 ? ` stop-opacity="${opacity}"` : '';
      return `<stop offset="${offset}" stop-color="${colour}"${transparency}/>`;
    })
    .join('');

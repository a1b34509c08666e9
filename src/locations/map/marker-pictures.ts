/*
 * Pictures of map markers as addresses. The map puts the store's colour in the place of "{qz-main-alt}", as it
 * stands in an address: "%23" for "#".
 */
const COLOR = '{qz-main-alt}';

/**
 * The viewBox equals the size, so one unit of a path is one pixel. The content goes into the
 * address as it stands, so a colour in it must already be written with "%23": a bare "#" would end
 * the picture there.
 */
const picture = (width: number, height: number, content: string): string =>
  `data:image/svg+xml;utf-8,<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`;

/**
 * With evenodd, a shape inside another one becomes a hole, such as the round opening in
 * mapMarkerAlt.
 */
const drawing = (path: string, fill = COLOR) => `<path fill="${fill}" fill-rule="evenodd" d="${path}"/>`;

/* A marked pin swaps its colours by their order: ground, frame, sign. */
const pin = (sign: string) =>
  picture(
    36,
    36,
    `<path fill="white" stroke="${COLOR}" stroke-width="2" d="M18 34C13.5 28 6 21.5 6 14a12 12 0 0 1 24 0c0 7.5-7.5 14-12 20Z"/>${drawing(sign)}`,
  );

/**
 * The head just fills the width: its left edge lies at 14.55 - 13.55 = 1, and half of the 2 wide
 * outline reaches 0. The tip is at 36.6, so a height much below 38 would cut off its outline.
 */
const tallPin = (height: number, sign: string) =>
  picture(
    29.1,
    height,
    `<path fill="white" stroke="${COLOR}" stroke-width="2" d="M14.55 36.6C9.5 29.5 1 22.5 1 14.55a13.55 13.55 0 0 1 27.1 0c0 7.95-8.5 14.95-13.55 22.05Z"/>${drawing(sign)}`,
  );

/**
 * Later shapes cover earlier ones: the body, then the white disc, then the sign in the body's
 * colour. Drawn before the disc, the sign would be hidden.
 */
const largePin = (fill: string, sign: string) =>
  picture(
    40.295,
    53.727,
    `${drawing('M20.15 53C13 42.5 0 32.5 0 20.15a20.15 20.15 0 0 1 40.295 0C40.295 32.5 27.3 42.5 20.15 53Z', fill)}<circle cx="20.15" cy="20.15" r="14" fill="white"/>${drawing(sign, fill)}`,
  );

/**
 * Pictures made by pin have the three colours that a marked pin swaps, in that order. Those made
 * of a single drawing have just one, and mapMarkerCheck has a fixed colour in place of the
 * store's.
 */
export const mapMarkerIcons = {
  /** An awning over a shop with its door. */
  onlineStore: pin(
    'M13.5 8h9l2 4.5a1.8 1.8 0 0 1-1 1.3V20h-11v-6.2a1.8 1.8 0 0 1-1-1.3ZM14.5 14.5v2.7h3v-2.7Zm4.5 0V20h2.5v-5.5Z',
  ),
  localStore: pin('M18 7a3.9 3.9 0 0 1 .9 7.7L18.3 21h-.6l-.6-6.3A3.9 3.9 0 0 1 18 7Z'),
  localBar: pin('M11.8 8h12.4l-5.4 6.2v4.6h2.7V20h-7v-1.2h2.7v-4.6ZM14.5 9.2l1 1.2h5l1-1.2Z'),
  mapMarkerAlt: picture(
    36,
    36,
    drawing('M18 35C13 28 5 21.5 5 14a13 13 0 0 1 26 0c0 7.5-8 14-13 21Zm0-16a5 5 0 1 0 0-10 5 5 0 0 0 0 10Z'),
  ),
  mapPin: picture(
    36,
    36,
    drawing(
      'M18 2a8.5 8.5 0 0 1 1.7 16.8L18.7 34h-1.4l-1-15.2A8.5 8.5 0 0 1 18 2Zm-.8 3.2a5.3 5.3 0 0 0-4.7 4.7h1.6a3.7 3.7 0 0 1 3.1-3.1Z',
    ),
  ),
  mapMarkerUser: tallPin(
    38.135,
    'M14.55 7a3.7 3.7 0 1 1 0 7.4 3.7 3.7 0 0 1 0-7.4Zm0 8.8c4 0 6.7 2 6.7 5.2H7.85c0-3.2 2.7-5.2 6.7-5.2Z',
  ),
  mapMarkerStore: tallPin(
    38.134,
    'M9.3 7.5h10.5l2.2 5a2 2 0 0 1-1.1 1.5v7H8.2v-7a2 2 0 0 1-1.1-1.5Zm1.2 7.5v3.2h3.6V15Zm5.2 0v6h3v-6Z',
  ),
  mapMarkerCheck: largePin('%2300795f', 'M12.5 20.5l2.2-2.2 3.8 3.8 7.5-7.5 2.2 2.2-9.7 9.7Z'),
  mapMarkerBox: largePin(
    COLOR,
    'M20.15 11.5l8 3.5v10l-8 3.5-8-3.5V15Zm0 2.2L15.5 15.7l4.65 2 4.65-2Zm-6 3.5v6.5l5 2.2v-6.5Z',
  ),
} as const;

/** Stands for so many pins that lie too close together. */
export const groupPicture = (count: number, color: string): string =>
  picture(
    44,
    44,
    `<circle cx="22" cy="22" r="20" fill="${encodeURIComponent(color)}" stroke="white" stroke-width="3"/><text x="22" y="27" fill="white" font-family="sans-serif" font-size="14" font-weight="600" text-anchor="middle">${count}</text>`,
  );

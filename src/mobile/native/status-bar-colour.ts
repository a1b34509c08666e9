const channelsOf = (colour: string): number[] =>
  [1, 3, 5].map((place) => Number.parseInt(colour.slice(place, place + 2), 16));

/** How bright people see a colour such as "#cc8a00", up to 255. */
export function brightness(colour: string): number {
  const [red = 0, green = 0, blue = 0] = channelsOf(colour);
  return (299 * red + 587 * green + 114 * blue) / 1000;
}

/** The same hue and saturation with so many points of lightness less. */
export function darkened(colour: string, points: number): string {
  const channels = channelsOf(colour).map((channel) => channel / 255);
  const highest = Math.max(...channels);
  const lowest = Math.min(...channels);
  const lightness = (highest + lowest) / 2;
  const range = 1 - Math.abs(2 * lightness - 1);
  const saturation = range ? (highest - lowest) / range : 0;
  const target = Math.max(0, lightness - points / 100);
  const spread = saturation * (1 - Math.abs(2 * target - 1));
  const parts = channels.map((channel) => {
    const share = highest > lowest ? (channel - lowest) / (highest - lowest) : 0;
    const value = target - spread / 2 + share * spread;
    return Math.round(value * 255)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${parts.join('')}`;
}

/**
 * Builds the rules that tell Google Maps how to draw its features, and the style list of the
 * stores' map. A selector left undefined is omitted from the rule, since spreading undefined adds
 * no key, and a rule without a feature type applies to all features. Stylers stay separate objects
 * in the order given, which is the order in which they take effect.
 */
export const rule = (
  featureType: string | undefined,
  elementType: string | undefined,
  ...stylers: Readonly<Record<string, string | number>>[]
) => ({ ...(featureType && { featureType }), ...(elementType && { elementType }), stylers });

export const color = (value: string) => ({ color: value });
/**
 * A percentage from -100 to 100 that shifts the colour set before it; positive values move it
 * towards white.
 */
const lightness = (value: number) => ({ lightness: value });
const weight = (value: number) => ({ weight: value });

/** A light grey map, on which only the stores stand out. */
export const MAP_STYLE: google.maps.MapTypeStyle[] = [
  rule('water', 'geometry', color('#e9e9e9'), lightness(17)),
  rule('landscape', 'geometry', color('#f5f5f5'), lightness(20)),
  rule('road.highway', 'geometry.fill', color('#ffffff'), lightness(17)),
  rule('road.highway', 'geometry.stroke', color('#ffffff'), lightness(29), weight(0.2)),
  rule('road.arterial', 'geometry', color('#ffffff'), lightness(18)),
  rule('road.local', 'geometry', color('#ffffff'), lightness(16)),
  rule('poi', 'geometry', color('#f5f5f5'), lightness(21)),
  rule('poi.park', 'geometry', color('#dedede'), lightness(21)),
  rule(undefined, 'labels.text.stroke', { visibility: 'on' }, color('#ffffff'), lightness(16)),
  rule(undefined, 'labels.text.fill', { saturation: 36 }, color('#333333'), lightness(40)),
  rule(undefined, 'labels.icon', { visibility: 'off' }),
  rule('transit', 'geometry', color('#f2f2f2'), lightness(19)),
  rule('administrative', 'geometry.fill', color('#fefefe'), lightness(20)),
  rule('administrative', 'geometry.stroke', color('#fefefe'), lightness(17), weight(1.2)),
];

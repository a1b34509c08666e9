import type { Position } from '../../kit/maps/maps.service';
import { settings } from '../../shared/settings';
import { MAP_STYLE } from './map-style';

/** A rule as the address of a picture writes it. */
const ruleText = ({ featureType, elementType, stylers }: google.maps.MapTypeStyle): string =>
  [
    ...(featureType ? [`feature:${featureType}`] : []),
    ...(elementType ? [`element:${elementType}`] : []),
    ...stylers.flatMap((styler) => Object.entries(styler).map(([key, value]) => `${key}:${value}`)),
  ]
    .join('|')
    .replaceAll('#', '0x');

const pictureOf = (...query: readonly string[]): string | undefined =>
  settings.mapsPictures
    ? `${settings.mapsPictures}?${[...query, `key=${encodeURIComponent(settings.mapsKey)}`].join('&')}`
    : undefined;

/** The address of a map as a picture, with a marker in its middle; nothing where maps are switched off. */
export function staticMap({ lat, lng }: Position, label?: number): string | undefined {
  const place = `${lat},${lng}`;
  return pictureOf(
    'size=440x450',
    'zoom=14',
    `center=${place}`,
    `markers=${label === undefined ? '' : `label:${label}|`}${place}`,
    ...MAP_STYLE.map((rule) => `style=${ruleText(rule)}`),
  );
}

/** The same from close by, to find a door. */
export function streetMap({ lat, lng }: Position, width: number, height: number): string | undefined {
  const place = `${lat},${lng}`;
  return pictureOf(
    `center=${place}`,
    `v=quarterly&zoom=17&size=${width}x${height}&maptype=roadmap`,
    `markers=color:red%7C${place}`,
  );
}

import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import type { Position } from '../../kit/maps/maps.service';
import type { MapPin } from './map-pins';

/** From here on every pin stands by itself. */
const SINGLE_PINS_ZOOM = 14;
/** Pins that lie in one square of so many pixels can't be told apart by a finger. */
const SQUARE = 60;
/** Pixels of the whole world at zoom 0. */
const WORLD = 256;

const projected = ({ lat, lng }: Position): readonly [x: number, y: number] => {
  const sine = Math.sin((lat * Math.PI) / 180);
  return [WORLD * (0.5 + lng / 360), WORLD * (0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI))];
};

export interface PinGroup {
  readonly id: string;
  readonly members: readonly MapPin[];
  readonly position: Position;
}

export interface GroupedPins {
  readonly single: readonly MapPin[];
  readonly groups: readonly PinGroup[];
}

const middleOf = (members: readonly MapPin[]): Position => {
  const mean = (part: keyof Position) =>
    members.reduce((sum, { position }) => sum + position[part], 0) / members.length;
  return { lat: mean('lat'), lng: mean('lng') };
};

/** What is too close together at this zoom, as groups. The selected pin always stands by itself. */
export function groupPins(pins: readonly MapPin[], zoom: number, selectedId?: Identifier): GroupedPins {
  if (zoom >= SINGLE_PINS_ZOOM) return { single: pins, groups: [] };
  const squares = new Map<string, MapPin[]>();
  for (const pin of pins) {
    const place = projected(pin.position).map((value) => Math.floor((value * 2 ** zoom) / SQUARE));
    const key = sameId(pin.id, selectedId) ? 'selected' : place.join();
    const square = squares.get(key);
    if (square) square.push(pin);
    else squares.set(key, [pin]);
  }
  const all = Array.from(squares, ([key, members]) => ({ id: `group ${zoom},${key}`, members }));
  return {
    single: all.flatMap(({ members }) => (members.length === 1 ? members : [])),
    groups: all
      .filter(({ members }) => members.length > 1)
      .map((group) => ({ ...group, position: middleOf(group.members) })),
  };
}

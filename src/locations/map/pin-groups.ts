import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import type { Position } from '../../kit/maps/maps.service';
import type { MapPin } from './map-pins';

/** From here on every pin stands by itself. */
const SINGLE_PINS_ZOOM = 14;
/** Pins that lie in one square of so many pixels can't be told apart by a finger. */
const SQUARE = 60;
const NEAR = 44;
/** Pixels of the whole world at zoom 0. */
const WORLD = 256;

const pixelsOf = ({ lat, lng }: Position, zoom: number): readonly [x: number, y: number] => {
  const sine = Math.sin((lat * Math.PI) / 180);
  const [x, y] = [0.5 + lng / 360, 0.5 - Math.log((1 + sine) / (1 - sine)) / (4 * Math.PI)];
  return [x * WORLD * 2 ** zoom, y * WORLD * 2 ** zoom];
};

/** The place so many pixels to the right of another one, and below it. */
export const placeBeside = ({ lat, lng }: Position, zoom: number, right: number, below: number): Position => {
  const degrees = 360 / (WORLD * 2 ** zoom);
  return { lat: lat - below * degrees * Math.cos((lat * Math.PI) / 180), lng: lng + right * degrees };
};

/** Pins of one place stand in a ring around it, so that each can be seen and chosen. */
export function standApart(pins: readonly MapPin[], zoom: number): readonly MapPin[] {
  // About a metre.
  const placeOf = ({ position: { lat, lng } }: MapPin) => `${lat.toFixed(5)} ${lng.toFixed(5)}`;
  const neighbours = new Map<string, MapPin[]>();
  for (const pin of pins) neighbours.set(placeOf(pin), [...(neighbours.get(placeOf(pin)) ?? []), pin]);
  return pins.map((pin) => {
    const ring = neighbours.get(placeOf(pin))!;
    if (ring.length === 1) return pin;
    const radius = NEAR / 2 / Math.sin(Math.PI / ring.length);
    const angle = (2 * Math.PI * ring.indexOf(pin)) / ring.length;
    const position = placeBeside(pin.position, zoom, -radius * Math.cos(angle), radius * Math.sin(angle));
    return { ...pin, position };
  });
}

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

/** Pins that stand alone lie above the groups. One under which a group would vanish sends it to its side. */
function visiblePlace(place: Position, zoom: number, alone: readonly MapPin[]): Position {
  const [x, y] = pixelsOf(place, zoom);
  for (const { position } of alone) {
    const [left, top] = pixelsOf(position, zoom);
    if (Math.hypot(left - x, top - y) < NEAR) return placeBeside(position, zoom, x > left ? NEAR : -NEAR, 0);
  }
  return place;
}

interface Cluster {
  readonly middle: readonly [x: number, y: number];
  readonly members: MapPin[];
}

/** What is too close together at this zoom, as groups. The selected pin always stands by itself, and so may others. */
export function groupPins(pins: readonly MapPin[], zoom: number, selectedId?: Identifier): GroupedPins {
  if (zoom >= SINGLE_PINS_ZOOM) return { single: standApart(pins, zoom), groups: [] };
  const alone = pins.filter(({ id, isAlone }) => isAlone || sameId(id, selectedId));
  const squares = new Map<string, MapPin[]>();
  for (const pin of pins) {
    if (alone.includes(pin)) continue;
    const key = pixelsOf(pin.position, zoom)
      .map((value) => Math.floor(value / SQUARE))
      .join();
    const square = squares.get(key);
    if (square) square.push(pin);
    else squares.set(key, [pin]);
  }
  const clusters: Cluster[] = [];
  for (const members of squares.values()) {
    const middle = pixelsOf(middleOf(members), zoom);
    // Neighbours on both sides of a square's edge may still lie on top of each other.
    const near = clusters.find(({ middle: [x, y] }) => Math.hypot(x - middle[0], y - middle[1]) < NEAR);
    if (near) near.members.push(...members);
    else clusters.push({ middle, members });
  }
  return {
    single: [...clusters.flatMap(({ members }) => (members.length === 1 ? members : [])), ...alone],
    groups: clusters
      .filter(({ members }) => members.length > 1)
      .map(({ members }) => ({
        id: `group ${zoom} ${members[0]!.id}`,
        members,
        position: visiblePlace(middleOf(members), zoom, alone),
      })),
  };
}

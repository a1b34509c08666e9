/*
 * Tests how pins are grouped, spread around a shared place and moved by pixels, with expected
 * degrees worked out from a world 256 pixels wide at zoom 0.
 */
import { expect, it } from 'vitest';
import { groupPins, placeBeside, standApart } from './pin-groups';

const pin = (id: number, lat: number, lng: number) => ({ id, position: { lat, lng } });
/**
 * Below 14, the zoom from which pins are no longer grouped.
 */
const COUNTRY = 5;

it('puts pins together that a finger could not tell apart, and leaves out the selected one', () => {
  const pins = [pin(1, 41, -74), pin(2, 41.01, -74), pin(3, 41, -74.01), pin(4, 34, -118)];
  const { single, groups } = groupPins(pins, COUNTRY, '2');
  expect(single.map(({ id }) => id).sort()).toEqual([2, 4]);
  expect(groups.map(({ members }) => members.map(({ id }) => id))).toEqual([[1, 3]]);
  // Beside the selected one, under which it would vanish.
  const degrees = 360 / (256 * 2 ** COUNTRY);
  // The group's middle, -74.005, is less than a pixel left of the selected pin, so it moves 44
  // pixels to that pin's left and takes its latitude.
  expect(groups[0]!.position).toEqual({ lat: 41.01, lng: expect.closeTo(-74 - 44 * degrees) });
  expect(groupPins([pins[0]!, pins[2]!], COUNTRY).groups[0]!.position).toEqual({
    lat: 41,
    lng: expect.closeTo(-74.005),
  });
  const alone = groupPins([{ ...pins[0]!, isAlone: true }, ...pins.slice(1)], COUNTRY).single;
  expect(alone.map(({ id }) => id)).toContain(1);
  expect(groupPins(pins, 14)).toEqual({ single: pins, groups: [] });
});

it('puts stores of one house side by side, where each can be chosen', () => {
  const [one, other, neighbour] = [pin(1, 0, 10), pin(2, 0, 10), pin(3, 0, 10.01)];
  const degrees = 360 / (256 * 2 ** 16);
  const places = standApart([one, other, neighbour], 16).map(({ position }) => position.lng);
  // Two pins make a ring of radius 22 / sin(90°) = 22 pixels, which sets them 44 apart.
  expect(places).toEqual([expect.closeTo(10 - 22 * degrees, 9), expect.closeTo(10 + 22 * degrees, 9), 10.01]);
  expect(groupPins([one, other], 16).single).toEqual(standApart([one, other], 16));
});

it('finds the place so many pixels away from another one', () => {
  // The whole world is 256 pixels wide at first, and twice as wide with each further step.
  const { lat, lng } = placeBeside({ lat: 60, lng: 10 }, 2, 256, 128);
  // At zoom 2 the world is 1024 pixels wide, so 256 pixels are 90 degrees of longitude. Downwards,
  // 128 pixels are 45 degrees times cos 60°, or 22.5, and 60 - 22.5 = 37.5.
  expect([lat, lng]).toEqual([expect.closeTo(37.5), expect.closeTo(100)]);
});

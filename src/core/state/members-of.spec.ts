/*
 * Checks that an object joined by `membersOf` stays in step with its parts in both directions:
 * through calls, assignments, getters and spies.
 */
import { expect, it, vi } from 'vitest';
import { membersOf } from './members-of';

class Lamp {
  brightness = 1;
  /**
   * Only a real `Lamp` has this field, so `turn` throws if it runs with the proxy, or nothing, as
   * its `this`.
   */
  #turns = 0;

  get isOn(): boolean {
    return this.brightness > 0;
  }

  turn(): number {
    return ++this.#turns;
  }
}

it('lets outsiders call, change and replace the members of every part, and the parts follow', () => {
  const lamp = new Lamp();
  const room = membersOf(lamp, { name: 'Cellar', greet: () => 'Hello' as string });
  // Taken off its object on purpose: it still counts, because the proxy binds methods to their
  // part.
  const { turn } = room;
  expect([turn(), room.turn(), room.greet(), room.name, 'isOn' in room]).toEqual([1, 2, 'Hello', 'Cellar', true]);
  room.brightness = 0;
  expect([room.isOn, lamp.isOn]).toEqual([false, false]);

  const spies = [vi.spyOn(room, 'turn').mockReturnValue(9), vi.spyOn(room, 'greet').mockReturnValue('Bye')];
  expect([lamp.turn(), room.greet()]).toEqual([9, 'Bye']);
  spies.forEach((spy) => spy.mockRestore());
  // The count goes on at 3, as the mocked call never reached the real `turn`.
  expect([lamp.turn(), room.greet()]).toEqual([3, 'Hello']);
});

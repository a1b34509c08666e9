/*
 * Plays a script that runs the published `WidgetActionsService` on an object of its own, then
 * performs actions by name, by alias and as a chain. Actions that the object has members for must
 * end there; the others must reach the mocked remote call.
 */
import { EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { openPage } from '../../core/testing';
import { publishWindowClasses } from './window-classes';

interface Actions {
  openURL?: (params: object) => unknown;
  defineAction(name: string, title: string, aliases: readonly string[]): void;
  performAction(name: string, params: object): Promise<unknown>;
  registerAction(name: string, operation: () => unknown): void;
}

it('lets scripts derive from the actions: what they put there is done here, and the rest by the widget', async () => {
  const call = vi.fn(() => Promise.resolve());
  window.ostrelWidget = { utils: { remote_function: { call, register: vi.fn() } } };
  openPage();
  publishWindowClasses(TestBed.inject(EnvironmentInjector));
  const { WidgetActionsService } = window as unknown as { WidgetActionsService: (this: object, name: string) => void };

  // `openURL` has to be there before the class runs on the object: lending fills only names that
  // are still empty.
  const own = { openURL: vi.fn(() => 'opened') } as unknown as Actions;
  WidgetActionsService.call(own, 'Shelf');
  // This replaces a member that was lent already. It takes effect because the member is looked up
  // anew whenever the action is performed.
  own.registerAction('openEvent', () => 'seen');
  own.defineAction('decant', 'Decant', ['pour']);
  own.registerAction('decant', () => 'poured');
  expect(await own.performAction('pour', {})).toBe('poured');
  const chain = [{ type: 'url', params: { url: '/a' } }, { type: 'product_page' }];
  expect(await own.performAction('event_page', {})).toBe('seen');
  await own.performAction('performNestedActions', { actions: chain });
  expect(own.openURL).toHaveBeenCalledWith({ url: '/a' }, undefined);
  // Only `openProduct` had no member of the script's own, so it alone leaves the window, under the
  // widget's name `Shelf`.
  expect(call.mock.calls.map(([name, data]: unknown[]) => [name, data])).toEqual([
    ['Shelf_performAction', { action: 'openProduct', params: expect.anything() as unknown }],
  ]);
});

/*
 * Takes the handler that serve registers and calls it as different senders would, to see which of
 * them can move the app.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { States } from '../../screens';
import type { RemoteFunctions } from '../../shared/window';
import { AppActionsService } from './app-actions.service';

it('performs what the app itself asks for, and nothing for a frame or a page around it', async () => {
  const register = vi.fn<RemoteFunctions['register']>();
  // Has to stand before serve, which registers through this object. The fake keeps the handler
  // within reach.
  window.ostrelWidget = { utils: { remote_function: { call: () => Promise.resolve(), register } } };
  const go = vi.spyOn(TestBed.inject(States), 'go').mockReturnValue(true);
  TestBed.inject(AppActionsService).serve();
  const handler = register.mock.calls.find(([name]) => name === 'App_performAction')![1] as (
    data: unknown,
    sender: object,
  ) => unknown;

  const request = { action: 'event_page', params: { event_id: 7 } };
  // A frame has a contentWindow only once it is part of the document.
  const frame = document.body.appendChild(document.createElement('iframe'));
  // The origin is the same for all senders, so the window alone decides.
  for (const source of [frame.contentWindow, window.parent]) {
    await expect(handler(request, { source, origin: location.origin })).rejects.toHaveProperty('description');
  }
  expect(go).not.toHaveBeenCalled();
  await handler(request, { source: window, origin: location.origin });
  // An event without a slug is opened by its id, hence 7 as event_slug.
  expect(go).toHaveBeenCalledExactlyOnceWith('singleEvent', { event_slug: 7 });
  frame.remove();
  // The window is shared, so the fake must not stay behind on it.
  window.ostrelWidget = undefined;
});

import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { States } from '../../screens';
import type { RemoteFunctions } from '../../shared/window';
import { AppActionsService } from './app-actions.service';

it('performs what the app itself asks for, and nothing for a frame or a page around it', async () => {
  const register = vi.fn<RemoteFunctions['register']>();
  window.ostrelWidget = { utils: { remote_function: { call: () => Promise.resolve(), register } } };
  const go = vi.spyOn(TestBed.inject(States), 'go').mockReturnValue(true);
  TestBed.inject(AppActionsService).serve();
  const [[name, handler]] = register.mock.calls as [[string, (data: unknown, sender: object) => unknown]];
  expect(name).toBe('App_performAction');

  const request = { action: 'product_page', params: { id: 7 } };
  const frame = document.body.appendChild(document.createElement('iframe'));
  for (const source of [frame.contentWindow, window.parent]) {
    await expect(handler(request, { source, origin: location.origin })).rejects.toHaveProperty('description');
  }
  expect(go).not.toHaveBeenCalled();
  await handler(request, { source: window, origin: location.origin });
  expect(go).toHaveBeenCalledExactlyOnceWith('core.product', { product: { id: 7 } });
  frame.remove();
  window.ostrelWidget = undefined;
});

/*
 * Takes one StorageService through both of its modes: first the page's provider gets the texts,
 * then the service keeps them itself and answers requests through a registered function. The order
 * counts, because the switch to the app is never undone.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import type { RemoteFunctions } from '../../shared/window';
import { StorageService } from './storage.service';

it('leaves texts with the page around a frame until the page is the app, which also keeps them for its own window', async () => {
  const register = vi.fn<RemoteFunctions['register']>();
  const storageProvider = { store: vi.fn(), fetch: vi.fn(async () => 'theirs'), remove: vi.fn() };
  window.ostrelWidget = { utils: { remote_function: { call: vi.fn(), register }, storageProvider } };
  const storage = TestBed.inject(StorageService);
  await storage.store('asked', true);
  expect(storageProvider.store).toHaveBeenCalledWith('asked', true);
  expect(await storage.fetch('asked')).toBe('theirs');

  // Both calls end in the same setup, and the second returns early, hence the single registration
  // expected below.
  storage.initMobile();
  storage.initWebMobile();
  expect(await storage.fetch('asked')).toBeNull();
  await storage.store('asked', true);
  expect(register).toHaveBeenCalledOnce();
  const [name, serve] = register.mock.lastCall as unknown as [string, (action: object, sender: object) => unknown];
  expect(name).toBe('Storage_dispatchAction');
  const ask = (action_name: string, source: unknown = window) =>
    serve({ action_name, action_params: { key: 'asked' } }, { source });
  expect(await ask('fetch')).toBe('true');
  // This needs the test page to run in a frame: at the top level `window.parent` is `window`
  // itself, and the request would be served.
  await expect(ask('fetch', window.parent)).rejects.toHaveProperty('description');
  await ask('remove');
  expect(await storage.fetch('asked')).toBeNull();

  const log = vi.spyOn(console, 'error').mockReturnValue();
  expect(ask('clear')).toBeUndefined();
  expect(log).toHaveBeenCalledWith('Received an unknown storage action: ', 'clear');
});

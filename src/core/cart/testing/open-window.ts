/*
 * Sets up several pages of one shopper within a single test. Each page gets a child injector with
 * cart services of its own, and what it does not provide comes from TestBed's injector. Two pages
 * opened with the same tab store can find what the other one kept there.
 */
import { EnvironmentInjector, type Provider, createEnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { vi } from 'vitest';
import type { TextStore } from '../../../shared/storage';
import { CartManager } from '../cart-manager';
import { CartChanges } from '../contents/cart-changes';
import { CartContents } from '../contents/cart-contents';
import { CartMoves } from '../contents/cart-moves';
import { CartPresses } from '../contents/cart-presses';
import { KeptPresses } from '../contents/kept-presses';
import { CartReports } from '../contents/cart-reports';
import { CartService, cartService } from '../cart.service';
import { CartReader } from '../sync/cart-reader';
import { CartSender } from '../sync/cart-sender';
import { CartSync } from '../sync/cart-sync';

/** What one tab keeps for its pages, and no other one sees. */
export function tabStorage(): TextStore {
  const kept = new Map<string, string>();
  return {
    get: (key) => kept.get(key) ?? null,
    set: (key, text) => Boolean(kept.set(key, text)),
    // Kept as text, so a reader gets a copy and not the writer's own object.
    setJson: (key, value) => void kept.set(key, JSON.stringify(value)),
    remove: (key) => void kept.delete(key),
    keys: () => [...kept.keys()],
    getJson: <T>(key: string) => JSON.parse(kept.get(key) ?? 'null') as T,
  };
}

/** Another page of the same shopper, with the carts of its own: the next one of this tab, or one of another tab. */
export function openWindow(tab?: TextStore, more: readonly Provider[] = []) {
  const kept = () => Object.assign(new KeptPresses(), { tab });
  const own = [CartContents, CartReader, CartSync, CartSender, CartChanges, CartMoves, CartReports, CartManager];
  // Of two providers for one token the later one counts. So "more" can replace the page's own
  // services, and a given tab decides KeptPresses over both.
  const page = createEnvironmentInjector(
    [
      CartPresses,
      ...own,
      { provide: CartService, useFactory: cartService },
      ...more,
      ...(tab ? [{ provide: KeptPresses, useFactory: kept }] : []),
    ],
    TestBed.inject(EnvironmentInjector),
  );
  const carts = page.get(CartManager);
  // waitFor tries again only after an error or a rejection; a plain false would end the wait at
  // once.
  return { page, carts, isReady: () => vi.waitFor(() => carts.isCartReady || Promise.reject(new Error('Not ready'))) };
}

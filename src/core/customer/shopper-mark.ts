import { Injectable, inject } from '@angular/core';
import { readCookie } from '../../shared/cookies';
import { generateGuid } from '../../shared/guid';
import { localStore } from '../../shared/storage';
import { PICKED_STORE } from '../../shared/stored-entity';
import { ConfigManagerService } from '../configuration/config-manager.service';

/** For whom, and where, a window shows what it shows. A part that it doesn't know yet is missing. */
interface Shopper {
  /** Empty after a sign-out. */
  readonly customer?: string;
  /** The business that somebody buys for, where he can have several. */
  readonly business?: string;
  /** The store that was picked. */
  readonly store?: string;
}

/** Where the windows of a browser keep what they agree on. */
export const SHOPPER = 'qz_shopper';

/** Names the latest sign-out. Whoever comes after it is somebody else, also while nobody is signed in. */
const LAST_SIGN_OUT = 'qz_lastSignOut';
export const lastSignOut = (): string => localStore.get(LAST_SIGN_OUT) ?? '';

/**
 * What all windows of a browser have to agree on. It lies in storage, where a window that slept, or that Back brings up,
 * finds it as well.
 */
@Injectable({ providedIn: 'root' })
export class ShopperMark {
  private readonly config = inject(ConfigManagerService);
  private own: Shopper = {};
  /** The key under which the others can read what this window shows. */
  private toldUnder?: string;

  constructor() {
    this.settle({ store: readCookie(PICKED_STORE) ?? '' });
  }

  /** A browser may hold a consumer and a business user at the same time, each on sites of his kind. */
  get key(): string {
    return this.config.portfolioMode ? `${SHOPPER}_business` : SHOPPER;
  }

  /** This window shows it from now on, and the others have to follow. */
  settle(part: Shopper): void {
    this.own = { ...this.own, ...part };
    if (part.customer === '') localStore.set(LAST_SIGN_OUT, generateGuid());
    this.tell(part);
  }

  /** This window has seen who is signed in, whatever it made of it. */
  acceptCustomer(): void {
    this.own = { ...this.own, customer: this.stored().customer };
  }

  /** Whether somebody has signed in here and never out. Where nobody is signed in any more, his session has ended. */
  get isCustomerExpected(): boolean {
    return Boolean(this.stored().customer);
  }

  /** What another window has changed since. */
  news(): Shopper {
    if (this.toldUnder !== this.key) this.tell(this.own);
    const { own } = this;
    const isNews = ([name, value]: [string, string]) => own[name as keyof Shopper] !== value && name in own;
    return Object.fromEntries(Object.entries(this.stored()).filter(isNews));
  }

  private tell(part: Shopper): void {
    // The phone app and merchants' pages learn late that businesses buy here: then all of it goes to the other key.
    const told = this.toldUnder === this.key ? part : this.own;
    this.toldUnder = this.key;
    const before = this.stored();
    const isNew = Object.entries(told).some(([name, value]) => before[name as keyof Shopper] !== value);
    if (isNew) localStore.setJson(this.key, { ...before, ...told });
  }

  /** What the windows of this browser agree on. */
  stored(): Shopper {
    return localStore.getJson<Shopper>(this.key) ?? {};
  }
}

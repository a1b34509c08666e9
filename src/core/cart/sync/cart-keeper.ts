import { Injectable, Injector, inject } from '@angular/core';
import { generateGuid } from '../../../shared/guid';
import { callRemote } from '../../../shared/remote-functions';
import { sameData } from '../../../shared/same-data';
import { localStore } from '../../../shared/storage';
import { configReader } from '../../configuration/config-reader';
import { CustomerManager } from '../../customer/customer-manager';
import type { CartMap } from '../../models/cart-record';
import { isRefusal } from '../../rest/request-outcome';
import { type ContentLine, contentLine } from '../contents/cart-lines';
import { CartPresses } from '../contents/cart-presses';
import { CartReader, KEPT_CARTS } from './cart-reader';
import { cartReplacement } from './cart-replacement';
import { CartSync } from './cart-sync';
import { cartsFrom } from './server-carts';
import {
  type Spending,
  followSpending,
  forgetSpending,
  hearFrames,
  mayBeSpent,
  noteSpending,
  tellPage,
  wasSpending,
} from './spent-carts';

/** What carts hold, by cart key and product key. Names, prices and stock are the server's. */
type Contents = Readonly<Record<string, Readonly<Record<string, ContentLine>>>>;

interface KeptCarts {
  /** Names this state, so that a page knows whether it has seen it. */
  readonly version: string;
  /** The visit in which the server had these carts. */
  readonly visit: string | undefined;
  readonly at: number;
  readonly contents: Contents;
}

/** Shorter than browsers keep what tells one visit from the next. */
const STILL_MEANT_MS = 3 * 86_400_000;

const contentsOf = (carts: CartMap): Contents =>
  Object.fromEntries(
    Object.entries(carts)
      .map(([key, { products = {} }]) => {
        const lines = Object.entries(products).map(([name, line]) => [name, contentLine(line)] as const);
        return [key, Object.fromEntries(lines)] as const;
      })
      .filter(([, lines]) => Object.keys(lines).length),
  );

const amounts = (lines: Contents[string] = {}) => Object.entries(lines).map(([name, { quantity }]) => [name, quantity]);

const isSame = (one: Contents[string] | undefined, other: Contents[string] | undefined): boolean =>
  sameData(Object.fromEntries(amounts(one)), Object.fromEntries(amounts(other)));

const isSameIn = (one: Contents, other: Contents): boolean =>
  Object.keys({ ...one, ...other }).every((key) => isSame(one[key], other[key]));

const read = (): KeptCarts | undefined => localStore.getJson<KeptCarts>(KEPT_CARTS);

/**
 * On a merchant's site of another domain, many browsers keep no cookie for the shop: each page is a new visit, whose carts
 * are empty. So the page's own storage keeps what a visitor's carts hold, and hands it to a visit that does not know it.
 *
 * Whoever is signed in has his carts in his account. There they would be added to what is handed over, so his are never
 * kept.
 */
@Injectable({ providedIn: 'root' })
export class CartKeeper {
  private readonly injector = inject(Injector);
  private readonly presses = inject(CartPresses);
  private readonly reader = inject(CartReader);
  private readonly sync = inject(CartSync);
  private readonly customers = inject(CustomerManager);
  private readonly replaceCart = cartReplacement();
  /** The same for all pages between which the browser keeps the shop's cookies. */
  private readonly visit = callRemote<string>('SDK_visit').catch(() => undefined);
  /** The state that this page wrote, or took over, last. */
  private seen?: string;

  constructor() {
    this.sync.onChange(() => void this.keep());
    const note = (stage: Spending) => this.customers.loggedIn || noteSpending(stage);
    followSpending(this.injector, note);
    hearFrames((stage) => {
      note(stage);
      if (stage === 'ordered') void this.sync.readAgain();
    });
    void this.keep();
  }

  /** Sees to it that this visit has what a former one had, beside what the answer tells of it. Gives the newest answer. */
  async handOver(answer: unknown): Promise<unknown> {
    const kept = read();
    if (!kept || kept.version === this.seen) return answer;
    const isKnown = kept.visit === (await this.visit);
    // A page that was left before it knew whether they were ordered won't tell any more.
    const isSpent = !this.seen && wasSpending();
    if (isKnown || isSpent || Date.now() - kept.at > STILL_MEANT_MS) {
      if (isSpent) forgetSpending();
      this.seen = kept.version;
      return answer;
    }
    if (!this.isVisitors) return answer;
    const latest = await this.bringInLine(answer, kept.contents);
    this.seen = kept.version;
    return latest;
  }

  /** Keeps what the server has told last, unless another page's state has yet to be taken over. */
  private async keep(): Promise<void> {
    const visit = await this.visit;
    const kept = read();
    const { loggedIn } = this.customers;
    if (!visit || !this.reader.areCartsKnown || configReader.portfolioMode) return;
    if (kept && kept.version !== this.seen) return;
    if (!loggedIn && mayBeSpent(this.presses.toldAt)) return;
    forgetSpending();
    const contents = loggedIn ? {} : contentsOf(this.presses.confirmed);
    if (isSameIn(kept?.contents ?? {}, contents)) return;
    this.seen = generateGuid();
    localStore.setJson(KEPT_CARTS, { version: this.seen, visit, at: Date.now(), contents } satisfies KeptCarts);
  }

  /** Whether what is handed over still gets into a visitor's cart. */
  private get isVisitors(): boolean {
    return !this.customers.loggedIn && !mayBeSpent(Date.now());
  }

  private async bringInLine(answer: unknown, wanted: Contents): Promise<unknown> {
    const present = contentsOf(cartsFrom(answer));
    let latest = answer;
    const put = async (key: string, lines: readonly ContentLine[]): Promise<boolean> => {
      if (!this.isVisitors) return false;
      try {
        latest = await this.replaceCart(key, lines);
        return true;
      } catch (failure) {
        if (!isRefusal(failure)) throw failure;
        return false;
      }
    };
    for (const key of Object.keys({ ...present, ...wanted })) {
      const lines = Object.values(wanted[key] ?? {});
      if (isSame(present[key], wanted[key]) || (await put(key, lines))) continue;
      // What the store no longer sells can't be taken along. The rest can.
      const taken: ContentLine[] = [];
      for (const line of lines) if (await put(key, [...taken, line])) taken.push(line);
    }
    return latest;
  }
}

export function startKeeping(injector: Injector): void {
  // Only a merchant's page has the frame from which its requests leave.
  if (window.ostrelWidget?.['iframe']) injector.get(CartKeeper);
  else if (window.parent !== window) followSpending(injector, tellPage);
}

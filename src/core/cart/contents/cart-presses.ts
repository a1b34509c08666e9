import { Injectable, inject, signal } from '@angular/core';
import { generateGuid } from '../../../shared/guid';
import { ShopperMark } from '../../customer/shopper-mark';
import type { CartMap } from '../../models/cart-record';
import { CartQueue } from '../sync/cart-queue';
import { productKey } from './cart-lines';
import { KeptPresses, type Press, type Wish, withPress } from './kept-presses';
import { OptionSignals } from './option-signals';
import { type CartEdit, type PressPart, cartOf, joined, laidOver } from './press';

/** After this time the shopper has given it up, or has changed his carts elsewhere. */
const STILL_MEANT_MS = 600_000;

const nameOf = ({ action, changes, isQuiet }: PressPart): string =>
  [action.cart_type, changes[0] && action.option_id ? productKey(changes[0].line) : action.action, isQuiet].join();

const editsOf = (presses: readonly Press[]) =>
  presses.flatMap(({ parts }) => parts.map((part) => [cartOf(part), part] as const));

/**
 * What the shopper has pressed and the server has not answered yet, in its order, and the carts as the server told them
 * last. What is shown is always the one laid over the other.
 *
 * The list lies in the tab's storage from the first moment: the next page, and one that Back brings up, go on with it.
 */
@Injectable({ providedIn: 'root' })
export class CartPresses {
  private readonly kept = inject(KeptPresses);
  private readonly mark = inject(ShopperMark);
  private readonly waiting = signal<readonly Press[]>([]);
  private readonly laid = signal<CartMap>({});
  private readonly edits = new Map<string, CartEdit>();
  private outcomes: readonly { readonly id: string; readonly settle: (isMade: boolean) => void }[] = [];
  readonly options = new OptionSignals();
  readonly queue = new CartQueue();

  confirmed: CartMap = {};
  toldAt = 0;
  /** Becomes another one when somebody else's carts come, or another page goes on: what is answered then is not for this one. */
  era = {};
  /** Whether this page has taken over what was pressed before. */
  private isInCharge = false;
  /** What had no answer when this page was left. */
  private left: readonly Press[] = [];
  /** Hears that there is something to send. */
  onWaiting: () => void = () => undefined;

  get list(): readonly Press[] {
    return this.waiting();
  }

  get shown(): CartMap {
    return this.laid();
  }

  confirm(carts: CartMap): void {
    this.edits.clear();
    this.confirmed = carts;
    this.toldAt = Date.now();
    this.show();
  }

  /** Changes a cart on this page only, until the server tells more. The next press about it takes that along. */
  write(cart: string, edit: CartEdit): void {
    const former = edit.empties ? undefined : this.edits.get(cart);
    this.edits.set(cart, { ...former, ...edit, changes: joined(former?.changes ?? [], edit.changes) });
    this.show();
  }

  takeEdit(cart: string): CartEdit {
    const edit = this.edits.get(cart) ?? { changes: [] };
    this.edits.delete(cart);
    return edit;
  }

  /**
   * Puts a press on the list. One about the same line that still waits takes it up: five quick clicks on "+" are two
   * requests.
   *
   * @returns whether it was made
   */
  add(parts: readonly [PressPart, ...PressPart[]]): Promise<boolean> {
    this.takeOver();
    const last = this.list.at(-1);
    const former = last?.parts[0];
    const [next] = parts;
    const isSame =
      last?.parts.length === parts.length && !parts[1] && !former!.isTold && nameOf(former!) === nameOf(next);
    const changes = isSame && joined(next.empties ? [] : former!.changes, next.changes);
    const press = changes ? { ...last!, parts: [{ ...former, ...next, changes }] } : this.newPress(parts);
    this.put(press);
    return new Promise((settle) => (this.outcomes = [...this.outcomes, { id: press.id, settle }]));
  }

  /** Takes a press up on the list, or notes how far it has come. */
  put(press: Press): void {
    this.kept.keep(press);
    this.set(withPress(this.list, press));
  }

  drop({ id }: Press, isMade: boolean): void {
    this.kept.drop([id]);
    this.settle(id, isMade);
    this.set(this.list.filter((other) => other.id !== id));
  }

  /** Drops what another window has made in place of this one, and says whether there was any. */
  dropMadeElsewhere(): boolean {
    const { list } = this;
    const open = this.kept.unanswered(list);
    if (open.length === list.length) return false;
    this.goOnWith(open, list);
    return true;
  }

  /** Goes on with what was pressed on the pages before, as far as it is meant for whoever is here. */
  takeOver(): void {
    if (this.isInCharge) return;
    this.isInCharge = true;
    const kept = this.kept.read();
    // Whoever signs out has nothing made for him any more.
    this.kept.drop(kept.filter((press) => !this.isStillMeant(press)).map(({ id }) => id));
    const isMeant = (press: Press) => !press.wish && this.isStillMeant(press) && this.isForThisBusiness(press);
    this.goOnWith(kept.filter(isMeant), this.left);
    this.left = [];
  }

  /** The next page of the tab goes on with the list. This one keeps its looks, since Back may bring it up. */
  leave(): void {
    this.era = {};
    this.isInCharge = false;
    this.queue.forget();
    this.left = this.list;
    this.waiting.set([]);
  }

  /** Somebody else's carts come. */
  forget(): void {
    this.leave();
    this.left = [];
    this.confirm({});
  }

  /** Keeps what is asked before the carts are known. A hurried shopper is gone before they come. */
  wish(wish: Wish): void {
    this.kept.keep({ ...this.newPress([]), wish });
  }

  /** Gives what is still wished for, once. */
  takeWishes(store: string): readonly Press[] {
    const wishes = this.kept.read().filter(({ wish }) => wish);
    this.kept.drop(wishes.map(({ id }) => id));
    const isHere = ({ wish }: Press) => !wish!.store || wish!.store === store;
    return wishes.filter((press) => isHere(press) && this.isStillMeant(press) && this.isForThisBusiness(press));
  }

  private newPress(parts: readonly PressPart[]): Press {
    const { customer, business } = this.mark.stored();
    return { id: generateGuid(), at: Date.now(), customer, business, parts };
  }

  /** What a visitor has pressed is also meant once he has signed in. */
  private isStillMeant({ at, customer }: Press): boolean {
    return Date.now() - at < STILL_MEANT_MS && (!customer || customer === this.mark.stored().customer);
  }

  private isForThisBusiness({ business }: Press): boolean {
    return !business || business === this.mark.stored().business;
  }

  /** What is no longer on the list has been made elsewhere. Until the carts are read, it is shown as it was. */
  private goOnWith(list: readonly Press[], former: readonly Press[]): void {
    const made = former.filter(({ id }) => !list.some((press) => press.id === id));
    if (made.length) this.confirmed = laidOver(this.confirmed, editsOf(made));
    this.set(list);
  }

  private set(list: readonly Press[]): void {
    this.waiting.set(list);
    // Another page has made the others, as far as anybody knows.
    for (const { id } of this.outcomes) if (!list.some((press) => press.id === id)) this.settle(id, true);
    this.show();
    if (list.length) this.onWaiting();
  }

  private settle(id: string, isMade: boolean): void {
    const over = this.outcomes.filter((outcome) => outcome.id === id);
    this.outcomes = this.outcomes.filter((outcome) => outcome.id !== id);
    for (const { settle } of over) settle(isMade);
  }

  private show(): void {
    const before = this.laid();
    this.laid.set(laidOver(this.confirmed, [...editsOf(this.list), ...this.edits]));
    this.options.tell(before, this.laid());
  }
}

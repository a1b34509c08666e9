import { Injectable, computed, inject, signal } from '@angular/core';
import type { NewPaymentMethod } from '../core/customer/customer-account';
import { CustomerManager } from '../core/customer/customer-manager';
import type { PaymentMethod } from '../shared/payment-method';

/**
 * The method that a list has gained; when none can be told apart, the last one that the server calls new. Where nobody
 * knows what was there before, that counts first.
 */
export function newMethodIn(
  methods: readonly PaymentMethod[],
  before: readonly PaymentMethod[] | undefined,
): PaymentMethod | undefined {
  const known = new Set(before?.map(({ token }) => token));
  const gained = methods.findLast(({ token }) => !known.has(token));
  const called = methods.findLast(({ isNewPaymentMethod }) => isNewPaymentMethod);
  return before ? (gained ?? called) : (called ?? gained);
}

/** The means of payment that the customer has stored. Every change gives the whole list, which his record then holds. */
@Injectable({ providedIn: 'root' })
export class StoredMethodsService {
  private readonly customers = inject(CustomerManager);

  /** The customer is known, but not what he has stored: `load` asks again. */
  readonly areMissing = computed(() => {
    const { isLoggedIn, creditCards } = this.customers.getCustomer();
    return isLoggedIn && !creditCards;
  });

  async load(): Promise<readonly PaymentMethod[]> {
    const customer = this.customers.getCustomer();
    if (this.areMissing()) customer.creditCards = await this.customers.listPaymentMethods();
    return customer.creditCards ?? [];
  }

  /**
   * Asks what is stored now: another window may have changed it, whose record of the customer is its own. What is known
   * stands until the answer comes, and also without one.
   */
  async renew(): Promise<void> {
    const customer = this.customers.getCustomer();
    const known = customer.creditCards;
    if (!known) return;
    const methods = await this.customers.listPaymentMethods().then(undefined, () => known);
    // A change that was made here meanwhile is newer.
    if (customer.creditCards === known) customer.creditCards = methods;
  }

  /**
   * Stores a method once: after a lost answer, the list tells whether it was saved.
   *
   * @param typed what the customer has filled in. Only the same once more is another try; a list can also have grown
   *   because he has stored another method elsewhere.
   */
  async add(method: NewPaymentMethod, typed: object): Promise<PaymentMethod[]> {
    const known = new Set((await this.load()).map(({ token }) => token));
    return this.sendOrFind(
      typed,
      () => this.customers.addPaymentMethod(method),
      (methods) => methods.some(({ token }) => !known.has(token)),
    );
  }

  /** One change at a time: each answer is the whole list, and the last one to arrive would win. */
  readonly isChanging = signal(false);

  setDefault(method: PaymentMethod): Promise<PaymentMethod[]> {
    return this.change(
      `default ${method.token}`,
      () => this.customers.setDefaultPaymentMethod(method),
      (methods) => methods.some((stored) => stored.isSame(method) && Boolean(stored.isDefault)),
    );
  }

  delete(method: PaymentMethod): Promise<PaymentMethod[]> {
    return this.change(
      `deleted ${method.token}`,
      () => this.customers.deletePaymentMethod(method),
      (methods) => !methods.some((stored) => stored.isSame(method)),
    );
  }

  private async change(...change: Parameters<StoredMethodsService['sendOrFind']>): Promise<PaymentMethod[]> {
    this.isChanging.set(true);
    try {
      return await this.sendOrFind(...change);
    } finally {
      this.isChanging.set(false);
    }
  }

  private async sendOrFind(
    change: unknown,
    send: () => Promise<PaymentMethod[]>,
    isDone: (methods: readonly PaymentMethod[]) => boolean,
  ): Promise<PaymentMethod[]> {
    const methods = await this.customers.sendOrFind(change, send, async () => {
      const stored = await this.customers.listPaymentMethods();
      return isDone(stored) && stored;
    });
    this.customers.getCustomer().creditCards = methods;
    return methods;
  }
}

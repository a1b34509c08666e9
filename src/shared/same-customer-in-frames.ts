import { jsonText } from './plain-data';

interface Address {
  readonly id?: unknown;
  readonly default?: unknown;
}

/** A customer as far as the windows of a page have to agree on him. */
interface Person {
  readonly id?: unknown;
  readonly name?: unknown;
  readonly email?: unknown;
  readonly phone_number?: unknown;
  readonly addresses?: readonly Address[];
}

interface Customers {
  getCustomer(): Person;
  refreshCustomer(): Promise<void>;
  afterCustomerSignOut(): void;
  onChange(
    callback: (customer: Person, firstLoad: boolean, isInitialCall: boolean) => void,
    now: boolean,
    lasting: boolean,
  ): unknown;
}

/** Nothing for a visitor. */
function markOf(person: Person | null | undefined): string {
  const { id, name, email, phone_number, addresses = [] } = person ?? {};
  if (id === undefined || id === null) return '';
  return jsonText([id, name, email, phone_number, addresses.map((one) => [one.id, one.default])]);
}

/**
 * Keeps the customer of this window the same as that of another one, which runs a client of its own. Each tells the other
 * of a change, and who hears of one asks the server: no window has to take another one's word for who is signed in.
 *
 * @param tell sends the customer to the other window; nothing when nobody is signed in
 * @returns to be called with what the other window tells
 */
export function keepSameCustomerInFrames(
  customers: Customers,
  tell: (customer: Person | null) => unknown,
): (heard?: Person | null) => Promise<void> {
  let agreed: string | undefined;
  customers.onChange(
    (customer) => {
      const mark = markOf(customer);
      // Nobody yet is no news, and can also mean that the server did not answer.
      if (mark === (agreed ?? '')) return;
      agreed = mark;
      void tell(mark ? customer : null);
    },
    false,
    true,
  );
  return async (heard) => {
    agreed = markOf(heard);
    if (agreed === markOf(customers.getCustomer())) return;
    if (agreed) await customers.refreshCustomer();
    else customers.afterCustomerSignOut();
  };
}

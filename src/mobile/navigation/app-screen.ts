import type { State, States } from '../../screens';

/** A row of the app's table: the screen, and what holds for it elsewhere in the app. */
export interface AppScreen extends State {
  /** From a confirmation nothing leads back to checkouts. An outage says why nothing else can be shown. */
  readonly role?: 'login' | 'checkout' | 'confirmation' | 'outage';
  /** Nobody can see it without saying who he is. */
  readonly forCustomers?: boolean;
  /** False: nothing is to lead astray from it. */
  readonly bottomBar?: boolean;
  /** The line of the menus that it belongs to, when it has none of its own. */
  readonly menuLine?: string;
  /** However many pages a menu has opened since, one step leads back to it. */
  readonly keepsPlace?: boolean;
  /** Somebody types there for long, and the page itself has to keep his field in view. */
  readonly hasLongForm?: boolean;
}

/** What the table says of a screen. */
export const rowOf = (states: States, name = ''): Partial<AppScreen> => states.row(name) ?? {};

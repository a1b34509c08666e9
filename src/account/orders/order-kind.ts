/*
 * Turns an order record into the icon and label that stand for how it is handed over. The stored
 * item action of the first line is looked up first. Where that finds nothing, the icon comes from
 * the order's type and the label from its pretty_type.
 */
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faBagShopping } from '@fortawesome/free-solid-svg-icons/faBagShopping';
import { faBox } from '@fortawesome/free-solid-svg-icons/faBox';
import { faBoxOpen } from '@fortawesome/free-solid-svg-icons/faBoxOpen';
import { faCalendar } from '@fortawesome/free-solid-svg-icons/faCalendar';
import { faTruck } from '@fortawesome/free-solid-svg-icons/faTruck';
import { faWarehouse } from '@fortawesome/free-solid-svg-icons/faWarehouse';
import type { OrderRecord } from '../../core/rest/answers';

interface OrderKind {
  /**
   * Stays undefined for a type that ICONS doesn't list, while the label is still given.
   */
  readonly icon?: IconDefinition;
  readonly label: string;
}

/**
 * An entry here wins over the type: a delivery whose first line says put_in_storage gets the
 * warehouse, not the truck.
 */
const STORAGE = new Map<string, OrderKind>([
  ['put_in_storage', { icon: faWarehouse, label: 'Bill and store purchase' }],
  ['release_from_storage', { icon: faBoxOpen, label: 'Bill and store release' }],
]);

const ICONS = new Map([
  ['pick_up', faBagShopping],
  ['scheduled', faCalendar],
  ['delivery', faTruck],
  ['shipping', faBox],
  ['purchase_order', faBox],
]);

/** How an order is handed over. One about a business's storage says so in its first line. */
export const kindOf = ({ type = '', pretty_type: label = '', single_product_orders: lines }: OrderRecord): OrderKind =>
  STORAGE.get(lines?.[0]?.stored_item_action ?? '') ?? { icon: ICONS.get(type), label };

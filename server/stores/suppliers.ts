/*
 * Lists two suppliers with their products and the businesses that sell them. Outlets are a mix:
 * full records of the first chain's stores, and slimmer ones made by outlet for businesses that
 * take no orders here. One supplier has a few around the harbor, the other a whole county of them,
 * computed and the same on every start.
 */
import type { MerchantRecord } from '../../src/core/rest/answers';
import { addressOf, type StoreAddress } from './store-record';
import { STORES } from './stores';

/** A business that sells a supplier's goods, on the platform or only over its own counter. */
export interface Outlet extends MerchantRecord {
  readonly id: string;
  readonly name: string;
  readonly address: StoreAddress;
  /**
   * Null for a business of no known kind, such as the museum.
   */
  readonly merchant_type: string | null;
}

export interface Supplier {
  readonly id: string;
  readonly name: string;
  /**
   * The supplier's page offers the first of them for sale online, so the order matters.
   */
  readonly productIds: readonly string[];
  readonly outlets: readonly Outlet[];
}

const LIQUOR = 'Beer, Wine, and Liquor Stores';
const BAR = 'Drinking Places (Alcoholic Beverages)';
const RESTAURANT = 'Restaurants and Other Eating Places';

/**
 * Only liquor stores offer pickup, and no outlet made here accepts orders.
 */
const outlet = (id: number, name: string, merchant_type: string | null, address: StoreAddress): Outlet => ({
  id: String(id),
  name,
  display_name: name,
  merchant_type,
  address,
  phone_number: '(914) 555-0190',
  pickup: merchant_type === LIQUOR,
  delivery: false,
  shipping: false,
  accept_orders: false,
});

const AROUND_THE_HARBOR: readonly Outlet[] = [
  ...STORES,
  outlet(7401, 'Dockside Wine Room', LIQUOR, addressOf('4 Cooper Row', '10987', -73.8801, 41.0331)),
  outlet(7402, 'Pinch & Barrel', LIQUOR, addressOf('77 Foundry Street', '10988', -73.8481, 41.0431)),
  outlet(7403, 'The Lantern Room', BAR, addressOf('3 Quay Row', '10987', -73.8699, 41.0377)),
  outlet(7404, 'Juniper & Oak Kitchen', RESTAURANT, addressOf('55 Foundry Street', '10988', -73.8551, 41.0452)),
  outlet(7405, 'Harbor Museum', null, addressOf('1 Pier Head', '10987', -73.8688, 41.0369)),
  // More than 15 kilometers away: one has to zoom out.
  outlet(7406, 'Turnpike Cellars', LIQUOR, addressOf('800 Old Turnpike', '10992', -74.0702, 41.1204)),
  outlet(7407, 'The Far Lamp', BAR, addressOf('12 Lake Road', '10993', -73.6602, 41.0704)),
];

/** Bars and shops of a whole county, in a spiral around the harbour. */
const COUNTY: readonly Outlet[] = Array.from({ length: 500 }, (_, index) => {
  // The square root keeps the outlets about equally dense: the first lies 0.005 degrees out, the
  // last, number 500, about 0.112.
  const distance = 0.005 * Math.sqrt(index + 1);
  // The 0.75 makes up for the shorter degrees of longitude, so that the spiral looks round on a
  // map.
  const [longitude, latitude] = [
    -73.8712 + distance * Math.cos(index * 2.4),
    41.0391 + distance * Math.sin(index * 2.4) * 0.75,
  ];
  // Kinds take turns: No. 1 is a bottle shop, No. 2 a bar, No. 3 a kitchen, No. 4 a bottle shop
  // again.
  const [kind, name] = (
    [
      [LIQUOR, 'Bottle Shop'],
      [BAR, 'Bar'],
      [RESTAURANT, 'Kitchen'],
    ] as const
  )[index % 3]!;
  // Ids run from 7501 to 8000, clear of the hand-written outlets from 7401 on.
  return outlet(
    7501 + index,
    `${name} No. ${index + 1}`,
    kind,
    addressOf(`${index + 1} County Road`, '10995', longitude, latitude),
  );
});

export const SUPPLIERS: readonly Supplier[] = [
  { id: '7301', name: 'Thimblerigg', productIds: ['6211', '6212', '6252', '6115'], outlets: AROUND_THE_HARBOR },
  { id: '7302', name: 'Pale Fathom', productIds: ['6221', '6222'], outlets: [...STORES, ...COUNTY] },
];

export const findSupplier = (id: string): Supplier | undefined => SUPPLIERS.find((supplier) => supplier.id === id);

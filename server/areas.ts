import { accounts } from './accounts';
import { assistant } from './assistant';
import { billing } from './billing';
import { carts } from './carts';
import { checkout } from './checkout';
import { clubs } from './clubs';
import { content } from './content';
import { engagement } from './engagement';
import { events } from './events';
import { forms } from './forms';
import { orders } from './orders';
import type { PageAction, PageRoute } from './pages/page';
import { payments } from './payments';
import { phone } from './phone';
import { products } from './products';
import type { ApiRoutes } from './rest/api';
import { search } from './search';
import { showcase } from './showcase';
import { sites } from './sites';
import { stores } from './stores';
import { trouble } from './trouble';

/** One subject of the platform, in a folder of its own together with its records. */
export interface Area {
  /** Each adds some of the calls under `/api/v1/`. */
  readonly calls: readonly ((api: ApiRoutes) => void)[];
  readonly pages?: readonly PageRoute[];
  /** What the forms of its pages send. */
  readonly actions?: readonly PageAction[];
  /** Style sheets of its pages. */
  readonly styles?: readonly string[];
}

/** Asked in this order, calls and pages alike: a path with fixed words stands before one that takes any word. */
export const AREAS: readonly Area[] = [
  search,
  accounts,
  carts,
  checkout,
  orders,
  payments,
  billing,
  clubs,
  products,
  stores,
  content,
  engagement,
  events,
  forms,
  assistant,
  showcase,
  phone,
  sites,
  trouble,
];

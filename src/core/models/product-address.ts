import { safeAddress } from '../../shared/leave-page';
import { SHOP_PAGE, storeOrigin } from '../../shared/store-pages';
import { chooseOption } from './option-choice';
import type { ProductRecord } from './product-record';

/** The page of a product; none on the phone app's page, which is opened from local files. */
export function productAddress(product: ProductRecord, origin: string | undefined = storeOrigin()): string | undefined {
  if (!origin?.startsWith('http')) return undefined;
  const { id, product_url_path, option = chooseOption(product) } = product;
  const path = product_url_path || option?.product_url_path;
  if (path) return origin + SHOP_PAGE + path;
  const address = option?.product_url;
  if (address) return safeAddress(address) && address;
  const page = new URL(SHOP_PAGE, origin);
  page.searchParams.set('product-id', String(id ?? ''));
  if (option?.option_id != null) page.searchParams.set('option-id', String(option.option_id));
  return page.href;
}

import { safeAddress } from '../../shared/leave-page';
import { SHOP_PAGE, storeOrigin } from '../../shared/store-pages';
import { chooseOption, namedDefault, storeOf } from './option-choice';
import type { Identifier, ProductRecord } from './product-record';
import { sameId } from './same-id';

/** The size or vintage, unless the product's page opens with it anyway, also once more has come or gone. */
function optionToName({ option, merchants, merchant_id }: ProductRecord): Identifier | undefined {
  const id = option?.option_id;
  const store = { merchants, merchant_id };
  const opened = [chooseOption(store), namedDefault(storeOf(store)?.product_options ?? [])];
  return id == null || opened.every((first) => sameId(id, first?.option_id)) ? undefined : id;
}

/** The page of a product; none on the phone app's page, which is opened from local files. */
export function productAddress(product: ProductRecord, origin: string | undefined = storeOrigin()): string | undefined {
  if (!origin?.startsWith('http')) return undefined;
  const { id, product_url_path, option = chooseOption(product) } = product;
  if (product_url_path) {
    const optionId = optionToName(product);
    const query =
      optionId === undefined
        ? ''
        : `${product_url_path.includes('?') ? '&' : '?'}option-id=${encodeURIComponent(optionId)}`;
    return origin + SHOP_PAGE + product_url_path + query;
  }
  if (option?.product_url_path) return origin + SHOP_PAGE + option.product_url_path;
  const address = option?.product_url;
  if (address) return safeAddress(address) && address;
  const page = new URL(SHOP_PAGE, origin);
  page.searchParams.set('product-id', String(id ?? ''));
  if (option?.option_id != null) page.searchParams.set('option-id', String(option.option_id));
  return page.href;
}

import type { CartContent } from './frame-calls';

interface Cart {
  readonly products: CartContent['products'];
  readonly sub_total?: number;
}

interface Carts {
  getCompressedCart(): Readonly<Record<string, Cart>>;
  onChange(callback: () => unknown): unknown;
}

/** What all carts hold together. */
export function contentOf(carts: Pick<Carts, 'getCompressedCart'>): CartContent {
  const all = Object.values(carts.getCompressedCart());
  const total = all.reduce((sum, { sub_total = 0 }) => sum + sub_total, 0);
  return { products: all.flatMap(({ products }) => products), sub_total: Math.round(total * 100) / 100 };
}

const piecesIn = (carts: Carts): number =>
  contentOf(carts).products.reduce((sum, { quantity = 0 }) => sum + quantity, 0);

/**
 * Tells of what the shopper puts into the cart or takes out in this window, once the server has it. The carts also change
 * because somebody signs in or has ordered, which is neither.
 */
export function tellOfCart(
  carts: Carts,
  tell: (news: 'addToCart' | 'removeFromCart', content: CartContent) => unknown,
): void {
  let before = piecesIn(carts);
  let isAsked = false;
  for (const event of ['QZ_addToCart', 'QZ_removeFromCart']) window.addEventListener(event, () => (isAsked = true));
  carts.onChange(() => {
    const now = piecesIn(carts);
    if (now === before) return;
    if (isAsked) tell(now > before ? 'addToCart' : 'removeFromCart', contentOf(carts));
    isAsked = false;
    before = now;
  });
}

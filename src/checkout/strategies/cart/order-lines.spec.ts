/*
 * Checks that a selected extra survives the way from the cart through the server's answer into the
 * order lines.
 */
import { expect, it } from 'vitest';
import { Product } from '../../../core/models/product';
import { openCart, sampleProduct } from '../../../core/testing';
import { cartsOf } from '../../../kit/state/carts-of';
import { orderLines } from './order-lines';

it('names extras by the keys under which the store charges for them, also after its answer', async () => {
  const engraving = { id: 71, title: 'Engraving', fee: 12 };
  const gin = sampleProduct('Gin', { product_modifiers: [engraving] });
  const { manager, server } = await openCart([gin]);
  const option = { ...gin.merchants![0]!.product_options![0], selected_product_modifiers: [engraving] };
  manager.addToCart({ product: new Product({ ...gin, option }), quantity: 1 });
  // The lines are read only after the server has calmed down, so the test covers the answered
  // cart. The numeric id 71 must then appear as the text key '71'.
  await server.calm();
  const [line] = orderLines(cartsOf(manager.cartContent).products);
  expect(line!.product.product_modifiers).toMatchObject([{ key: '71', title: 'Engraving' }]);
});

import { inject } from '@angular/core';
import { VornNetService } from '../../rest/vorn-net.service';
import { type ContentLine, indexed } from '../contents/cart-lines';
import { CartReader } from './cart-reader';

/** Makes the call that puts lines in the place of all that a cart holds, past the page's copy of it. */
export function cartReplacement() {
  const reader = inject(CartReader);
  const vornNet = inject(VornNetService);
  return (key: string, lines: readonly ContentLine[]) =>
    vornNet.cartSync.update({
      actualEntity: reader.actualEntity,
      actions: [{ action: 'syncEntireCart', cart_id: 'new', cart_type: key }],
      cartContent: indexed(lines),
      cartId: 'new',
      merchantId: key.split('-')[0],
      cartType: key,
    });
}

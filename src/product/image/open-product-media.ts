import type { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { Product } from '../../core/models/product';

/** The addresses of all pictures of the current option, or else of the product, the first one first. */
export function mediaAddresses(product: Product): string[] {
  const own = product.optionDisplayData.images ?? product.images;
  return [own?.primary, ...(own?.more_images ?? [])].flatMap((picture) => picture?.['original'] ?? []);
}

/**
 * Shows all pictures of a product over the page. A product without any has nothing to open.
 *
 * @param share how much of the window they take, in per cent of its width and height
 */
export async function openProductMedia(dialogs: DialogOpener, product: Product, share = 100): Promise<void> {
  if (!mediaAddresses(product).length) return;
  await dialogs.open(() => import('./product-media-modal.component').then((m) => m.ProductMediaModalComponent), {
    data: { product },
    panelClass: 'qz-product-media-dialog',
    width: `${share}vw`,
    maxWidth: `${share}vw`,
    height: `${share}vh`,
    ariaLabel: `Pictures of ${product.name}`,
  });
}

import type { DialogOpener } from '../../core/dialogs/dialog-opener';
import type { Product } from '../../core/models/product';

/** The addresses of all pictures of the current option, or else of the product, the first one first. */
export function mediaAddresses(product: Product): string[] {
  const own = product.optionDisplayData.images ?? product.images;
  return [own?.primary, ...(own?.more_images ?? [])].flatMap((picture) => picture?.['original'] ?? []);
}

/** Shows all pictures of a product over the whole window. A product without any has nothing to open. */
export async function openProductMedia(dialogs: DialogOpener, product: Product): Promise<void> {
  if (!mediaAddresses(product).length) return;
  await dialogs.open(() => import('./product-media-modal.component').then((m) => m.ProductMediaModalComponent), {
    data: { product },
    panelClass: 'qz-product-media-dialog',
    width: '100vw',
    maxWidth: '100vw',
    height: '100vh',
    ariaLabel: `Pictures of ${product.name}`,
  });
}

import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { Product, type ProductRecord } from '../../core/models/product';
import { show } from '../../core/testing';
import { defaultPictureClass } from './default-pictures';
import { pictureAddress } from './picture-address';
import { ProductImageComponent } from './product-image.component';

/**
 * The size is only a fragment behind the same drawing, so each size loads without a server and
 * still has an address of its own to compare. Encoding the markup keeps any "#" in it from
 * starting the fragment early.
 */
const drawing = (colour: string, size: string) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="80"><rect width="60" height="80" fill="${colour}"/></svg>`,
  )}#${size}`;
const pictures = (colour: string) =>
  Object.fromEntries(['thumbnail', 'large', 'original'].map((size) => [size, drawing(colour, size)]));

/**
 * The extra fields are spread last and replace whole entries: passing images drops all the default
 * sizes.
 */
const wine = (colour: string, fields: object = {}): ProductRecord => ({
  id: colour,
  name: `${colour} wine`,
  views: ['wine'],
  images: { primary: pictures(colour) },
  ...fields,
});

it('finds the address of a size: chosen picture, option, product, and else by the large one', () => {
  const own = { thumbnail: '/t/1', medium: '/m/1', large: '/large/1' };
  // The empty thumbnail counts as missing, so that size falls back to the product's own "/t/1".
  const option = { option_display_data: { images: { primary: { large: '/large/2', thumbnail: '' } } } };
  const product = new Product({ images: { primary: own }, merchants: [{ product_options: [option] }] });
  // "larger" is not among the product's own sizes, so it is built from the option's large address:
  // "/large/2" becomes "/larger/2".
  expect(['large', 'medium', 'thumbnail', 'larger'].map((size) => pictureAddress(product, size))).toEqual([
    '/large/2',
    '/m/1',
    '/t/1',
    '/larger/2',
  ]);
  expect(pictureAddress(product, 'medium', { large: '/large/3', medium: '/m/3' })).toBe('/m/3');
  // A chosen picture never falls back to the option or the product; a size it lacks is derived
  // from its own large address.
  expect(pictureAddress(product, 'small', { large: '/large/3' })).toBe('/small/3');
  expect(pictureAddress(new Product({}), 'large')).toBeUndefined();
});

// The rows follow the order of precedence: stock components, then the trimmed unit, the category
// and the views. "bottle" is no known name, so the views decide. Underscores become hyphens, an
// empty category is skipped, and "Wine" fails because case counts.
it.each<[string, ProductRecord]>([
  ['wine', { views: ['wine'], merchants: [{ product_options: [{ option_params: { size: { unit: 'bottle' } } }] }] }],
  ['can', { views: ['wine'], merchants: [{ product_options: [{ option_params: { size: { unit: ' can ' } } }] }] }],
  ['combo', { views: ['wine'], merchants: [{ product_options: [{ stock_components: [{}] }] }] }],
  ['soft-drinks', { basic_category: 'soft_drinks' }],
  ['red', { basic_category: ['', 'red'], views: ['wine'] }],
  ['product', { basic_category: 'Wine' }],
])('stands a %s in for a missing picture', (name, record) => {
  expect(defaultPictureClass(new Product(record))).toBe(`default-${name}-image`);
});

const product = signal<ProductRecord>({});
const preview = signal<string | undefined>(undefined);
const canZoom = signal(false);

@Component({
  selector: 'qz-place',
  imports: [ProductImageComponent],
  template: `<div style="position: relative; width: 200px; height: 200px">
    <qz-product-image
      [product]="product()"
      [preloadImageSize]="preview()"
      [withZoom]="canZoom()"
      (isZoomedChange)="zoomed($event)"
    />
  </div>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PlaceComponent {
  protected readonly product = product;
  protected readonly preview = preview;
  protected readonly canZoom = canZoom;
  /**
   * Made anew with each host component, so calls do not carry over between tests.
   */
  readonly zoomed = vi.fn();
}

const image = () => page.getByRole('img', { name: /wine image/ });
/**
 * Looked up afresh at each call, so it gives the element that is in the page at that moment.
 */
const placeholder = () => document.querySelector<HTMLElement>('.qz-placeholder-image')!;

beforeEach(() => {
  product.set({});
  preview.set(undefined);
  canZoom.set(false);
});

describe('the picture', () => {
  it('gives way to the drawing of the category when it is missing or broken, and comes back', async () => {
    show(PlaceComponent);
    product.set(wine('red'));
    await expect.element(image()).toHaveClass('loaded');
    // The computed style proves that the rules written by addDefaultPictures reach the element,
    // not just that the class is set.
    expect(getComputedStyle(placeholder()).backgroundImage).toContain('images/default_wine_image.svg');

    // The data is no valid PNG, so the browser reports an error and the class "loaded" passes back
    // to the drawing, now that of the new category.
    product.set(wine('white', { images: { primary: { large: 'data:image/png,broken' } }, views: ['beer'] }));
    await expect.element(placeholder()).toHaveClass('loaded');
    expect(placeholder().className).toMatch(/default-beer-image/);
    expect(placeholder().className).not.toMatch(/default-wine-image/);

    product.set(wine('rose'));
    await expect.element(placeholder()).not.toHaveClass('loaded');
  });

  it('shows a preview first, and never the large picture of the product before', async () => {
    preview.set('thumbnail');
    show(PlaceComponent);
    product.set(wine('red'));
    await expect.element(image()).toHaveAttribute('src', drawing('red', 'large'));

    // The large address is not expected to arrive, so the preview has to stay.
    product.set(wine('blue', { images: { primary: { thumbnail: drawing('blue', 'small'), large: '/never' } } }));
    await expect.element(image()).toHaveAttribute('src', drawing('blue', 'small'));
    // Taken before the product changes, as this hidden image loads the awaited address behind the
    // preview.
    const late = document.querySelector('img[hidden]')!;
    product.set(wine('green'));
    // Fired before anything is awaited, so the element still carries "/never". The component
    // records that address as arrived, but it differs from the green one's large address and
    // cannot end its preview.
    late.dispatchEvent(new Event('load'));
    await expect.element(image()).toHaveAttribute('src', drawing('green', 'large'));
  });
});

describe('the zoom', () => {
  it('opens in place on wide windows, and ends when the pointer leaves', async () => {
    canZoom.set(true);
    const { zoomed } = show(PlaceComponent).component;
    // The retry covers the time before the first rendering, when there is no placeholder to click.
    // Without an address canZoom is false, so the click must not emit anything.
    await vi.waitFor(() => placeholder().click());
    expect(zoomed, 'without a picture').not.toHaveBeenCalled();
    product.set(wine('red'));
    await image().click();
    await expect.element(image()).toHaveAttribute('src', drawing('red', 'original'));
    expect(zoomed).toHaveBeenLastCalledWith(true);
    // A pointerleave event does not bubble, so it is sent to the host element itself, where the
    // listener sits.
    document.querySelector('.qz-product-picture')!.dispatchEvent(new PointerEvent('pointerleave'));
    await expect.element(image()).toHaveAttribute('src', drawing('red', 'large'));
    expect(zoomed).toHaveBeenLastCalledWith(false);
  });

  it('opens all pictures over the whole window on narrow ones', async () => {
    // At this width the click opens the dialog and returns before the zoom is set, which is why no
    // zoom event may come at the end.
    await page.viewport(600, 700);
    canZoom.set(true);
    const { zoomed } = show(PlaceComponent).component;
    // The empty record has no original and is left out, so the addresses are red, then blue, and
    // number 2 is the blue one.
    const more = { images: { primary: pictures('red'), more_images: [pictures('blue'), {}] } };
    product.set(wine('red', more));
    await image().click();
    await page.getByRole('button', { name: 'Showcased product image number 2' }).click();
    const shown = page.getByRole('img', { name: 'Showcased product image', exact: true });
    await expect.element(shown).toHaveAttribute('src', drawing('blue', 'original'));
    await page.getByRole('button', { name: 'Close image showcase modal' }).click();
    await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
    expect(zoomed).not.toHaveBeenCalled();
  });
});

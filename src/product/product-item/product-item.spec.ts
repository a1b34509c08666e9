/*
 * Renders the product card in a real browser page and checks how it opens the product, what it
 * shows under different configurations, and what it reports. The red helper builds the product,
 * open renders it, and wrapper and part find pieces of the result. Opening a product and sending
 * statistics are mocks shared by all tests, so they are cleared before each one, and the page
 * configuration and the providers are set up before anything is rendered.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Outcome } from '../../core/state/outcome';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { ProductOptionRecord, ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { openPage, sampleProduct, show, stockUnit } from '../../core/testing';
import { ProductItemFavoriteComponent } from '../card-parts/product-item-favorite.component';
import { ProductItemRatingComponent } from '../card-parts/product-item-rating.component';
import { ProductPriceComponent } from '../card-parts/product-price.component';
import { ProductImageComponent } from '../image/product-image.component';
import { ProductItemComponent } from './product-item.component';

const openProduct = vi.fn();
const sendEventStat = vi.fn(() => Outcome.of({}));

/**
 * Tests rely on the id 7 and the rating 4.5; the given fields are spread last and so can replace
 * both.
 */
const red = (option: ProductOptionRecord | ProductOptionRecord[] = {}, fields: ProductRecord = {}) =>
  sampleProduct('House Red', option, { id: 7, product_rating: 4.5, ...fields });

function open(product: ProductRecord) {
  const productClickEmitter = vi.fn();
  const card = show(ProductItemComponent, { product, productClickEmitter });
  // A fixed size keeps the layout the same from test to test. The test of the card's own width has
  // to take this style away again.
  card.element.style.cssText = 'display: block; width: 220px; height: 330px';
  return { ...card, productClickEmitter };
}

const wrapper = () => page.getByRole('group', { name: 'Open Product Page of House Red' });
/**
 * Searches the whole document and returns the first match or null, without waiting; tests
 * therefore await something visible before they use it.
 */
const part = (selector: string) => document.querySelector<HTMLElement>(selector);

beforeEach(() => {
  // Clearing forgets the recorded calls but keeps the implementation, so sendEventStat still
  // returns its Outcome.
  openProduct.mockClear();
  sendEventStat.mockClear();
  // Favorites and rating are hidden unless the configuration asks for them, so the default page
  // turns both on.
  openPage({ productItemDisplayConfig: { showFavorite: true, showRating: true } });
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementActionsService, useValue: { openProduct, showMessage: vi.fn() } },
      {
        provide: VornNetService,
        useValue: { sendEventStat, updateProductListItem: () => Outcome.of({}), on: () => Outcome.of([]) },
      },
    ],
  });
});

describe('the way to the product', () => {
  it('opens by a click anywhere and by key, but not by the controls on the card', async () => {
    const { productClickEmitter } = open(red());
    await page.getByRole('heading', { name: 'House Red' }).click();
    expect(productClickEmitter).toHaveBeenCalledExactlyOnceWith('click');
    expect(openProduct).toHaveBeenCalledTimes(1);

    // Enter opens the product only when the wrapper itself has the focus, because wrapperEntered
    // compares the target with the element that listens.
    (wrapper().element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    expect(openProduct).toHaveBeenCalledTimes(2);

    // The click on the heart leaves the focus on that button, so the Enter that follows goes to it
    // too. The count staying at 2 covers both the click and the key.
    await page.getByRole('button', { name: 'Add to Favorites' }).click();
    await userEvent.keyboard('{Enter}');
    expect(openProduct).toHaveBeenCalledTimes(2);
  });

  it('says to what each link and control belongs', async () => {
    open(red());
    await expect.element(page.getByRole('link', { name: 'House Red image Product rating is 4.5' })).toBeVisible();
    // The buttons have the same names on every card, so the description has to tell which product
    // they belong to.
    for (const name of ['Add to Cart', 'Add to Favorites']) {
      await expect.element(page.getByRole('button', { name })).toHaveAccessibleDescription('House Red');
    }
  });

  it('leaves clicks that ask for another tab to the browser', async () => {
    const { element } = open(red());
    await expect.element(wrapper()).toBeVisible();
    const link = element.querySelector<HTMLAnchorElement>('a.qz-product-top-wrapper')!;
    expect(link.href).toContain('/shop?product-id=7');

    const cancelled: boolean[] = [];
    // Added after the card has rendered, this listener sees whether the card has already cancelled
    // the click. It then cancels the click itself, so that the browser does not follow the link
    // and leave the test page.
    wrapper()
      .element()
      .addEventListener('click', (event) => {
        cancelled.push(event.defaultPrevented);
        event.preventDefault();
      });
    for (const ctrlKey of [false, true]) {
      // The event must bubble to reach the wrapper and be cancelable for defaultPrevented to
      // change. Dispatching runs the listeners at once, so the list is complete after the loop.
      link.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, ctrlKey }));
    }
    // The plain click is cancelled and opens the product through the card; the one with Ctrl is
    // left alone, which is why openProduct has one call.
    expect(cancelled).toEqual([true, false]);
    expect(openProduct).toHaveBeenCalledTimes(1);
  });
});

describe('what the card shows', () => {
  it('offers nothing of a product that is not for sale', async () => {
    // A price of 0 takes the product off sale. Price, heart and cart depend on that, but the
    // rating only follows the configuration and stays.
    open(red({ price: 0 }));
    await expect.element(wrapper()).toHaveClass('hidden-cart');
    expect(['.qz-product-price', '.qz-favorite-button', 'qz-product-item-cart'].map(part)).toEqual([null, null, null]);
    expect(part('.qz-product-rating')).not.toBeNull();
  });

  it('keeps its cart, rating and heart as the store has configured them, and follows it', async () => {
    open(red());
    await expect.element(page.getByText('4.5')).toBeVisible();
    expect(part('qz-product-item-cart')).not.toBeNull();
    // The new configuration no longer asks for rating and heart, so both fall back to hidden,
    // while the portfolio mode removes the cart. The card is not rendered again by the test and
    // must follow by itself.
    openPage({ behaviorConfig: { reflect_price_on_portfolio_mode: true } });
    await expect.element(wrapper()).toHaveClass('hidden-cart');
    expect(['.qz-product-rating', '.qz-favorite-button'].map(part)).toEqual([null, null]);
  });

  it('names options and brand, and counts purchases in the units of the trade', async () => {
    const option = {
      additional_properties: { brands: 'Pellworth' },
      option_params: { size: { quantity: 750, measure: 'ml', unit: 'bottle' } },
      price: 12,
      units_of_measure: [stockUnit('Bottle', 1), stockUnit('Case', 12)],
    };
    const { give } = open(
      red(option, { quantity: 24, history_count: 3, ordering_status_metadata: { confirmed_quantity: 5 } }),
    );
    await expect.element(page.getByText('x2 / Cases')).toBeVisible();
    await expect.element(page.getByText('X5')).toBeVisible();
    // Line breaks and indents in the markup are reduced to single spaces before the comparison.
    expect(part('.qz-options-line')!.textContent.replace(/\s+/g, ' ').trim()).toBe('750 mL Bottle Pellworth');

    give({ product: red(option, { history_count: 0 }) });
    await expect.element(part('.qz-price-line')).toHaveTextContent('$12.00 / Bottle');
    give({ product: red({ stock_unit: undefined }, { history_count: 3 }) });
    // The exact match refuses a longer text, such as a count followed by a unit.
    await expect.element(page.getByText('x3', { exact: true })).toBeVisible();
    // An empty product leaves the one before in place, so the wrapper is still found under the
    // name "House Red".
    give({ product: null });
    await expect.element(wrapper()).toBeVisible();
  });
});

describe('picture, rating, price and heart', () => {
  // Pairs each component with the selector of the element it draws, which is the same on the card
  // and alone.
  const PARTS: readonly (readonly [Type<unknown>, string])[] = [
    [ProductImageComponent, '.qz-product-picture'],
    [ProductItemRatingComponent, '.qz-product-rating'],
    [ProductPriceComponent, '.qz-product-price'],
    [ProductItemFavoriteComponent, '.qz-favorite-button'],
  ];
  // A data address lets the picture load without any request to a server.
  const drawing = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>')}`;
  const pictures = { images: { primary: { large: drawing } } };
  // Sorts the attributes inside a tag, so that a different order alone does not count as a
  // difference.
  const inOrder = (_: string, tag: string, attributes: string) =>
    `<${tag} ${attributes
      .match(/[\w-]+="[^"]*"/g)
      ?.sort()
      .join(' ')}>`;
  // Comments are removed and whitespace is reduced, since Angular leaves comment nodes in the page
  // that differ with the surrounding template. What remains is the label and markup that matter.
  const markupOf = ({ ariaLabel, innerHTML }: Element) =>
    `${ariaLabel}: ${innerHTML
      .replace(/<!--.*?-->/g, '')
      .replace(/\s+/g, ' ')
      .replace(/<([\w-]+)([^>]*)>/g, inOrder)}`;

  it('shows the picture once it has arrived', async () => {
    open(red({}, pictures));
    await expect.element(page.getByRole('img', { name: 'House Red image' })).toHaveClass('loaded');
    await expect.element(page.getByRole('link', { name: /^House Red .* 4\.5$/ })).toBeVisible();
  });

  it.each<[string, ProductRecord]>([
    ['a discount', red({ original_price: 25 }, { ...pictures, customer_favorite: true })],
    ['nothing to show', red({}, { product_rating: 0 })],
    ['a range of prices', red([{ price: 10 }, { price: 25 }])],
  ])('are the same on the card and alone, with %s', async (_, product) => {
    open(product);
    // Card and single components stand in the same document, so each selector should match exactly
    // twice.
    for (const [component] of PARTS) show(component, { product });
    for (const [, selector] of PARTS) {
      const markups = () => Array.from(document.querySelectorAll(selector), markupOf);
      // Comparing the list with its own swapped copy passes only for two equal entries. With none,
      // one or three matches the lengths differ, so a part that is absent cannot pass unnoticed.
      await vi.waitFor(() => expect(markups()).toEqual([markups()[1], markups()[0]]));
    }
  });
});

it('has a width of its own where the page leaves the choice to it', async () => {
  const { element } = open(red());
  element.removeAttribute('style');
  const place = document.body.appendChild(document.createElement('div'));
  // A floated box shrinks to its content, so the measured width comes from the card and not from
  // the page around it.
  place.style.float = 'left';
  place.append(element);
  await expect.element(wrapper()).toBeVisible();
  expect(element.offsetWidth).toBe(220);
  // The box was added to the body by hand and has to be taken out the same way.
  place.remove();
});

describe('the report of who saw it', () => {
  const ranked = (ostrel_rank: number): ProductOptionRecord => ({
    ostrel_rank,
    product_id: 7,
    merchant_id: 412,
    option_display_data: { name: 'House Red' },
  });

  it('goes out once for options of high rank, with the range of prices', async () => {
    // The second option has no rank but still counts for the range of prices: 10 and 25 become the
    // minimum and maximum, while the reported option is 71.
    const second = { option_id: 72, price: 25 };
    const options = [{ option_id: 71, price: 10, ...ranked(12) }, second];
    open(red(options));
    const report = { id: 7, option_id: 71, name: 'House Red', min_price: 10, max_price: 25, merchant_id: 412 };
    // The report is not sent at once, so the check is repeated until it holds.
    await vi.waitFor(() =>
      expect(sendEventStat).toHaveBeenCalledExactlyOnceWith('ContainersWidget', 'product_card_viewed', report),
    );
  });

  it('stays away for others', async () => {
    // Just below the 12 that is reported in the test before.
    open(red(ranked(11.9)));
    await expect.element(wrapper()).toBeVisible();
    // A call that must not happen cannot be waited for, so real time passes first to let a late
    // report show up.
    await new Promise((later) => setTimeout(later, 300));
    expect(sendEventStat).not.toHaveBeenCalled();
  });
});

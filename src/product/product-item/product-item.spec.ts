import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Outcome } from '../../core/state/outcome';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import '../../core/configuration/global-config';
import type { GlobalConfig } from '../../core/configuration/global-config';
import type { ProductOptionRecord, ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ProductItemComponent } from './product-item.component';

const openProduct = vi.fn();
const sendEventStat = vi.fn(() => Outcome.of({}));
const unit = (name: string, pieces: number) => ({
  unit_name: name,
  plural_unit_name: `${name}s`,
  base_unit_name: 'Bottle',
  num_of_base_units: pieces,
});

const red = (option: ProductOptionRecord, fields: object = {}): ProductRecord => ({
  id: 7,
  name: 'House Red',
  product_rating: 4.5,
  merchants: [{ merchant_id: 412, product_options: [{ option_id: 71, price: 12, quantity: 5, ...option }] }],
  ...fields,
});

function show(product: ProductRecord) {
  const card = TestBed.createComponent(ProductItemComponent);
  const element = card.nativeElement as HTMLElement;
  element.style.cssText = 'display: block; width: 220px; height: 330px';
  document.body.append(element);
  card.componentRef.setInput('product', product);
  const clicked = vi.fn();
  card.componentInstance.productClickEmitter.subscribe(clicked);
  return { card, element, clicked };
}

const wrapper = () => page.getByRole('group', { name: 'Open Product Page of House Red' });
const part = (selector: string) => document.querySelector<HTMLElement>(selector);

beforeEach(() => {
  openProduct.mockClear();
  sendEventStat.mockClear();
  window.qzGlobalConfig = { productItemDisplayConfig: { showFavorite: true, showRating: true } } as GlobalConfig;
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

afterEach(() => {
  TestBed.resetTestingModule();
  window.qzGlobalConfig = {};
});

describe('the way to the product', () => {
  it('opens by a click anywhere and by key, but not by the controls on the card', async () => {
    const { clicked } = show(red({}));
    await page.getByRole('heading', { name: 'House Red' }).click();
    expect(clicked).toHaveBeenCalledExactlyOnceWith('click');
    expect(openProduct).toHaveBeenCalledTimes(1);

    (wrapper().element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    expect(openProduct).toHaveBeenCalledTimes(2);

    await page.getByRole('button', { name: 'Add to Favorites' }).click();
    await userEvent.keyboard('{Enter}');
    expect(openProduct).toHaveBeenCalledTimes(2);
  });

  it('leaves clicks that ask for another tab to the browser', async () => {
    const { element } = show(red({}));
    await expect.element(wrapper()).toBeVisible();
    const link = element.querySelector<HTMLAnchorElement>('a.qz-product-top-wrapper')!;
    expect(link.href).toContain('/shop?product-id=7');

    const cancelled: boolean[] = [];
    wrapper()
      .element()
      .addEventListener('click', (event) => {
        cancelled.push(event.defaultPrevented);
        event.preventDefault();
      });
    for (const ctrlKey of [false, true]) {
      link.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, ctrlKey }));
    }
    expect(cancelled).toEqual([true, false]);
    expect(openProduct).toHaveBeenCalledTimes(1);
  });
});

describe('what the card shows', () => {
  it('offers nothing of a product that is not for sale', async () => {
    show(red({ price: 0 }));
    await expect.element(wrapper()).toHaveClass('hidden-cart');
    expect(['qz-product-price', 'qz-product-item-favorite', 'qz-product-item-cart'].map(part)).toEqual([
      null,
      null,
      null,
    ]);
    expect(part('qz-product-item-rating')).not.toBeNull();
  });

  it('keeps its cart, rating and heart as the store has configured them, and follows it', async () => {
    show(red({}));
    await expect.element(page.getByText('4.5')).toBeVisible();
    expect(part('qz-product-item-cart')).not.toBeNull();
    window.qzGlobalConfig = { behaviorConfig: { reflect_price_on_portfolio_mode: true } } as GlobalConfig;
    await expect.element(wrapper()).toHaveClass('hidden-cart');
    expect(['qz-product-item-rating', 'qz-product-item-favorite'].map(part)).toEqual([null, null]);
  });

  it('names options and brand, and counts purchases in the units of the trade', async () => {
    const option = {
      additional_properties: { brands: 'Pellworth' },
      option_params: { size: { quantity: 750, measure: 'ml', unit: 'bottle' } },
      stock_unit: unit('Bottle', 1),
      units_of_measure: [unit('Bottle', 1), unit('Case', 12)],
    };
    const { card } = show(
      red(option, { quantity: 24, history_count: 3, ordering_status_metadata: { confirmed_quantity: 5 } }),
    );
    await expect.element(page.getByText('x2 / Cases')).toBeVisible();
    await expect.element(page.getByText('X5')).toBeVisible();
    expect(part('.options-line')!.textContent.replace(/\s+/g, ' ').trim()).toBe('750 mL Bottle Pellworth');

    card.componentRef.setInput('product', red(option, { history_count: 0 }));
    await expect.element(part('.price-line')).toHaveTextContent('$12.00 / Bottle');
    card.componentRef.setInput('product', red({}, { history_count: 3 }));
    await expect.element(page.getByText('x3', { exact: true })).toBeVisible();
    card.componentRef.setInput('product', null);
    await expect.element(wrapper()).toBeVisible();
  });
});

it('has a width of its own where the page leaves the choice to it', async () => {
  const { element } = show(red({}));
  element.removeAttribute('style');
  const place = document.body.appendChild(document.createElement('div'));
  place.style.float = 'left';
  place.append(element);
  await expect.element(wrapper()).toBeVisible();
  expect(element.offsetWidth).toBe(220);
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
    const second = { option_id: 72, price: 25 };
    const product = red({});
    const options = [{ option_id: 71, price: 10, ...ranked(12) }, second];
    show({ ...product, merchants: [{ merchant_id: 412, product_options: options }] });
    const report = { id: 7, option_id: 71, name: 'House Red', min_price: 10, max_price: 25, merchant_id: 412 };
    await vi.waitFor(() =>
      expect(sendEventStat).toHaveBeenCalledExactlyOnceWith('ContainersWidget', 'product_card_viewed', report),
    );
  });

  it('stays away for others', async () => {
    show(red(ranked(11.9)));
    await expect.element(wrapper()).toBeVisible();
    await new Promise((later) => setTimeout(later, 300));
    expect(sendEventStat).not.toHaveBeenCalled();
  });
});

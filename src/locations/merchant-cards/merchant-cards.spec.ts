/*
 * Runs the full store card and the dragging of a card in a real browser. The first two tests show
 * the card alone and look at its links, its hours, its products and the requests it sends. The
 * last one sets the card into a small host with a drag handle and moves it by pointer, click and
 * key, as the two must work together there.
 */
import { Component, signal } from '@angular/core';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { listedStore } from '../store/listed-store';
import { MerchantCardDraggerDirective } from './merchant-card-dragger.directive';
import { MerchantCardFullComponent } from './merchant-card-full.component';

const times = { opening: '00:00', closing: '23:59' };
/**
 * Open all day on every weekday, so that the outcome doesn't depend on when the tests run.
 */
const business_hours = { sun: times, mon: times, tue: times, wed: times, thu: times, fri: times, sat: times };
/**
 * Name, phone and mail carry characters that mean something in markup or in a link. They have to
 * come out as plain text or be encoded.
 */
const store = {
  id: 7,
  name: 'Corner <b>Wines</b>',
  phone_number: '212.555.1234;ext=9',
  display_email: 'a@b.example?bcc=x@y.example',
  business_hours,
};

it('tells how to reach a store and when it is open, in links that do only what they say', async () => {
  openPage();
  const { element, give } = show(MerchantCardFullComponent, { merchant: listedStore(store) });
  await expect.element(page.getByRole('heading', { name: 'Corner <b>Wines</b>' })).toBeVisible();
  const links = [...element.querySelectorAll('a')].map((link) => link.getAttribute('href'));
  // The comparison covers every link of the card in order, so an additional one fails as well. The
  // question mark and the equals sign of the mail are encoded, which keeps "bcc" a part of the
  // address instead of a field of its own.
  expect(links).toEqual(['tel:21255512349', 'mailto:a@b.example%3Fbcc%3Dx@y.example']);
  const hours = page.getByRole('button', { name: 'Toggle store hours' });
  await expect.element(hours).toHaveAttribute('aria-expanded', 'true');
  await hours.click();
  // Another input renders the card again for the same store. The hours that were just folded must
  // not spring open through it.
  give({ isCurrent: true });
  await expect.element(page.getByText('Current', { exact: true })).toBeVisible();
  await expect.element(hours).toHaveAttribute('aria-expanded', 'false');
});

it('shows what a store has of the searched products, and changes no cart for it', async () => {
  openPage();
  const requests = recordRequests(() => success({ products: [{ id: 1, name: 'House Gin' }] }));
  const onOpenProduct = vi.fn();
  // The store lists two ids while the answer holds one product, so the "2 items" below can't stem
  // from the answer.
  const merchant = listedStore(store, [{ id: 1 }, { id: 2 }]);
  const { give } = show(MerchantCardFullComponent, { merchant, onOpenProduct });
  await expect.element(page.getByText('2 items')).toBeVisible();
  await page.getByRole('button', { name: 'House Gin' }).click();
  expect(onOpenProduct.mock.lastCall![0]).toMatchObject({ id: 1 });
  expect(page.getByRole('button', { name: 'Proceed To Checkout' }).query(), 'nobody leads there').toBeNull();
  give({ canCheckout: true, isCartEmpty: true });
  await expect.element(page.getByRole('button', { name: 'Proceed To Checkout' })).toBeDisabled();
  // Looking at products and opening one may read from the server but must not write to it.
  expect(requests.filter(({ method }) => method !== 'GET')).toEqual([]);
});

/**
 * The container begins 120 pixels down, as if below a header, and the closed card lies 258 pixels
 * lower within it. A drag by -60 must therefore set 258 - 60 = 198. Measured from the window it
 * would be 378 - 60 = 318, and the card would jump down.
 */
@Component({
  selector: 'qz-card-on-map',
  imports: [MerchantCardDraggerDirective, MerchantCardFullComponent],
  template: `<div style="position: absolute; inset: 120px 0 0; height: 400px; overflow: hidden">
    <div merchantCardDragger=".merchant-draggable-element" class="qz-card" [(open)]="open">
      <qz-merchant-card-full
        [merchant]="merchant"
        [canSelectStore]="true"
        [isOpen]="open()"
        (onSelectStore)="selected($event)"
      />
    </div>
  </div>`,
  styles: `
    .qz-card {
      height: 100%;
    }
    .card-closed {
      transform: translateY(258px);
    }
  `,
})
class CardOnMapComponent {
  readonly merchant = listedStore(store);
  readonly open = signal(false);
  readonly selected = vi.fn();
}

it('is drawn up and down by its top, below a header too, and toggles by key', async () => {
  openPage();
  const { element, component } = show(CardOnMapComponent);
  const name = page.getByRole('button', { name: 'Corner' });
  const handle = () => element.querySelector('.merchant-draggable-element')!;
  // Plays a whole drag and returns how far the handle had moved before the release, because the
  // release takes the inline transform away again.
  const drag = (way: number) => {
    const y = handle().getBoundingClientRect().top + 5;
    const fire = (type: string, clientY: number) =>
      handle().dispatchEvent(
        new PointerEvent(type, { pointerId: 1, isPrimary: true, button: 0, clientX: 50, clientY, bubbles: true }),
      );
    // The browser knows no active pointer for events made by a script and would throw here.
    vi.spyOn(Element.prototype, 'setPointerCapture').mockReturnValue();
    fire('pointerdown', y);
    fire('pointermove', y + way);
    const moved = handle().getBoundingClientRect().top + 5 - y;
    fire('pointerup', y + way);
    // A browser sends a click after the pointer is lifted. The directive has to ignore it after a
    // drag, or the card would toggle straight back.
    handle().dispatchEvent(new MouseEvent('click', { bubbles: true }));
    return moved;
  };
  await expect.element(name).toHaveAttribute('aria-expanded', 'false');
  expect(drag(-60), 'it follows the finger').toBeCloseTo(-60, 0);
  await expect.element(name).toHaveAttribute('aria-expanded', 'true');
  // Downward and beyond the 10 pixels that count as a drag, so the card closes.
  drag(40);
  await expect.element(name).toHaveAttribute('aria-expanded', 'false');
  (name.element() as HTMLElement).focus();
  // Enter on a button arrives as a click without any way travelled, which toggles the card.
  await userEvent.keyboard('{Enter}');
  await expect.element(name).toHaveAttribute('aria-expanded', 'true');

  await page.getByRole('button', { name: 'Select Store' }).click();
  expect(component.selected).toHaveBeenCalledOnce();
  // Choosing the store must not count as a click on the handle, so the card stays open.
  await expect.element(name).toHaveAttribute('aria-expanded', 'true');
});

/*
 * Mounts both badge components inside a card that is one big link, and drives them in a real
 * browser. The first test clicks and types on the group icons and reads what reaches
 * ElementActionsService, whose performActions is replaced so that no action runs. The second
 * changes the shared status signal and compares the drawn icon before and after. Product and
 * status stand outside the card, so a test can change what a mounted card shows.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { openPage, sampleProduct, show } from '../../core/testing';
import { OrderStatusIconComponent } from './order-status-icon.component';
import { ProductItemBadgeIconsComponent } from './product-item-badge-icons.component';

const status = signal('confirmed');
/**
 * Four groups, one more than the component shows. Index 0 gives the first one an empty label, so
 * its accessible name has to fall back to group_name. The onload attribute is there to be missed
 * in the drawn picture later on.
 */
const product = sampleProduct('Malt', {
  product_badge_icons: ['Peat & Smoke', 'Islands', 'Casks', 'Gifts'].map((group_name, index) => ({
    group_id: index,
    group_name,
    group_label: index ? `All ${group_name}` : '',
    group_name_slug: group_name.toLowerCase(),
    mini_badge_html: `<svg viewBox="0 0 9 9" onload="document.title = 'run'"><path d="M0 0h9v9z"/></svg>`,
  })),
});

@Component({
  selector: 'qz-sample-card',
  imports: [OrderStatusIconComponent, ProductItemBadgeIconsComponent],
  template: `<a href="#opened" (click)="opened()">
    <qz-product-item-badge-icons [product]="product" />
    <qz-order-status-icon [status]="status()" />
  </a>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class CardComponent {
  protected readonly product = product;
  protected readonly status = status;
  readonly opened = vi.fn();
}

it('opens a group from its icon, and not the card', async () => {
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performActions').mockResolvedValue();
  const { opened } = show(CardComponent).component;
  await page.getByRole('note', { name: 'Peat & Smoke group item' }).click();
  expect(perform).toHaveBeenLastCalledWith([
    { type: 'openURL', params: { url: '/shop/product-groups/peat%20%26%20smoke' } },
  ]);
  openPage({ isMobileApp: true });
  // The click left the focus on the first icon, so one Tab reaches the second, "Islands", with
  // group_id 1.
  await userEvent.tab();
  await userEvent.keyboard('{Enter}');
  expect(perform).toHaveBeenLastCalledWith([
    { type: 'openProducts', params: { query_params: { filtered_group_id: 1 }, title: 'Islands' } },
  ]);
  expect(opened).not.toHaveBeenCalled();
  expect(page.getByRole('note').elements()).toHaveLength(3);
  const picture = () => document.querySelector('.qz-badge-icon svg')?.outerHTML;
  // Matches only when nothing stands between viewBox and the end of the tag, so a surviving onload
  // fails here.
  await expect.poll(picture).toMatch(/viewBox="0 0 9 9"><path d="M0 0h9v9z"/);
});

it('follows the status of an order with icon, colour and name', async () => {
  show(CardComponent);
  // The name is built from the signal at each call, so the same helper finds the icon after a
  // change.
  const icon = () => page.getByRole('img', { name: `Order status ${status()}` });
  const look = async () => {
    await expect.element(icon()).toBeVisible();
    const element = icon().element();
    return [getComputedStyle(element).color, element.querySelector('path')!.getAttribute('d')] as const;
  };
  const confirmed = await look();
  expect(confirmed[0]).toBe('rgb(0, 188, 152)');
  status.set('rejected');
  const rejected = await look();
  expect(rejected[0]).toBe('rgb(228, 0, 0)');
  expect(rejected[1]).not.toBe(confirmed[1]);
  // An empty status is falsy, so the template draws no element at all rather than the fallback
  // icon.
  status.set('');
  await expect.element(page.getByRole('img')).not.toBeInTheDocument();
});

/*
 * Tests the two kinds of marks on a product: the icons of its groups and the bookmark of the
 * staff. Each test shows one component and then hands it other inputs, so it checks the change
 * from one look to another as well as the first drawing.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { Product } from '../../core/models/product';
import { openPage, sampleProduct, show } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ProductBadgeIconsComponent } from './product-badge-icons.component';
import { ProductStaffPickComponent } from './product-staff-pick.component';

/**
 * The event attribute must be gone from the page, while the viewBox and the path must survive.
 */
const drawing = '<svg viewBox="0 0 9 9" onload="steal()"><path d="M0 0h9"/></svg>';
const badges = [
  {
    group_id: 7,
    group_name: 'Islands',
    group_label: 'From the islands',
    group_name_slug: 'islands',
    badge_html: drawing,
  },
  { group_id: 8, group_name: 'Without a drawing' },
];

it('opens the group behind an icon, and names it below or in a tooltip', async () => {
  openPage();
  // The spy keeps the click from leaving the page and records the address, which ends in the
  // group's slug.
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performActions').mockResolvedValue();
  const product = sampleProduct('Malt', { product_badge_icons: badges });
  const { element, give } = show(ProductBadgeIconsComponent, { product, isHorizontalView: 'true' });
  const badge = page.getByRole('note', { name: 'From the islands group item' });
  await expect.element(badge).toHaveTextContent('From the islands');
  await expect.poll(() => element.querySelector('svg')?.outerHTML).toMatch(/^<svg viewBox="0 0 9 9"><path d="M0 0h9">/);
  // Two groups go in, but the one without a drawing gets no icon.
  expect(page.getByRole('note').elements()).toHaveLength(1);
  await badge.click();
  expect(perform).toHaveBeenCalledWith([{ type: 'openURL', params: { url: '/shop/product-groups/islands' } }]);

  // Empty text counts as false. The name then leaves the badge for the tooltip, while the
  // aria-label still finds the badge.
  give({ isHorizontalView: '' });
  await expect.element(badge).not.toHaveTextContent('From');
  await userEvent.hover(badge);
  await expect.element(page.getByRole('tooltip')).toHaveTextContent('From the islands');
});

it('marks what the staff recommend, and whether they say why', async () => {
  openPage();
  const pick = (fields: object) => new Product(sampleProduct('Malt', [{}, fields]));
  const { element, give } = show(ProductStaffPickComponent, { product: pick({ staff_pick: true }) });
  // The shape of the path tells the two bookmarks apart without spelling out either drawing.
  const icon = () => element.querySelector('path')?.getAttribute('d');
  await expect.element(page.getByRole('note')).toBeVisible();
  const outline = icon();
  give({ product: pick({ staff_pick: true, staff_pick_description: 'Salt and smoke' }) });
  await expect.poll(icon).not.toBe(outline);
  give({ product: pick({}) });
  await expect.element(page.getByRole('note')).not.toBeInTheDocument();
});

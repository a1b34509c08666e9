/*
 * Runs the component in a browser against recorded requests and follows one suggestion through
 * three kinds of offer. The first brings an item with a button, the second brings nothing, the
 * third an item without a button.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { UpsellItemComponent } from './upsell-item.component';

it('suggests one thing for the chosen way, keeps it where there is no other, and does what its button says', async () => {
  openPage();
  const action = { type: 'addToCart', params: { quantity: 1 } };
  const items: Record<string, object[]> = {
    pick_up: [{ title: 'Glasses', description: 'Six<script>alert(1)</script> of them', app_action: action }],
    shipping: [{ title: 'Ice', app_action: { type: 'noAction' } }],
  };
  // A kind that is not in the table, such as 'delivery', gets an empty list as its answer.
  const requests = recordRequests(({ body }) => success({ upsell_items: items[body!['offer_type'] as string] ?? [] }));
  // Replaced so that the click is only recorded and carries out no real action.
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performStandAloneAction').mockReturnValue(undefined);
  const { give } = show(UpsellItemComponent, {
    triggeringEvent: 'checkout_begin',
    offerType: 'pick_up',
    merchantId: 413,
  });
  // The script element and its content must be gone from the description, while the text around it
  // stays.
  await expect.element(page.getByText('Six of them')).toBeVisible();
  await page.getByRole('button', { name: '+ Add To Cart' }).click();
  expect(perform).toHaveBeenCalledWith('addToCart', action.params);

  give({ offerType: 'delivery' });
  // Waiting for the second request matters: 'Glasses' is visible before it too, so the next check
  // would otherwise prove nothing.
  await vi.waitFor(() => expect(requests).toHaveLength(2));
  await expect.element(page.getByText('Glasses', { exact: true })).toBeVisible();
  give({ offerType: 'shipping' });
  await expect.element(page.getByText('Ice')).toBeVisible();
  expect(page.getByRole('button').elements()).toHaveLength(0);
  expect(requests.map(({ path }) => path)).toEqual(Array(3).fill('merchants/413/upsell/suggest.json'));
});

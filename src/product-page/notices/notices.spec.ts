/*
 * Runs the notices in a real browser page against recorded requests, and checks what the shopper
 * sees as well as what is sent.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, sampleProduct, show, success } from '../../core/testing';
import { ProductAvailabilityNotificationComponent } from './product-availability-notification.component';
import { ProductNotFoundComponent } from './product-not-found.component';

// The refusal meets the search that the component starts when it is created. Filling in the email
// field moves the focus into the component, which starts a second search, and this one gets the
// city and zip.
it('notifies of the chosen size, also when the first guess of the place failed', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  openPage();
  let isDown = true;
  const requests = recordRequests(() => (isDown ? refusal('Not now') : success({ city: 'Ellery', zip: '10987' })));
  const option_params = { size: { quantity: 1500, measure: 'ml' } };
  show(ProductAvailabilityNotificationComponent, { product: sampleProduct('Rosso', { quantity: 0, option_params }) });
  // The first request has to go out while `isDown` still holds. Were the flag cleared earlier, the
  // first guess would succeed and the second search would go untested.
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  isDown = false;
  await page.getByRole('textbox', { name: 'Email address' }).fill('ann@sample.test');
  await page.getByRole('button', { name: 'Notify Me' }).click();
  await expect.element(page.getByText(/^Thanks/)).toBeVisible();
  // The notification is the last request, after those that looked for the place. City "Ellery" and
  // zip "10987" are joined by a space to the expected address.
  expect(requests.at(-1)!.body).toMatchObject({
    sender_entity_id: 412,
    event_context: { address: { full_address: 'Ellery 10987' }, product_id: 'Rosso', product_query: [option_params] },
  });
});

it('leads on from a product that is gone', async () => {
  show(ProductNotFoundComponent, { storeUrl: 'https://wine.test/shop' });
  const link = page.getByRole('link', { name: 'Shop All' });
  await expect.element(link).toHaveAttribute('href', 'https://wine.test/shop');
});

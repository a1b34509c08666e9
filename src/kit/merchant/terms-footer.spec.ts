/*
 * Follows the footer from the platform's links to those of a store, in a window wide enough to
 * show it and with a set answer for each policy.
 */
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { recordRequests, refusal, show, success } from '../../core/testing';
import { TermsFooterComponent } from './terms-footer.component';

const link = (name: string) => page.getByRole('link', { name, exact: true });

it('links the policies of the store, of which a missing one is not replaced by that of the platform', async () => {
  await page.viewport(1280, 800);
  const requests = recordRequests(({ path }) => {
    if (path.endsWith('privacy_policy')) return refusal('None');
    return success({ url: path.endsWith('terms_and_conditions') ? 'https://shop.test/terms' : 'javascript:alert(1)' });
  });
  const { give } = show(TermsFooterComponent, {});
  await expect.element(link('Privacy policy')).toHaveAttribute('href', expect.stringContaining('privacy-policy.html'));
  // Without a store id nothing may be requested.
  expect(requests).toHaveLength(0);

  give({ merchantId: 7 });
  await expect.element(link('Terms and conditions')).toHaveAttribute('href', 'https://shop.test/terms');
  for (const name of ['Privacy policy', 'Return and refund policy']) {
    // Found by text, since an anchor without href no longer has the role of a link. One page was
    // refused, the other came with a javascript address.
    await expect.element(page.getByText(name)).not.toHaveAttribute('href');
  }
  await page.getByRole('button', { name: 'Contact' }).click();
  await expect.element(link('Email us')).toBeVisible();
});

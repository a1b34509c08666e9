/*
 * Checks the phone pipe and the grouping of shipping states on plain values, then shows the info
 * page in a browser against scripted answers. The page test depends on its order: a refused
 * request, a retry that succeeds, and then a second page without a site for maps.
 */
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { settings } from '../../shared/settings';
import { InfoPageComponent } from './info-page.component';
import { PhoneFormatPipe } from './phone-format.pipe';
import { shipsTo } from '../store/ships-to';

// Each row holds the input, the text for people and the digits alone. Where both results are
// equal, the pattern did not match and the text came back unchanged, or the input was no string
// and gave "missing".
it.each([
  ['2125551234', '(212) 555 - 1234', '2125551234'],
  ['+1 (212) 555-1234', '1 (212) 555 - 1234', '12125551234'],
  ['1-212-555-1234', '1 (212) 555 - 1234', '12125551234'],
  ['212.555.1234', '(212) 555 - 1234', '2125551234'],
  ['(212)555)1234', '(212) 555 - 1234', '2125551234'],
  ['1235551234', '(123) 555 - 1234', '1235551234'],
  ['+44 20 7946 0958', '+44 20 7946 0958', '+44 20 7946 0958'],
  ['555-1234', '555-1234', '555-1234'],
  [undefined, 'missing', 'missing'],
  [2125551234, 'missing', 'missing'],
])('writes the number %s as people read it', (number, text, digits) => {
  const pipe = new PhoneFormatPipe();
  expect([pipe.transform(number), pipe.transform(number, true)]).toEqual([text, digits]);
});

it('groups the states that a store ships to by what they get', () => {
  const at = (state: string, product_group_name?: string) => ({ state, product_group_name });
  const lines = (...locations: ReturnType<typeof at>[]) =>
    shipsTo({ shipping_information: { locations } }).map(({ group, states }) => `${group}: ${states.join(', ')}`);
  // Groups come in the order in which they first appear, and a state is named once per group: the
  // last plain NY adds nothing, while NY appears again under Wine.
  expect(lines(at('NY'), at('NJ'), at('NY', 'Wine'), at('CA', 'Spirits'), at('CT', 'Wine'), at('NY'))).toEqual([
    'All Products: NY, NJ',
    'Wine: NY, CT',
    'Spirits: CA',
  ]);
  expect(lines(at('NY', 'Wine'))).toEqual(['Wine: NY']);
  expect(shipsTo({})).toEqual([]);
});

it('shows a store, also after a first failure, and makes links only of what there is', async () => {
  // Two stores are named so that the request paths below show which one wins: 12, not the 13 of
  // the query.
  openPage({ merchantId: 12 }, '/info?merchantId=13');
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const merchant = {
    name: 'The Pier',
    address: { street_address: '1 Pier, Apt #5', city: 'Ellery', full_address: '1 Pier, Apt #5, Ellery' },
    business_hours: { mon: { opening: '10:00', closing: '21:00' } },
  };
  // `pop` takes from the end, so the refusal is given first and the store only after "Try again".
  const answers = [success({ merchant }), refusal('Closed for today')];
  const requests = recordRequests(() => answers.pop()!);
  const { element } = show(InfoPageComponent);
  await page.getByRole('button', { name: 'Try again' }).click();

  await expect
    .element(page.getByTitle('Map of The Pier'))
    .toHaveAttribute('src', expect.stringMatching(/&q=1%20Pier%2C%20Apt%20%235%2C%20Ellery$/));
  await expect.element(page.getByRole('link', { name: 'Store Address: 1 Pier, Apt #5 Ellery' })).toBeVisible();
  await expect.element(page.getByText('missing')).toBeVisible();
  // Only the address is a link: "missing" has no digit to call, and the absent e-mail renders no
  // line.
  expect(element.querySelectorAll('a')).toHaveLength(1);
  expect(page.getByRole('table').elements()).toHaveLength(1);
  expect(requests.map(({ path }) => path)).toEqual(['merchants/12.json', 'merchants/12.json']);

  // Emptied only now, because the first page had to show its map.
  Object.assign(settings, { mapsSite: '' });
  answers.push(success({ merchant }));
  show(InfoPageComponent, { passedMerchantId: 14 });
  await expect.element(page.getByText('There is no map of this store here.')).toBeVisible();
});

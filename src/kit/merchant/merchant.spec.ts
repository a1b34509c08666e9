/*
 * Checks which store and which rules a Merchant settles on, and how the loader shares its
 * requests. The records are small literals, and requests are recorded and given set answers.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { openPage, recordRequests, refusal, success } from '../../core/testing';
import { Merchant } from './merchant';
import { MerchantLoaderService } from './merchant-loader.service';

const branch = { id: 12, aggregation_type: 'branch' as const, chain: { id: 7 } };

it('sells clubs as the chain does, unless the page sells one through a product', () => {
  const merchant = new Merchant(branch);
  expect([merchant.merchantIdForContext('wine-club'), merchant.merchantIdForContext('products')]).toEqual([7, 12]);
  openPage({}, '?wine-club-product-option-id=3');
  // The first merchant settled on 7 before the address changed and keeps it, while a new one reads
  // the parameter and answers with its own id 12.
  expect(merchant.merchantIdForContext('wine-club')).toBe(7);
  expect(new Merchant(branch).merchantIdForContext('wine-club')).toBe(12);
  expect(new Merchant({ ...branch, chain: null }).chainMerchantId).toBe(12);
});

it('orders tips by size, and takes missing rules for store credit from the record itself', () => {
  const merchant = new Merchant({
    tip_config: { tip_levels: ['15', '5', '10'] },
    allow_store_credit_use: true,
    minimum_store_credit_amount: 5,
    store_credit: { allow_store_credit_use: false, minimum_store_credit_amount: 8 },
  });
  expect(merchant.tipLevels).toEqual([5, 10, 15]);
  // The false inside store_credit gives way to the true beside it, while its minimum of 8 wins
  // over 5.
  expect(merchant.storeCreditConfig).toMatchObject({ allow_store_credit_use: true, minimum_store_credit_amount: 8 });
});

it('asks for each store once, and again after a failure', async () => {
  let isDown = true;
  const requests = recordRequests(() => (isDown ? refusal('Closed') : success({ merchant: branch })));
  const loader = TestBed.inject(MerchantLoaderService);
  await expect(loader.getMerchant(5)).rejects.toBe('Closed');
  isDown = false;
  const [one, other] = await Promise.all([5, '5'].map((id) => loader.getMerchant(id)));
  // Two requests in all: the refused one, and one that 5 and '5' share.
  expect([one!.chainMerchantId, other!.id, requests.length]).toEqual([7, 12, 2]);
  await loader.getSlimMerchant(5);
  expect(requests.at(-1)!.query).toContainEqual(['only_fields[]', 'tip_config']);
});

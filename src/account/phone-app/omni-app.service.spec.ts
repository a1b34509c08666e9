/*
 * Sends supply link metadata through a Subject and checks that OmniAppService changes store and
 * entity in the phone app, but not on a web page.
 */
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { SupplyLinkData } from '../../core/configuration/global-config';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { OmniAppService } from './omni-app.service';

/**
 * North comes first and is the store at the start, and its inventory owner, 70, is the entity.
 */
const configuration = (isMobileApp: boolean) => ({
  isMobileApp,
  merchant_configs: [
    { merchant: { id: 1, name: 'North', inventory_owner: { id: 70, type: 'distributor' } } },
    { merchant: { id: 2, name: 'South' } },
  ],
});

it('moves the phone app to the store that the customer acts for, once, and leaves web pages alone', async () => {
  for (const isMobileApp of [false, true]) {
    // Each round needs fresh services, and providers can't be overridden once the injector has
    // been used.
    TestBed.resetTestingModule();
    const metadataUpdated = new Subject<SupplyLinkData>();
    TestBed.overrideProvider(EntityMetadataService, { useValue: { metadataUpdated } });
    const initMerchant = vi.fn().mockResolvedValue(undefined);
    const setParam = vi.fn();
    window.ostrelWidget = { initAppService: { initMerchant }, appConfigService: { setParam } };
    const config = TestBed.inject(ConfigManagerService);
    config.fromRaw(configuration(isMobileApp));
    // Creating the service is enough to make it listen. It has to happen before the first next,
    // since a Subject doesn't repeat what it sent earlier.
    TestBed.inject(OmniAppService);

    metadataUpdated.next({ id: 71, acting_as_merchant_id: 2 });
    await vi.waitFor(() => expect(config.merchantId).toBe(isMobileApp ? 2 : 1));
    // The same entity again, its id now a text. It must not count as a change, so initMerchant
    // stays at one call.
    metadataUpdated.next({ id: '71', acting_as_merchant_id: 2 });

    expect(initMerchant).toHaveBeenCalledTimes(isMobileApp ? 1 : 0);
    expect(config.actualEntity).toEqual({ id: isMobileApp ? 71 : 70, type: 'distributor' });
    expect(config.currentMerchant?.name).toBe(isMobileApp ? 'South' : 'North');
    expect(setParam.mock.calls).toEqual(isMobileApp ? [['storeId', 2]] : []);
  }
});

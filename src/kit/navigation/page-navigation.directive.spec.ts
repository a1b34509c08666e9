import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { openPage, show } from '../../core/testing';
import { ElementActionsService } from '../actions/element-actions.service';
import { InvoiceCheckoutUrlBuilder } from './invoice-checkout-url-builder';
import { PAGE_LINKS, PageLink, PageLinkKind, PageLinkParams } from './page-links';
import { PageNavigationDirective } from './page-navigation.directive';

@Component({
  selector: 'qz-place',
  imports: [PageNavigationDirective],
  template: `<span [qzPageNavigation]="kind()" [qzPageNavigationParams]="params()">
    Go
    @if (isOpen()) {
      <b>now</b>
    }
  </span>`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class PlaceComponent {
  readonly kind = signal<PageLinkKind>('USER_PROFILE');
  readonly params = signal<PageLinkParams>({});
  readonly isOpen = signal(false);
}

async function place(kind: PageLinkKind, params: PageLinkParams = {}) {
  const { component, element, settled } = show(PlaceComponent);
  component.kind.set(kind);
  component.params.set(params);
  await settled();
  const host = element.querySelector('span')!;
  return { component, settled, host, href: () => host.querySelector('a')?.getAttribute('href') };
}

it.each<[PageLinkKind, PageLinkParams, string | null | undefined]>([
  ['USER_PROFILE', {}, '/profile'],
  ['ORDER_DETAILS', { orderId: '5&x=1' }, '/profile?section=order_history_item&item_id=5%26x%3D1'],
  ['PRODUCT_SEARCH', { propertyName: 'brands', propertyValue: 'Salt & Rye' }, '/shop/?brand=Salt+%26+Rye'],
  ['FULFILLMENT_POLICY', {}, '/fulfillment-policy#'],
  ['BANKING', {}, '/profile?section=payments&sub_section=banking'],
  [
    'BANKING',
    { step: 'verify' },
    '/profile?section=payments&sub_section=banking&verification_details=%7B%22step%22%3A%22verify%22%7D',
  ],
  [
    'INVOICE_LISTING',
    { additionalParams: '&Type=Regular' },
    '/profile?section=payments&sub_section=invoices&Type=Regular',
  ],
  ['CHECKOUT', { checkoutProperties: { 'wine-club-id': 3 } }, '/checkout?wine-club-id=3'],
  ['CHECKOUT', {}, undefined],
  ['PRODUCT', { product: { url: 'javascript:alert(1)' } }, null],
])('links %s with %j to %s', async (kind, params, address) => {
  expect((await place(kind, params)).href()).toBe(address);
});

it("leads from a merchant's page to the store, which has the pages", () => {
  window.ostrelWidgetLoaderConfig = { storeOrigin: 'https://shop.example' };
  const { HOME: _, PRODUCT: __, INVOICE_CHECKOUT: ___, ...links } = PAGE_LINKS;
  const given = { event_slug: 'tasting', checkoutProperties: {} };
  const addresses = Object.values<PageLink>(links).map(({ address }) => address(given, () => ''));
  expect(addresses.filter((address) => !address?.startsWith('https://shop.example/'))).toEqual([]);
});

it('takes the content into its link, follows new parameters and leaves the content alive', async () => {
  const { component, settled, host, href } = await place('EVENT', { event_slug: 'tasting' });
  expect([host.children.length, host.tabIndex, host.textContent.trim()]).toEqual([1, -1, 'Go']);
  component.params.set({ event_slug: 'harvest' });
  component.isOpen.set(true);
  await settled();
  expect(href()).toBe('/events/harvest');
  expect(host.querySelector('a > b')?.textContent).toBe('now');
});

it('asks the shell of the phone app, also by key, and gives it an address where it knows no action', async () => {
  const perform = vi.spyOn(TestBed.inject(ElementActionsService), 'performAction').mockReturnValue(undefined as never);
  const outer = vi.fn();
  openPage({ isMobileApp: true });

  const { host } = await place('EVENTS');
  document.body.addEventListener('click', outer, { once: true });
  host.focus();
  await userEvent.keyboard('{Enter}');
  expect(perform.mock.calls).toEqual([['goToState', { state: 'events' }]]);
  expect(outer).not.toHaveBeenCalled();

  expect((await place('INVOICE_BALANCE')).href()).toBe('/profile?section=payments&sub_section=balance');
});

it('builds the address of an invoice checkout that a filter text can not cut off', () => {
  const address = TestBed.inject(InvoiceCheckoutUrlBuilder).createCheckoutUrl({
    invoicesIdsAndAmounts: { b2: 10.5, a1: '7' },
    chargeAt: '2027-01-02T00:00:00.000Z',
    ransackCriteria: { name_cont: 'Salt & Rye #1' },
  });
  expect(address).toMatch(/^\/checkout\?checkoutType=invoices&b2=10.5&a1=7&chargeAt=/);
  expect(JSON.parse(new URL(address, location.origin).searchParams.get('ransackCriteria')!)).toEqual({
    name_cont: 'Salt & Rye #1',
  });
});

import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { openPage } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import type { GlobalConfig } from '../../shared/global-config';
import { ProfilePageService } from './profile-page.service';

const show = (path: string) => window.history.replaceState({}, '', path);
const address = () => window.location.pathname + window.location.search;
const keys = (options: readonly { key: string }[] = []) => options.map(({ key }) => key);

function profile(type: string, configuration: Partial<GlobalConfig> = {}): ProfilePageService {
  openPage({ actualEntity: { id: 5, type }, ...configuration });
  return TestBed.inject(ProfilePageService);
}

describe('account page', () => {
  beforeEach(() => {
    vi.spyOn(pageExit, 'leave').mockReturnValue(true);
    show('/profile');
  });

  it.each([
    [
      'merchant',
      'my_details order_history addresses store_credit my_lists my_events my_subscriptions settings payments',
    ],
    ['distributor', 'account_details my_details order_history item_status users my_lists payments'],
    ['supplier', 'my_details order_history payment_methods addresses'],
  ])('lists the sections of a %s', (type, sections) => {
    expect(keys(profile(type).userMenuOptions).join(' ')).toBe(sections);
  });

  it('offers automatic payment as soon as the supply link allows it', () => {
    const service = profile('distributor');
    const billing = () => keys(service.getOptionByKey('payments')?.subOptions);
    expect(billing()).not.toContain('auto_pay');
    window.qzGlobalConfig!.supplyLinkData = {
      entity_metadata: { approved_for_auto_payments: true },
      b2b_payment_settings: { enable_invoice_auto_payments: true },
    };
    expect(billing()).toContain('auto_pay');
  });

  it('selects what the address names, or else the first section, and leaves the history alone', () => {
    const service = profile('merchant');
    // The tests of other files share this window's history, so its length says little.
    const entries = vi.spyOn(window.history, 'pushState');
    show('/profile?section=payments&sub_section=invoices');
    service.setCurrentOptionFromUrl();
    expect([service.activeParentSectionKey, service.getSelectedSubOption()?.key]).toEqual(['payments', 'invoices']);
    show('/profile/?section=my_details&sub_section=invoices');
    service.setCurrentOptionFromUrl();
    expect([service.getSelectedOption()?.key, service.getSelectedSubOption()]).toEqual(['my_details', undefined]);
    show('/profile?section=constructor');
    service.setCurrentOptionFromUrl();
    expect(service.getSelectedOption()?.key).toBe('my_details');
    expect(entries).not.toHaveBeenCalled();
  });

  it.each([
    ['merchant', 'section=edit_subscription_item', 'my_subscriptions', undefined],
    ['merchant', 'section=payment_item', 'payments', 'invoices'],
    ['distributor', 'section=payment_item', 'payments', 'payments '],
    ['distributor', 'section=payments&sub_section=invoice_item', 'payments', 'invoices'],
    ['merchant', 'section=user', 'my_details', undefined],
  ])('leads a %s from %s without a number to the list', (type, query, key, part) => {
    const service = profile(type);
    show(`/profile?${query}`);
    service.setCurrentOptionFromUrl();
    expect([service.getSelectedOption()?.key, service.getSelectedSubOption()?.key]).toEqual([key, part]);
  });

  it('keeps the address in step, with one step back for each choice', () => {
    const service = profile('merchant');
    show('/profile?section=users&single-user=4&other=1');
    const heard: unknown[] = [];
    const stop = service.onChange((selected) => heard.push(selected));
    const entries = vi.spyOn(window.history, 'pushState');

    service.selectOptionByKey('invoices', { parentOptionKey: 'payments' });
    expect(address()).toBe('/profile?section=payments&sub_section=invoices&Status=Open');
    expect(entries).toHaveBeenCalledOnce();

    service.goToItem('order_history_item', 77);
    expect(address()).toBe('/profile?section=order_history_item&item_id=77');
    expect([service.itemId, service.isOptionSelected('order_history')]).toEqual(['77', true]);

    service.setActiveItem({ id: 77 });
    service.goToItem('invoice_item', 8);
    service.clearActiveItem();
    expect(service.itemId).toBe('8');
    service.clearActiveItem();
    expect(address()).toBe('/profile?section=invoice_item');

    stop();
    service.selectOptionByKey('addresses');
    expect(heard).toEqual([undefined, 'invoices', 'order_history_item', 'invoice_item']);
  });

  it('leaves for the account page from anywhere else', () => {
    const service = profile('merchant');
    const origin = window.location.origin;
    show('/shop');
    service.selectOptionByKey('invoices', { parentOptionKey: 'payments' });
    service.goToItem('order_history_item', 77);
    service.selectOptionByKey('favorites', { parentOptionKey: 'my_lists' });
    service.selectOptionByKey('stored_items', { parentOptionKey: 'item_status' });
    expect(vi.mocked(pageExit.leave).mock.calls.flat()).toEqual([
      `${origin}/profile?section=payments&sub_section=invoices&Status=Open`,
      `${origin}/profile?section=order_history_item&item_id=77`,
      `${origin}/shop?list_name=favorites`,
      `${origin}/shop?list_name=stored_items&order=name+asc`,
    ]);
    expect(service.getSelectedOption()).toBeUndefined();
  });

  it('stays where it is in the phone app, which finds its sections by their addresses', () => {
    const service = profile('merchant', { isMobileApp: true });
    show('/index.html');
    service.selectOptionByKey('addresses');
    expect([service.getSelectedOption()?.key, address(), service.getSectionHref('addresses')]).toEqual([
      'addresses',
      '/index.html',
      `${origin}/profile?section=addresses`,
    ]);
  });

  it('has an address of its own in a panel, and leaves that of the page alone', () => {
    const service = profile('merchant');
    show('/recipes?section=soups');
    const [title, push] = [document.title, vi.spyOn(window.history, 'pushState')];
    service.standApart(document.body, `${origin}/profile?section=order_history_item&item_id=77`);
    expect([service.getSelectedOption()?.key, service.itemId]).toEqual(['order_history_item', '77']);
    service.selectOptionByKey('addresses');
    expect([service.getSelectedOption()?.key, service.itemId]).toEqual(['addresses', undefined]);
    expect([address(), document.title]).toEqual(['/recipes?section=soups', title]);
    expect(push).not.toHaveBeenCalled();
    expect(pageExit.leave).not.toHaveBeenCalled();
  });

  it('is led to from the header while the panel that has it is closed', () => {
    const service = profile('merchant');
    show('/recipes');
    const panel = document.body.appendChild(document.createElement('div'));
    panel.inert = true;
    service.standApart(panel, `${origin}/profile?section=order_history_item&item_id=77`);
    service.selectOptionByKey('addresses');
    expect(pageExit.leave).toHaveBeenCalledExactlyOnceWith(`${origin}/profile?section=addresses`);
    // What it does by itself opens no panel.
    service.closeItem();
    expect(service.getSelectedOption()?.key).toBe('order_history');
    panel.remove();
    expect(pageExit.leave).toHaveBeenCalledOnce();
  });
});

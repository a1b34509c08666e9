import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import type { GlobalConfig } from '../../core/configuration/global-config';
import { type Answer, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { PaymentMethod, type PaymentMethodRecord } from '../../shared/payment-method';
import { PaymentMethodsService } from '../payment-methods.service';
import { PaymentMethodsManagementItemComponent } from './payment-methods-management-item.component';
import { PaymentMethodsManagementComponent } from './payment-methods-management.component';

const card = (last_4: string, more: Partial<PaymentMethodRecord> = {}): PaymentMethodRecord => ({
  payment_method_token: `card-${last_4}`,
  payment_gateway: 'braintree',
  can_mark_as_default_payment_method: true,
  info: { card_type: 'Visa', last_4, expiration_month: 7, expiration_year: 2029 },
  ...more,
});

const FIRST = card('1111', { is_default_payment_method: true });
const SECOND = card('2222');

function signIn(records: readonly PaymentMethodRecord[], more: object = {}): CustomerModel {
  const creditCards = records.map((record) => new PaymentMethod(record));
  const customer = new CustomerModel({ id: 9, creditCards, ...more });
  TestBed.inject(CustomerManager).updateCustomer(customer);
  return customer;
}

describe('the stored payment methods', () => {
  const item = (last4: string) => page.getByRole('group', { name: 'Payment method' }).filter({ hasText: last4 });
  let answer: (method: string) => Answer;

  beforeEach(() => {
    openPage();
    recordRequests(({ method, path }) => (path.includes('payment_methods') ? answer(method) : success()));
  });

  const confirmDeletion = async (last4: string) => {
    await item(last4).getByRole('button', { name: 'Delete' }).click();
    await expect.element(page.getByRole('dialog', { name: `Delete **** ${last4}?` })).toBeVisible();
    await page.getByRole('button', { name: 'Yes, delete' }).click();
  };

  it('change the default one by key, and go when deleted', async () => {
    show(PaymentMethodsManagementComponent, { customer: signIn([FIRST, SECOND]) });
    answer = () => success([card('1111'), card('2222', { is_default_payment_method: true })]);
    const makeDefault = item('2222').getByRole('switch', { name: 'Mark Payment Method as Default' });
    await expect.element(makeDefault).toBeVisible();
    (makeDefault.element() as HTMLElement).focus();
    await userEvent.keyboard('{Enter}');
    await expect.element(item('2222')).toHaveTextContent('Default');
    await expect.element(item('1111')).not.toHaveTextContent('Default');

    answer = () => success([]);
    await confirmDeletion('1111');
    await expect.element(page.getByText('You have no stored payment methods yet')).toBeVisible();
    await expect.element(page.getByRole('button', { name: 'Add New Payment Method' })).toHaveFocus();
  });

  it('are asked for again when they did not come with the customer, and none is no word for that', async () => {
    answer = () => refusal('Try later');
    TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 9 }));
    show(PaymentMethodsManagementComponent, { customer: TestBed.inject(CustomerManager).getCustomer() });
    await expect.element(page.getByRole('alert')).toHaveTextContent('Your payment methods could not be loaded.');
    answer = () => success([FIRST]);
    await page.getByRole('button', { name: 'Try again' }).click();
    await expect.element(item('1111')).toBeVisible();
  });

  it('stay when a change is refused, and show one that was made though its answer got lost', async () => {
    show(PaymentMethodsManagementComponent, { customer: signIn([FIRST, SECOND]) });
    answer = () => refusal('This card pays for a club.');
    await confirmDeletion('1111');
    await expect.element(page.getByText('This card pays for a club.')).toBeVisible();
    await expect.element(item('1111')).toBeVisible();

    answer = (method) => {
      if (method === 'DELETE') throw new TypeError('The line broke');
      return success([SECOND]);
    };
    await confirmDeletion('1111');
    await expect.element(item('1111')).not.toBeInTheDocument();
    await expect.element(item('2222')).toBeVisible();
  });
});

describe('a bank account', () => {
  const account = (verification_data?: PaymentMethodRecord['verification_data']) =>
    new PaymentMethod({
      payment_method_token: 'bank-1',
      payment_gateway: 'adyen',
      created_at: '2026-03-02T12:00',
      verification_data,
      info: { card_type: 'ach', last_4: '6789' },
    });
  const state_details = { timestamp: '2026-03-04T12:00', latest_decline_reason: 'Name differs' };
  const terms: GlobalConfig = {
    portfolioMode: true,
    supplyLinkData: {
      entity_metadata: { allowed_payment_method_types: ['ach'] },
      b2b_payment_settings: { require_payment_method_verification: true, use_micro_verification: true },
    },
  };

  it.each([
    [undefined, /^Created At Mar 2, 2026$/, 'Request verification'],
    [{ verification_status: 'pending', state_details }, /^Pending review since Mar 4, 2026/, 'Submit verification'],
    [{ verification_status: 'declined', state_details }, /^Declined at .* Decline Reason: Name differs$/, 'Request'],
    [{ verification_status: 'verified', state_details }, /^Verified at Mar 4, 2026/, undefined],
  ])('tells how far its verification has come: %j', async (data, state, link) => {
    openPage(terms);
    show(PaymentMethodsManagementItemComponent, { method: account(data) });
    await expect.element(page.getByRole('img', { name: state })).toBeVisible();
    const button = page.getByRole('button', { name: link ?? 'verification' });
    if (link) await expect.element(button).toBeVisible();
    else expect(button.elements()).toEqual([]);
  });
});

describe('the choice of a payment method', () => {
  const choose = (sender: CustomerModel, paymentMethod?: PaymentMethod) =>
    TestBed.inject(PaymentMethodsService).openPaymentMethodSelectionModal({
      sender,
      receiver: { id: 1 },
      paymentMethod,
    });

  it('counts once it is saved', async () => {
    openPage();
    recordRequests();
    const customer = signIn([FIRST, SECOND]);
    const [first, second] = customer.creditCards!;
    const closed = choose(customer, first);
    await page.getByRole('button', { name: 'Pay with Visa ending in 2222' }).click();
    await page.getByRole('button', { name: 'Close' }).click();
    expect(await closed).toBeUndefined();

    const saved = choose(customer, first);
    await expect.element(page.getByRole('button', { name: /1111/ })).toHaveAttribute('aria-pressed', 'true');
    await page.getByRole('button', { name: 'Pay with Visa ending in 2222' }).click();
    await page.getByRole('button', { name: 'Save' }).click();
    expect((await saved)?.isSame(second)).toBe(true);
  });

  it('begins with a new one for who has none', async () => {
    openPage();
    recordRequests();
    const answer = choose(signIn([]));
    await expect.element(page.getByRole('dialog', { name: 'Add New Payment Method' })).toBeVisible();
    await userEvent.keyboard('{Escape}');
    await page.getByRole('button', { name: 'Close' }).click();
    expect(await answer).toBeUndefined();
  });
});

/*
 * Runs the banking page in a browser with two bank accounts and varying terms. Each test calls
 * open, which prepares the answers, the page and the customer before it renders the component, and
 * then finds accounts by their last four digits. Covered are the way into a verification and back,
 * a link that leads straight to one, and a business that is not approved.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { PaymentMethod } from '../../core/models/customer-payments';
import { openPage, recordRequests, show, success } from '../../core/testing';
import { ProfileBankingComponent } from './profile-banking.component';

/**
 * The token is derived from the digits, so account('2222') has the token bank-2222, which the link
 * test puts into its address.
 */
const account = (last_4: string) =>
  new PaymentMethod({
    payment_method_token: `bank-${last_4}`,
    payment_gateway: 'adyen',
    info: { card_type: 'ach', last_4, routing_number: '021000021', bank_name: 'Ellery Savings' },
  });

/**
 * The same supply link data goes into the page's configuration and into the answer for entity
 * requests, so a later fetch does not change the terms. The given terms are spread last and win
 * over the defaults.
 */
function open(terms: object, address = '/profile'): void {
  const supplyLinkData = {
    entity_metadata: { allowed_payment_method_types: ['ach'], ...terms },
    b2b_payment_settings: { require_payment_method_verification: true, use_micro_verification: true },
  };
  recordRequests(({ path }) => success(path.includes('/entities/') ? supplyLinkData : {}));
  openPage(
    {
      portfolioMode: true,
      actualEntity: { id: 9, type: 'distributor' },
      paymentsConfig: { paymentGateway: 'adyen' },
      supplyLinkData,
    },
    address,
  );
  const creditCards = [account('1111'), account('2222')];
  const customer = new CustomerModel({ id: 5, merchant: { id: 52 }, creditCards });
  TestBed.inject(CustomerManager).updateCustomer(customer);
  show(ProfileBankingComponent, { customer });
}

/**
 * Finds the row of one account by its group role and digits, so it matches in the main list and
 * not in the verification view.
 */
const item = (last4: string) => page.getByRole('group', { name: 'Payment method' }).filter({ hasText: last4 });

it('leads from an account to its verification, and back', async () => {
  open({ approved_for_payments: true });
  await expect.element(page.getByText('Approved for payments', { exact: true })).toBeVisible();
  await item('2222')
    .getByRole('button', { name: /verification/ })
    .click();
  await expect.element(page.getByText('Micro Transaction:')).toBeVisible();
  // The heading of the main list must go, since the verification takes its place.
  await expect.element(page.getByText('Connected bank accounts')).not.toBeInTheDocument();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect.element(item('1111')).toBeVisible();
});

it('opens at the verification that a link names', async () => {
  // The details travel as JSON in one query parameter, so they must be encoded to survive in the
  // address.
  const details = encodeURIComponent(JSON.stringify({ step: 'verify', paymentMethodToken: 'bank-2222' }));
  open({ approved_for_payments: true }, `/profile?verification_details=${details}`);
  await expect.element(page.getByText('**** 2222')).toBeVisible();
  // With the other account absent, the text above must come from the verification of 2222 and not
  // from the list.
  await expect.element(page.getByText('**** 1111')).not.toBeInTheDocument();
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect.element(item('1111')).toBeVisible();
  // By the end the details must be gone from the address.
  expect(location.search).toBe('');
});

it('lists nothing for a business that may not pay here', async () => {
  open({ approved_for_payments: false });
  await expect.element(page.getByText('Not approved for payments')).toBeVisible();
  // An unapproved business still gets the Continue button, though its two accounts stay unlisted.
  await expect.element(page.getByRole('button', { name: 'Continue' })).toBeVisible();
  await expect.element(item('1111')).not.toBeInTheDocument();
});

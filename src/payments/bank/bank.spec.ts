/*
 * Drives the bank account screens in a browser page: the form for a new account, the small charge
 * and its amount, and the upload of a document with a signature. A request recorder stands in for
 * the store; it answers by method and path and keeps what was sent in the shared sent list. Page,
 * recorder and customer are set up again before each test, and the refuses switch, which makes the
 * answers fail, is cleared. The tests act by role and label as a customer would, then check what
 * is visible and which POSTs went out.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { type SentRequest, openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { PaymentMethod, type PaymentMethodRecord } from '../../shared/payment-method';
import { AchOnboardingMainComponent } from './ach-onboarding-main.component';
import { AchOnboardingMicroVerificationComponent } from './ach-onboarding-micro-verification.component';
import { AchOnboardingOwnerVerificationComponent } from './ach-onboarding-owner-verification.component';

/**
 * Without an argument the account has no verification data, as before any check has begun. The
 * token is bank-1 in each case, so an account listed by the recorder can be matched with the one
 * given to a component.
 */
const record = (verification_data?: PaymentMethodRecord['verification_data']): PaymentMethodRecord => ({
  payment_method_token: 'bank-1',
  payment_gateway: 'adyen',
  verification_data,
  info: { card_type: 'ach', last_4: '6789' },
});

let sent: SentRequest[];
let refuses = false;
/**
 * Reads sent at each call, so a test that assigns a recorder of its own is counted as well. GETs
 * are left out because the counts are about actions, not about how often a list was loaded.
 */
const posts = () => sent.filter(({ method }) => method === 'POST');
const button = (name: string) => page.getByRole('button', { name, exact: true });

beforeEach(() => {
  refuses = false;
  openPage(
    {
      portfolioMode: true,
      actualEntity: { id: 9, type: 'distributor', name: 'Northgate' },
      paymentsConfig: { paymentGateway: 'adyen' },
      supplyLinkData: {
        entity_metadata: { allowed_payment_method_types: ['ach'] },
        b2b_payment_settings: { require_payment_method_verification: true, use_micro_verification: true },
      },
    },
    '/profile?verification_details=x',
  );
  sent = recordRequests(({ method, path }) => {
    // This comes before any routing, so while refuses is set even the GETs fail. The switch is
    // read anew for each request, which lets a test turn it on and off halfway.
    if (refuses) return refusal('This is not the amount.');
    // Adding an account answers with the whole list. Other payment method paths give the same
    // list, still without verification data, and the rest gets a customer.
    if (method === 'POST' && path.endsWith('payment_methods.json')) return success([record()]);
    return success(path.includes('payment_methods') ? [record()] : { id: 5, name: 'Theo' });
  });
  // The merchant id is needed: without it the form stops with its message that only a business can
  // add an account. The same 52 is expected in the request path and as merchant_id further down.
  TestBed.inject(CustomerManager).updateCustomer(new CustomerModel({ id: 5, merchant: { id: 52 }, creditCards: [] }));
});

describe('a new bank account', () => {
  const fill = async (fields: Readonly<Record<string, string>>) => {
    for (const [label, text] of Object.entries(fields)) {
      await userEvent.fill(page.getByRole('textbox', { name: label, exact: true }), text);
    }
  };

  it('is sent once it is complete and typed twice alike, and then verified', async () => {
    const inProgress = vi.fn();
    show(AchOnboardingMainComponent, { inProgress });
    await button('Continue').click();
    // Two things are wrong on purpose: the confirmed account number ends in 0 instead of 9, and
    // the phone number is left out. The phone is asked for first, then the mismatch is looked for,
    // one Save at a time.
    await fill({
      'Principal Name *': 'Theo Brandt',
      'Bank Account Number *': '000123456789',
      'Routing Number *': '021000021',
      'Confirm Bank Account Number *': '000123456780',
      'Confirm Routing Number *': '021000021',
      'Street Address*': '1 Quay',
      'City*': 'Sutbury',
      'State*': 'NY',
      'Zip Code*': '10988',
    });
    await button('Save').click();
    await expect.element(page.getByRole('textbox', { name: 'Phone Number' })).toHaveFocus();
    await fill({ 'Phone Number': '2125550123' });
    await button('Save').click();
    const twin = page.getByLabelText('Confirm Bank Account Number *');
    await expect.element(twin).toHaveAccessibleDescription('Account number does not match');
    // The numbers now agree, but 21255501 has only eight digits. An incomplete phone number
    // replaces the good one from before with nothing, so the form asks for the details again
    // although each box has text, and no POST has gone out yet.
    await fill({ 'Confirm Bank Account Number *': '000123456789', 'Phone Number': '21255501' });
    await button('Save').click();
    await expect.element(page.getByText('Please fill in all required details')).toBeVisible();
    expect(posts()).toEqual([]);

    await fill({ 'Phone Number': '2125550123' });
    await button('Save').click();
    await expect.element(page.getByText('Micro Transaction:')).toBeVisible();
    const [{ path, body }] = posts() as [SentRequest];
    expect(path).toBe('merchants/52/payments/payment_methods.json');
    expect(body).toMatchObject({ payment_gateway: 'adyen', payment_receiver: '9_distributor' });
    // The nonce is a JSON text here, parsed so that the order of its keys does not matter. The
    // confirmations are not part of it, leading zeros survive, and the phone number has gained its
    // +1.
    expect(JSON.parse(body!['payment_method_nonce'] as string)).toEqual({
      type: 'ach',
      bankAccountNumber: '000123456789',
      bankAccountType: 'checking',
      bankLocationId: '021000021',
      ownerName: 'Theo Brandt',
      billingAddress: {
        street: '1 Quay',
        city: 'Sutbury',
        stateOrProvince: 'NY',
        postalCode: '10988',
        country: 'US',
      },
      QZ_additionalData: { accountPhoneNumber: '+12125550123' },
    });

    await button('Cancel').click();
    await expect.element(button('Continue')).toBeVisible();
    await userEvent.keyboard('{Tab}');
    await expect.element(button('Continue')).toHaveFocus();
    // Opening the form tells true and Cancel tells false, once each. The verification_details that
    // the page was opened with must be gone from the address by then.
    expect(inProgress.mock.calls).toEqual([[true], [false]]);
    expect(window.location.search).toBe('');
  });
});

describe('the small charge', () => {
  it('is made once, after the terms were accepted', async () => {
    const verificationSubmitted = vi.fn();
    show(AchOnboardingMicroVerificationComponent, {
      paymentMethod: new PaymentMethod(record()),
      verificationSubmitted,
    });
    await expect.element(button('Verify')).toBeDisabled();
    await page.getByRole('checkbox').click();
    // Both clicks land on the button, yet one POST may go out. The expected list below has a
    // single entry, and toMatchObject compares the length of arrays too, so a second charge would
    // fail the test.
    await button('Verify').dblClick();
    await expect.poll(() => verificationSubmitted.mock.calls).toEqual([[true]]);
    expect(posts().map(({ body }) => body)).toMatchObject([
      { payment_method_token: 'bank-1', verification_data: { type: 'transaction' } },
    ]);
  });

  it('is made once although the answer gets lost, and a right amount counts then, too', async () => {
    const state = (verification_status: string) => ({ verification_status, transaction_id: 'charge-1' });
    let stored = record();
    // The store does its work and then the answer gets lost: a POST first changes stored and
    // throws afterwards. Only a later GET can show what happened. The first POST leaves the
    // account pending with charge-1, and one with transaction in its path leaves it verified.
    sent = recordRequests(({ method, path }) => {
      if (method === 'GET') return success([stored]);
      stored = record(state(path.includes('transaction') ? 'verified' : 'pending'));
      throw new TypeError('The line broke');
    });
    const verificationSubmitted = vi.fn();
    const shown = show(AchOnboardingMicroVerificationComponent, {
      paymentMethod: new PaymentMethod(stored),
      verificationSubmitted,
    });
    await page.getByRole('checkbox').click();
    await button('Verify').click();
    await expect.poll(() => verificationSubmitted.mock.calls).toHaveLength(1);
    expect(posts()).toHaveLength(1);

    // Hands the component the account as the store holds it by now, pending, which brings up the
    // box for the amount.
    shown.give({ paymentMethod: new PaymentMethod(stored) });
    await userEvent.fill(page.getByRole('textbox', { name: 'Amount' }), '0.37');
    await button('Submit').click();
    await expect.element(page.getByText('Verified')).toBeVisible();
  });

  it('verifies by its amount; one that can not be is never sent', async () => {
    const verificationSubmitted = vi.fn();
    const data = { verification_status: 'pending', transaction_id: 'charge-1' };
    show(AchOnboardingMicroVerificationComponent, {
      paymentMethod: new PaymentMethod(record(data)),
      verificationSubmitted,
    });
    const amount = page.getByRole('textbox', { name: 'Amount' });
    await expect.element(button('Submit')).toBeDisabled();
    await userEvent.fill(amount, '0.37');
    await expect.element(button('Submit')).toBeEnabled();
    // 0.37 can be sent but 3.70 can not, so a slipped decimal point is caught before the store is
    // asked.
    await userEvent.fill(amount, '3.70');
    await expect.element(button('Submit')).toBeDisabled();

    refuses = true;
    // 0.36 is an amount the form accepts and the store refuses. The refusal's own words must show,
    // and the box must hold $0.36 afterwards so that it can be corrected.
    await userEvent.fill(amount, '0.36');
    await button('Submit').click();
    await expect.element(page.getByText('This is not the amount.')).toBeVisible();
    await expect.element(amount, { timeout: 5000 }).toHaveValue('$0.36');
    refuses = false;
    await userEvent.fill(amount, '0.37');
    await button('Submit').click();
    await expect.element(page.getByText('Verified')).toBeVisible();
    await expect.poll(() => verificationSubmitted.mock.calls, { timeout: 3000 }).toEqual([[true]]);
    // The refused try was a POST as well, so the last one is looked at. The amount goes out as the
    // number 0.37, without the dollar sign of the box.
    expect(posts().at(-1)!.body).toMatchObject({ merchant_id: 52, transaction_id: 'charge-1', amount: 0.37 });
  });
});

it('sends the document that was chosen last, with the signature', async () => {
  const verificationSubmitted = vi.fn();
  show(AchOnboardingOwnerVerificationComponent, { paymentMethod: new PaymentMethod(record()), verificationSubmitted });
  const chooser = page.getByLabelText(/Check or bank letter/);
  // Three million bytes are within the limit of 10 MB but take longer to read than the six of the
  // letter. The large file may thus be done last, and its late result must not replace the
  // document chosen after it.
  await userEvent.upload(chooser, new File(['x'.repeat(3_000_000)], 'large.pdf', { type: 'application/pdf' }));
  await userEvent.upload(chooser, new File(['letter'], 'letter.pdf', { type: 'application/pdf' }));
  await page.getByRole('checkbox').click();
  // A document and the accepted terms are not enough: Submit waits for the signature.
  await expect.element(button('Submit')).toBeDisabled();

  await button('Add Signature').click();
  await page.getByRole('img', { name: 'Signature' }).click();
  await button('Confirm').click();
  await button('Submit').click();
  await expect.poll(() => verificationSubmitted.mock.calls).toEqual([[true]]);
  // The letter's bytes are known, so its data is compared in full. The drawn signature is checked
  // only for being an image.
  expect(posts()[0]!.body).toMatchObject({
    payment_receiver: '9_distributor',
    verification_data: {
      type: 'documents',
      documents: [{ name: 'letter.pdf', data: `data:application/pdf;base64,${btoa('letter')}` }],
      signature: { name: 'signature', data: expect.stringMatching(/^data:image/) },
    },
  });
});

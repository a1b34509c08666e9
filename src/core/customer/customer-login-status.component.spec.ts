/*
 * Renders the header greeting and drives it through `CustomerManager`, checking what the visitor
 * sees before, after and between announcements.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerModel } from '../models/customer';
import { show } from '../testing';
import { CustomerLoginStatusComponent } from './customer-login-status.component';
import { CustomerManager } from './customer-manager';

it('keeps the place until the customer is known, then greets him or leads to the login', async () => {
  show(CustomerLoginStatusComponent);
  await expect.element(page.getByRole('img', { name: 'Loading' })).toBeVisible();
  const customers = TestBed.inject(CustomerManager);
  // Called without a customer, this announces that nobody is signed in.
  customers.updateCustomer();
  await expect
    .element(page.getByRole('link', { name: 'Login/Sign Up' }))
    .toHaveAttribute('href', `${location.origin}/login`);
  customers.updateCustomer(new CustomerModel({ id: 1, name: 'Ann' }));
  await expect.element(page.getByText('Hi, Ann')).toBeVisible();
});

it('shows the login at once when it arrives after everybody was told that nobody is signed in', async () => {
  // The announcement precedes the component, which therefore has to find `isReady` set and ask
  // `onChange` to call it at once.
  TestBed.inject(CustomerManager).updateCustomer();
  show(CustomerLoginStatusComponent);
  await expect.element(page.getByRole('link', { name: 'Login/Sign Up' })).toBeVisible();
});

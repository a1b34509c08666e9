/*
 * Plays the deletion of an account twice through the real dialogs, first refused by the server and
 * then accepted. Only the second may sign the customer out and change the screen.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../core/customer/customer-manager';
import { CustomerModel } from '../core/models/customer';
import { openPage, recordRequests, refusal, success } from '../core/testing';
import { States } from '../screens';
import { CustomerController } from './customer-controller';

it('deletes an account only with the store, and says what came of it', async () => {
  openPage({ merchantId: 9, currentMerchant: { id: 9 } });
  let answer = refusal('You have pending orders');
  // Reads `answer` at each request, so assigning another one later changes the reply without
  // recording anew.
  recordRequests(({ path }) => (path.startsWith('users/customer/merchant/9') ? answer : success({})));
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(new CustomerModel({ id: 1, name: 'Ann Lee' }));
  // Replaced so that no screen has to exist, while the calls can still be counted.
  const go = vi.spyOn(TestBed.inject(States), 'go').mockReturnValue(true);
  const controller = TestBed.inject(CustomerController);
  const remove = async () => {
    // Has to resolve while the question is still open, or the click below would never be reached.
    await controller.showDeleteCustomer();
    await page.getByRole('button', { name: 'Yes, delete my account' }).click();
  };
  await remove();
  await expect.element(page.getByText("Unfortunately, we couldn't delete your account.")).toBeVisible();
  await page.getByRole('button', { name: 'Go back to home page' }).click();
  // After a refusal the button only closes the message: the customer stays signed in and no screen
  // is asked for.
  expect([customers.loggedIn, go.mock.calls]).toEqual([true, []]);

  // The variable took its type from the refusal, hence the cast.
  answer = success({}) as typeof answer;
  await remove();
  await expect.element(page.getByText('Your account has been deleted.')).toBeVisible();
  expect([customers.loggedIn, go.mock.lastCall]).toEqual([false, ['core.views']]);
});

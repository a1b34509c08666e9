import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel } from '../../core/models/customer';
import { openPage, recordRequests, refusal, show, success } from '../../core/testing';
import { BaseWidgetController, States } from '../../screens';
import { pageExit } from '../../shared/leave-page';
import { CartFrameComponent } from './cart-frame.component';
import { CART_SCREENS } from './cart-screens';

it('has the page around sign the customer in and out, or leads to the login of the store', async () => {
  openPage({}, '#/widget');
  recordRequests(({ path }) => (path.includes('customer') ? refusal('Nobody') : success({})));
  const answers: Record<string, unknown> = { customerLogin: false, customerLogout: true };
  const call = vi.spyOn(TestBed.inject(BaseWidgetController), 'makeCall');
  call.mockImplementation((name) => Promise.resolve(answers[name] as undefined));
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  const states = TestBed.inject(States);
  states.register(...CART_SCREENS);
  states.go('checkout');
  const customers = TestBed.inject(CustomerManager);
  customers.updateCustomer(new CustomerModel());
  show(CartFrameComponent, {});

  const login = page.getByRole('button', { name: 'Login' });
  await login.click();
  expect(leave).not.toHaveBeenCalled();
  answers['customerLogin'] = undefined;
  await login.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());

  customers.updateCustomer(new CustomerModel({ id: 5 }));
  await page.getByRole('button', { name: 'Logout' }).click();
  expect(call).toHaveBeenLastCalledWith('customerLogout', true);
});

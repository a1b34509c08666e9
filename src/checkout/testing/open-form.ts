/*
 * Opens the payment form alone, over the store of openStore, for a customer whose billing address
 * is known. Answers and person are changed before the refresh, and the cart is filled before the
 * form is shown.
 */
import { TestBed } from '@angular/core/testing';
import { expect, vi } from 'vitest';
import { CustomerManager } from '../../core/customer/customer-manager';
import { Product } from '../../core/models/product';
import { STORE, sampleProduct, show } from '../../core/testing';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { PaymentFormComponent } from '../order-form/payment-form.component';
import { openStore } from './open-checkout';

const home = {
  ...{ id: 1, title: 'Home', street_address: '1 Home Street', city: 'Town', state: 'NY', zipcode: '10001' },
  delivery_note: 'Please knock',
};
/** The form for two bottles of 20 dollars each. */
export async function openForm(person: object = {}, answers: object = {}) {
  const { server, manager } = await openStore();
  // Spread last, so a test can override either address or any other field.
  server.customer = { ...server.customer, default_address: home, billing_address: home, ...person };
  Object.assign(server.answers, answers);
  await TestBed.inject(CustomerManager).refreshCustomer();
  const goesOn = vi.spyOn(TestBed.inject(ElementActionsService), 'performAction').mockResolvedValue(undefined);
  manager.addToCart({ product: new Product(sampleProduct('Red', { price: 20 })), quantity: 2 });
  await server.calm();
  show(PaymentFormComponent, { merchantId: STORE });
  // Polls until the latest action carries the confirmation state, and rejects if that doesn't come
  // in time.
  const isPlaced = () => vi.waitFor(() => expect(goesOn.mock.lastCall?.[1]).toMatchObject({ state: 'confirmation' }));
  return { server, isPlaced };
}

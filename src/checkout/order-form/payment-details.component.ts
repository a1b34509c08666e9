/*
 * Gathers what the rows of the payment details show and lets the template reach the services
 * behind them. The wording follows the chosen way of getting the order. The rows read shared state
 * from the form and the times, and this class keeps no copy of it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { CustomerService } from '../../account';
import type { AddressRecord } from '../../core/models/address';
import { PhoneNumberGeneralInputComponent } from '../../kit/phone/phone-number-general-input.component';
import { creditCardFormat } from '../../payments';
import { FormOrder } from './form-order';
import { type Entry, OrderForm } from './order-form';
import { OrderPages } from './order-pages';
import { ShippingOptionsFilterPipe } from './order-texts';
import { written } from '../steps/delivery-times/bookable-days';
import { OrderTimes } from './order-times';

/**
 * Keyed by the values of offerType, so another way needs an entry here. Undefined means that the
 * way has no such wording: a pick-up has no address, and shipping has no schedule.
 */
const PREFIXES = {
  delivery: { address: 'Deliver', notes: 'Delivery', schedule: 'Schedule' },
  shipping: { address: 'Ship', notes: 'Shipping', schedule: undefined },
  pick_up: { address: undefined, notes: 'Pickup', schedule: 'Pickup Date' },
};

/** Where the order goes and when, whom to call, and who pays: a row each, which opens what can change it. */
@Component({
  selector: 'qz-payment-details',
  imports: [NgTemplateOutlet, PhoneNumberGeneralInputComponent, ShippingOptionsFilterPipe],
  templateUrl: './payment-details.component.html',
  styleUrl: './payment-details.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentDetailsComponent {
  protected readonly customers = inject(CustomerService);
  protected readonly form = inject(OrderForm);
  private readonly order = inject(FormOrder);
  protected readonly pages = inject(OrderPages);
  protected readonly times = inject(OrderTimes);

  /**
   * The formatters are plain functions of other modules, made members so that the template can
   * call them.
   */
  protected readonly cardText = creditCardFormat;
  protected readonly dayText = written;
  protected readonly prefixes = computed(() => PREFIXES[this.form.offerType()]);

  /**
   * Entries that lack a value are marked only after the form was submitted, so a customer who has
   * just arrived sees no errors.
   */
  protected isMissing(entry: Entry): boolean {
    return this.order.formSubmitted() && this.form.missing().includes(entry);
  }

  /**
   * Empty parts are dropped before joining, so no stray commas remain: Port, NY, 10001 with apt 4
   * gives "Port, NY, 10001 #4", and without the city "NY, 10001 #4".
   */
  protected secondLine({ city, state, zipcode, apt }: AddressRecord): string {
    return [city, state, zipcode].filter(Boolean).join(', ') + (apt ? ` #${apt}` : '');
  }
}

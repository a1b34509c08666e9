import { Injectable } from '@angular/core';
import type { Identifier } from '../../core/models/product';
import { restClient } from './rest-client';

type Parameters = Readonly<Record<string, unknown>>;

/** Tells the platform of events in the app, each with what is known of the app, the phone and the customer. */
@Injectable({ providedIn: 'root' })
export class SendPingService {
  private systemType = '';
  private base: Parameters = {};
  private customer?: { readonly id?: Identifier };

  init(systemType: string, base: Parameters): void {
    this.systemType = systemType;
    this.base = base;
  }

  addCustomerData(customer: { readonly id?: Identifier }): void {
    this.customer = customer;
  }

  /** What is known of the app counts more than what the event says of it. */
  sendEventPing(type: string, parameters: Parameters = {}): unknown {
    const record = { ...parameters, ...this.base, customer_id: this.customer?.id };
    return restClient()?.widgetStat.event(this.systemType, type, record);
  }
}

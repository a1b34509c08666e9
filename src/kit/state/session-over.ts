import { InjectionToken, signal } from '@angular/core';
import type { CustomerModel } from '../../core/models/customer';

/** The customer whom the page still shows though his session has ended. What is his looks empty until he signs in again. */
export const SESSION_OVER = new InjectionToken('SESSION_OVER', {
  factory: () => signal<CustomerModel | undefined>(undefined),
});

/*
 * Takes the phone app from the given injector and starts it.
 */
import type { EnvironmentInjector } from '@angular/core';
import { PhoneApp } from './phone-app';

export const start = (injector: EnvironmentInjector): Promise<void> => injector.get(PhoneApp).start();

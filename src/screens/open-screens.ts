import { ApplicationRef, EnvironmentInjector, createComponent } from '@angular/core';
import { ScreenOutletComponent } from './screen-outlet.component';
import { States } from './states';

/** Fills the page with the screens of its table, and begins with the one that its address names. */
export function openScreens(environmentInjector: EnvironmentInjector): void {
  const hostElement = document.body.appendChild(document.createElement('qz-screens'));
  const outlet = createComponent(ScreenOutletComponent, { environmentInjector, hostElement });
  environmentInjector.get(ApplicationRef).attachView(outlet.hostView);
  environmentInjector.get(States).start();
}

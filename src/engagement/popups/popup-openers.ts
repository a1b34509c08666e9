import type { EnvironmentInjector, Type } from '@angular/core';
import { loadPatiently } from '../../shared/load-patiently';
import type { PopupRecord } from '../../core/rest/answers';
import { loadCleaner } from '../../kit/html/safe-html.directive';

/** Shows the popups of one key. */
export interface PopupOpener {
  /** Ends when the popup has been closed, and with it all that follows from it. */
  call(popup: PopupRecord): Promise<void>;
}

const OPENERS: Readonly<Record<string, () => Promise<Type<PopupOpener>>>> = {
  sms_optin: () => import('./sms-optin/sms-optin-popup.service').then((module) => module.SmsOptinPopupService),
  custom: () =>
    Promise.all([import('./custom/custom-popup.service'), loadCleaner()]).then(([module]) => module.CustomPopupService),
  age_verification: () =>
    import('./age-verification-popup.service').then((module) => module.AgeVerificationPopupService),
};

export const hasOpener = ({ key }: PopupRecord): boolean => Object.hasOwn(OPENERS, key);

/** Loads all that a popup needs, so that it opens at once when it is called. */
export async function openerFor({ key }: PopupRecord, injector: EnvironmentInjector): Promise<PopupOpener> {
  const [opener] = await loadPatiently(() => Promise.all([OPENERS[key]!(), import('../../core/dialogs/dialog-kit')]));
  return injector.get(opener);
}

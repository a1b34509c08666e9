import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { PopupSchedule } from './popup-schedule';

/**
 * Shows nothing itself: as long as it is on the page, the store's popups open there. A page opens one by its key with the
 * window's event "openPopup": `new CustomEvent('openPopup', { detail: { key: 'sms_optin' } })`.
 */
@Component({ selector: 'qz-popup-manager', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class PopupManagerComponent {
  /** The store's popups as JSON text, in place of those that the server has. */
  readonly popups = input<string | null>();
  /** The signed-in customer's notification preferences as JSON text, in place of those that the server has. */
  readonly notificationPreferences = input<string | null>();

  constructor() {
    const schedule = inject(PopupSchedule);
    const configuration = inject(ConfigManagerService);
    const store = computed(() => configuration.actualEntityStr);
    effect((onCleanup) => {
      const given = { popups: this.popups(), notificationPreferences: this.notificationPreferences() };
      // A merchant's page may learn only later for which store it stands.
      if (store() || given.popups) onCleanup(untracked(() => schedule.start(given)));
    });
  }
}

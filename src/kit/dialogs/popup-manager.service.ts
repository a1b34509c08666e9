import { Injectable, Type, inject } from '@angular/core';
import { Outcome } from '../../core/state/outcome';
import { Logger } from '../../shared/logger';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener, DialogOptions } from '../../core/dialogs/dialog-opener';
import { isComponent } from '../../core/elements/element-registry';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { ConfirmationPopupData } from './confirmation-popup.component';
import { ElementStorageService } from '../storage/element-storage.service';

export type { ConfirmationPopupData };

/** When popups were shown or accepted: milliseconds since 1970 under "<popup key>-<popup id>", oldest first. */
export type PopupTimes = Record<string, number[]>;

/** A dialog's component, or better the function that loads it. */
export type PopupComponent = Type<unknown> | (() => Promise<Type<unknown>>);

const INVOCATION_TIMES = 'popupsInvocationTimes-v2';
const APPROVAL_TIMES = 'popupsApprovalTimes-v2';
const DECLINED = 'decline';

/** Opens popups as promises, and remembers when the marketing ones were shown and accepted. */
@Injectable({ providedIn: 'root' })
export class PopupManagerService {
  private readonly storage = inject(ElementStorageService);
  private readonly dialogs = inject(DialogOpener);
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly configuration = inject(ConfigManagerService);

  /** Resolves when the customer confirms; rejects with "decline", or with nothing when he closes the dialog. */
  openConfirmationPopup(data: ConfirmationPopupData): Promise<true> {
    return this.openPopup<true>(
      () => import('./confirmation-popup.component').then((module) => module.ConfirmationPopupComponent),
      data,
      'confirmation-popup',
    );
  }

  /**
   * Resolves with what the dialog was closed with. An empty answer and "decline" count as a refusal and reject.
   */
  async openPopup<R = unknown>(
    component: PopupComponent,
    data?: unknown,
    panelClass = 'popup',
    options: Omit<DialogOptions, 'data' | 'panelClass'> = {},
  ): Promise<R> {
    const load = isComponent(component) ? () => Promise.resolve(component) : component;
    const result = await this.dialogs.open<R>(load, { ...options, data, panelClass });
    if (!result || result === DECLINED) throw result;
    return result;
  }

  setInvocationTime(popupKey: string, popupId: string | number): Promise<void> {
    return this.recordTime(INVOCATION_TIMES, this.buildPopupLocalStoreUuid(popupKey, popupId));
  }

  setApprovalTime(popupKey: string, popupId: string | number): Promise<void> {
    return this.recordTime(APPROVAL_TIMES, this.buildPopupLocalStoreUuid(popupKey, popupId));
  }

  getInvocationTimes(): Promise<PopupTimes> {
    return this.readTimes(INVOCATION_TIMES);
  }

  getApprovalTimes(): Promise<PopupTimes> {
    return this.readTimes(APPROVAL_TIMES);
  }

  buildPopupLocalStoreUuid(popupKey: string, popupId: string | number): string {
    return `${popupKey}-${popupId}`;
  }

  /** The store's popups as JSON text: those that the page gave, or else the server's. Nothing when they can't be had. */
  async handlePopups(popups?: string | null): Promise<string | undefined> {
    return popups || this.fetchAsText('popups', this.vornNet.getPopups());
  }

  /** The signed-in customer's notification preferences as JSON text, in the same way. */
  async handleNotificationPreferences(preferences?: string | null): Promise<string | undefined> {
    if (preferences || !this.customers.loggedIn) return preferences || undefined;
    const { merchantId } = this.configuration;
    if (merchantId === undefined) return undefined;
    return this.fetchAsText('preferences', this.vornNet.CustomerUser.getNotificationPreferences(merchantId));
  }

  private async fetchAsText(what: string, answer: Outcome<unknown>): Promise<string | undefined> {
    try {
      return JSON.stringify(await answer);
    } catch (failure) {
      // Nobody misses them, and whoever leaves a page ends its requests.
      Logger.warn(`[PopupManagerService] The ${what} could not be loaded:`, failure);
      return undefined;
    }
  }

  private async recordTime(storageKey: string, popup: string): Promise<void> {
    const times = new Map(Object.entries(await this.readTimes(storageKey)));
    times.set(popup, [...(times.get(popup) ?? []), Date.now()]);
    await this.storage.store(storageKey, JSON.stringify(Object.fromEntries(times)));
  }

  /** What nobody can read is no record: kept, it would have each popup shown on every page. */
  private async readTimes(storageKey: string): Promise<PopupTimes> {
    const text = await this.storage.fetch(storageKey);
    if (!text) return {};
    try {
      const times = Object.entries((JSON.parse(text) as PopupTimes | null) ?? {});
      return Object.fromEntries(times.filter(([, list]) => Array.isArray(list)));
    } catch {
      Logger.warn('[PopupManagerService] getLocalStorageTimes: error parsing data:', text);
      return {};
    }
  }
}

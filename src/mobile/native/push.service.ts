import { Injectable, Injector, inject } from '@angular/core';
import { loadPatiently } from '../../shared/load-patiently';
import type { NotificationAction, StoreNotification } from '../../kit/messages/popup.service';
import { ELEMENT_ACTIONS, type ElementAction } from '../../shared/actions';
import { Logger } from '../../shared/logger';
import { OutsideActions } from './outside-actions';

/** What the app shows of a push message, or of what the store has to say. */
export type AppNotification = StoreNotification & Readonly<Record<string, unknown>>;

type PushHandler = (data: AppNotification, caller?: string) => void;

declare global {
  interface Window {
    /** The phone calls these when somebody taps a notification outside the app. */
    push?: Record<string, PushHandler>;
  }
}

const PREFIX = 'push.';

/** The phone hands a message over in a record of its own. */
function actionsOf(data: AppNotification | undefined): readonly NotificationAction[] {
  const more = data?.['additionalData'] as AppNotification | undefined;
  const actions = data?.actions ?? more?.actions;
  return Array.isArray(actions) ? (actions as NotificationAction[]).filter(Boolean) : [];
}

/** Leads from a notification to the actions of the app, and only to those. */
@Injectable({ providedIn: 'root' })
export class PushService {
  private readonly injector = inject(Injector);
  private readonly outside = inject(OutsideActions);

  /** After a followed message, the store's own is left out once: the reader of this flag clears it. */
  stopAppNotification = false;

  publish(): void {
    window.push = Object.fromEntries(
      ELEMENT_ACTIONS.map(({ name }) => [name, (data, caller) => this.perform(name, data, caller)]),
    ) as NonNullable<Window['push']>;
  }

  supportedActions(): readonly ElementAction[] {
    return ELEMENT_ACTIONS;
  }

  /** What a button of a notification does. */
  actionToFunction({ callback = '' }: NotificationAction, notification: AppNotification, caller: string): () => void {
    const data = structuredClone(notification);
    const name = callback.startsWith(PREFIX) ? callback.slice(PREFIX.length) : '';
    return () => {
      const table = window.push ?? {};
      if (Object.hasOwn(table, name)) table[name]!(data, caller);
      else Logger.log(`[PushService] There is no action ${callback}`);
    };
  }

  private perform(name: string, data: AppNotification, caller?: string): void {
    this.stopAppNotification = true;
    const chosen = actionsOf(data).find(({ callback }) => callback === PREFIX + name);
    if (chosen) this.outside.openFromOutside({ action: name, params: chosen.params });
    loadPatiently(() => import('./push-reports')).then(
      ({ PushReports }) => this.injector.get(PushReports).reportAction(name, data, caller),
      (failure: unknown) => Logger.error('[PushService] A tapped message was not reported', failure),
    );
  }
}

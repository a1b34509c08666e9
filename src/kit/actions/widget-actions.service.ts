import { Injectable, InjectionToken, inject } from '@angular/core';
import { isMainWindow } from '../../shared/page-elements';
import { callRemote } from '../../shared/remote-functions';
import { BaseActionsService } from './base-actions.service';

/**
 * The actions of a frame on a merchant's page. What the frame's screens don't register is performed by the widget that
 * holds the frame. Nobody waits for it: the widget gives no answer.
 */
@Injectable({ providedIn: 'root' })
export class WidgetActionsService extends BaseActionsService {
  private widgetName = '';

  constructor() {
    super();
    for (const { name } of this.getAllActions()) {
      if (this.operations.has(name)) continue;
      this.registerAction(name, (params, widget = this.widgetName) => {
        void callRemote(`${widget}_performAction`, { action: name, params }, isMainWindow());
      });
    }
  }

  /** Names the widget that holds this frame, also for the elements in it. */
  initializeForWidget(name: string): void {
    this.widgetName = name;
    (window.ostrelWidget ??= {}).__currentWidgetName = name;
  }
}

/** The actions of this page. The phone app provides its own. */
export const ActionsService = new InjectionToken<BaseActionsService>('ActionsService', {
  factory: () => inject(WidgetActionsService),
});

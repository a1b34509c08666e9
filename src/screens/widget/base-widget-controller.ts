import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ActionsService } from '../../kit/actions/widget-actions.service';
import { isMainWindow } from '../../shared/page-elements';
import { jsonText } from '../../shared/plain-data';
import { callRemote, registerRemote } from '../../shared/remote-functions';
import { States } from '../states';
import { InitializationParamsService } from './initialization-params.service';

interface ColorScheme {
  update(colours: unknown): void;
}

const LOCATION_PARTS = [
  'href',
  'origin',
  'protocol',
  'host',
  'hostname',
  'port',
  'pathname',
  'search',
  'hash',
] as const;

/**
 * This page's side of a widget on a merchant's page: what that page tells it, and what it asks and reports there. A
 * frame has one. Widgets on the page itself provide one each with their component, and then all of it stays in the page.
 */
@Injectable({ providedIn: 'root' })
export class BaseWidgetController {
  private readonly actions = inject(ActionsService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly params = inject(InitializationParamsService);
  private readonly states = inject(States);
  private readonly callbacks = new Map<string, (data: never) => unknown>();

  widgetName = '';

  /** Begins the conversation, and with it the reports of the screens that this frame opens. */
  initializeForWidget(name: string): void {
    this.widgetName = name;
    this.registerCall('setColorScheme', (colours: unknown) => this.colour(colours));
    this.params.onSet(() => this.colour(this.params.getParam('color_scheme')));
    this.registerCall('setInitializationParams', (params: object) => this.params.setParams({ ...params }));
    // On the page itself there is one address, and it is the page's.
    if (isMainWindow()) return;
    this.states.onTransition(() => this.reportLocation());
    this.params.onSet(() => {
      this.states.addsEntries = this.keepsOwnHistory;
      this.analytics.tellPage = (report) => this.makeCall<boolean>('report', report);
    });
  }

  /** Serves a function to the merchant's page. Registered again, the later callback counts. */
  registerCall(name: string, callback: (data: never) => unknown): void {
    const isNew = !this.callbacks.has(name);
    this.callbacks.set(name, callback);
    if (isNew) registerRemote(`${this.widgetName}_${name}`, (data) => this.callbacks.get(name)!(data), true);
  }

  /** Without somebody who serves it on the page, the promise stays open. */
  makeCall<R = unknown>(name: string, params?: unknown): Promise<R | undefined> {
    return callRemote<R>(`${this.widgetName}_${name}`, params, isMainWindow());
  }

  /** Tells the page that it may send its parameters. The frame's script knows by then for whom it makes requests. */
  notifyReady(): void {
    if (!isMainWindow()) void this.makeCall('innerReady');
  }

  getWidgetParam<T = unknown>(name: string): T | undefined {
    return this.params.getParam<T>(name);
  }

  hasWidgetParam(name: string): boolean {
    return this.params.hasParam(name);
  }

  performWidgetAction(action: string, params?: object): void {
    this.analytics.trackEvent({ category: 'storefront', action, label: jsonText(params) });
    void this.actions.performAction(action, params, this.widgetName);
  }

  /** Without a report, the page around keeps no history of the frame's screens, and the frame has to. */
  private get keepsOwnHistory(): boolean {
    return Boolean(this.getWidgetParam('disable_location_hash_sync'));
  }

  private colour(colours: unknown): void {
    if (colours) (window.ostrelWidget?.utils?.color_scheme as ColorScheme | undefined)?.update(colours);
  }

  /** The address has changed once the transition is over. */
  private reportLocation(): void {
    if (this.keepsOwnHistory) return;
    setTimeout(() => {
      const { name: stateName, params: state } = this.states.current();
      const locationObj = Object.fromEntries(LOCATION_PARTS.map((part) => [part, window.location[part]]));
      void this.makeCall('widgetLocationChanged', { locationObj, state, stateName });
    });
  }
}

import type { WidgetNamespace, WidgetUtilities } from '../shared/window';
import type { InitParameters } from './loader/start';
import type { Iframe, WidgetFrame } from './messaging/frames';
import type { HeldCalls } from './messaging/held-calls';
import type { MessageBus } from './messaging/message-bus';
import type { RemoteFunctionModule } from './messaging/remote-functions';
import type { KnownWindow } from './messaging/trust';
import { widgetNamespace } from './utilities/sdk-utilities';

/** `ostrelWidget` as the widget layer's own scripts know it. Each module adds its members when it is installed. */
export interface SdkNamespace extends WidgetNamespace {
  utils?: WidgetUtilities & {
    messages?: MessageBus;
    remote_function?: RemoteFunctionModule;
    resource_storage?: { fetchAPI(url: string, data?: object): Promise<unknown> };
  };
  /** Windows of the frames that this window injected. */
  iframes?: (Window | null)[];
  Iframe?: typeof Iframe;
  knownWindows?: WeakMap<Window, KnownWindow>;
  heldCalls?: HeldCalls;

  /** Set by the loader on a merchant's page. */
  loaded?: boolean;
  startUpTime?: number;
  iframe?: WidgetFrame;
  sentInitialPingStat?: boolean;
  initParams?: InitParameters;
  loadedOnMainWindow?: boolean;
  /** Whether "QZ_ostrelWidgetReady" was fired. */
  isReady?: boolean;
}

export const sdkNamespace = (): SdkNamespace => widgetNamespace() as SdkNamespace;

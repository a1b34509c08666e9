import type { WidgetNamespace, WidgetUtilities } from '../shared/window';
import type { ResourceStorage } from './inner-frame/access/resource-storage';
import type { StatisticsReports } from './inner-frame/access/statistics-reports';
import type { StorageProvider } from './inner-frame/access/storage-provider';
import type { SourceCache } from './inner-frame/source-cache';
import type { InitParameters, init } from './loader/start';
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
    resource_storage?: Partial<ResourceStorage> & { fetchResourceInner?: SourceCache['fetchResource'] };
    storageProvider?: StorageProvider;
  };
  /** Windows of the frames that this window injected. */
  iframes?: (Window | null)[];
  /** The same frames, which know their present windows. */
  widgetFrames?: WidgetFrame[];
  Iframe?: typeof Iframe;
  knownWindows?: WeakMap<Window, KnownWindow>;
  heldCalls?: HeldCalls;
  stats?: StatisticsReports;

  /** Set by the loader on a merchant's page. */
  loaded?: boolean;
  init?: typeof init;
  startUpTime?: number;
  iframe?: WidgetFrame;
  sentInitialPingStat?: boolean;
  initParams?: InitParameters;
  loadedOnMainWindow?: boolean;
  /** Whether "QZ_ostrelWidgetReady" was fired. */
  isReady?: boolean;

  /** How the merchant's page is set up, as the inner frame was told. */
  originURL?: string;
  useMainWindowForXHR?: boolean;
  useStandaloneRequests?: boolean;
}

export const sdkNamespace = (): SdkNamespace => widgetNamespace() as SdkNamespace;

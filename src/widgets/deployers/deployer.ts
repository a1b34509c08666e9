import { error_log, sdkNamespace } from '../../sdk';
import type { ColourScheme } from '../../shared/colours';
import type { GlobalConfig } from '../../shared/global-config';
import { colourPage } from '../page/page-colours';
import { pageProviders } from '../providers/page-providers';
import type { PageConfig, WebProvider } from '../providers/web-provider';
import type { DeployerPattern } from './patterns';

/** Puts the shop on one kind of page, as the page's configuration wants it. */
export interface Deployer {
  pattern: DeployerPattern;
  /** Where the main widget goes. */
  element: Element;
  /** What the page says. */
  initConfig: PageConfig;
  /** The same, until the configuration of the platform takes its place. */
  config: GlobalConfig;
  provider: WebProvider;
  merchantId?: string | number;

  /** Says whether the page got its shop. Without a configuration it stays as it was. */
  deploy(): Promise<boolean>;
  /** Puts the parts on the page. Its end is that of the wait for the main widget; false, when there is nothing to show. */
  _deploy(): unknown;
  _deployMenu(): void;
  getOrigin(): string;
  getMerchantId(): string | number | undefined;
  setColorScheme(scheme: ColourScheme): void;
}

export function tellOrigin(deployer: Deployer): void {
  const tell = sdkNamespace().utils!.setSDKClientOrigin as (origin: string) => Promise<unknown>;
  // A lost name is no reason to sell nothing.
  tell(deployer.getOrigin()).catch(() => undefined);
}

export function takeColours(deployer: Deployer): void {
  if (deployer.config.colorScheme) deployer.setColorScheme(deployer.config.colorScheme);
}

/** Of all that a page has, one has added the panels. */
const deployers: Deployer[] = [];

/** Calls what merchants' scripts have set on any deployer of the page. */
export function tellDeployers(callback: string, data: unknown): void {
  for (const deployer of deployers as (Deployer & Record<string, ((data: unknown) => unknown) | undefined>)[])
    deployer[callback]?.(data);
}

export function fillDeployer(
  deployer: Deployer,
  pattern: DeployerPattern,
  element: Element,
  config: PageConfig,
  record = config,
): void {
  deployers.push(deployer);
  Object.assign(deployer, { pattern, element, initConfig: config, config: record, merchantId: record.merchantId });
  deployer.provider = new pageProviders[pattern.provider](record);
  if (pattern.early?.includes('colours')) takeColours(deployer);
  if (pattern.early?.includes('origin')) tellOrigin(deployer);
}

/** What all deployers do alike. Each adds its `_deploy`. */
export const deployerOperations: Partial<Deployer> & ThisType<Deployer> = {
  async deploy() {
    try {
      this.config = await this.provider.getConfig();
    } catch (failure) {
      error_log('The shop could not be put on this page:', failure);
      return false;
    }
    this.provider.analytics.initAnalytics();
    this.merchantId = this.config.merchantId;
    // The cart of the page waits to hear whose it is.
    (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId ??= this.merchantId;
    takeColours(this as Deployer);
    if (!this.pattern.early?.includes('origin')) tellOrigin(this as Deployer);
    if ((await this._deploy()) === false) return false;
    if (this.pattern.reportedAs) sdkNamespace().stats!.trackLoadEvent(this.pattern.reportedAs);
    return true;
  },

  _deployMenu() {
    this.provider.deployMenu();
  },

  getOrigin() {
    return `app://${this.pattern.originWord}.${this.config.webId}`;
  },

  getMerchantId() {
    return this.merchantId;
  },

  setColorScheme: colourPage,
};

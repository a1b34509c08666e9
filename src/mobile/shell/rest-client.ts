/** The page's own REST client, as far as the app asks it who it is and reports to the platform. */
export interface AppRestClient {
  getAPIKey(): string;
  getAPIHost(): string;
  getGUID(): string;
  getClientOrigin(): string | undefined;
  setClientOrigin(origin: string): void;
  readonly widgetStat: {
    appPing(appId: string, version: string, uuid: string, device: object, pushToken?: string): unknown;
    appError(appId: string, version: string, uuid: string, error: string): unknown;
    event(widget: string, name: string, params: object): unknown;
  };
}

export const restClient = (): AppRestClient | undefined => window.VornNet as unknown as AppRestClient | undefined;

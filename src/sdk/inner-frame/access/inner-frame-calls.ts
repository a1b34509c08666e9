import { remoteFunctions } from '../../messaging';

export interface CookieStatus {
  readonly has_cookies?: unknown;
  readonly [key: string]: unknown;
}

const check = (stage: 'init' | 'verify') => remoteFunctions().call<CookieStatus | null>('SDK_cookieCheck', stage);

/** Servers say it with a flag, a number or an empty text; a status that does not speak of cookies is no refusal. */
const refusesCookies = ({ has_cookies }: CookieStatus): boolean => has_cookies != null && Number(has_cookies) === 0;

export const innerFrameCalls = {
  /** Whether the platform gets its cookies back. The first request sets one, so only a second one can tell. */
  async hasCookies(): Promise<CookieStatus | null> {
    const first = await check('init');
    if (!first) throw new Error('The server could not be asked about cookies');
    return refusesCookies(first) ? check('verify') : first;
  },
  /** The shopper has allowed them. */
  cookiesApproved: () => remoteFunctions().call('SDK_cookiesApproved'),
  /** From where the requests of this page come, as the server is told. */
  setSDKClientOrigin(origin: string) {
    // A page that takes the inner frame out gets another one, which learns it from here.
    (window.ostrelWidgetLoaderConfig ??= {}).clientOrigin = origin;
    return remoteFunctions().call('SDK_setClientOrigin', origin);
  },
};

/**
 * Everything that differs between one installation and the next: hosts, keys, addresses of outside scripts.
 *
 * An empty text switches the feature off. The defaults run the sample store; a build takes others from the JSON file
 * that the environment variable `OSTREL_SETTINGS` names.
 */
export interface ClientSettings {
  /**
   * Host of the pictures that belong to the client itself, and of what the platform keeps for all stores, such as
   * `html-policies/`; empty: the widget host, or else the page's own origin.
   */
  readonly assetHost: string;
  /** Further hosts of the store's pictures: answers of the shopping assistant show none from elsewhere. */
  readonly pictureHosts: readonly string[];
  /** Key of requests that no page configuration gives one to. */
  readonly defaultApiKey: string;
  /**
   * REST hosts by the word in a page's address that chooses them. A word without a host is ordinary text. Without a
   * production host, the host that the client's script came from is asked. Where it is that of `widgetHosts`, too, its
   * pages ask the name under which they were opened: a host may have several.
   */
  readonly apiHosts: Readonly<Record<'ostrel-production' | 'ostrel-staging' | 'ostrel-local', string>>;
  /**
   * Hosts of the loader and its frames, by the same words. Without a production host, they stay where the loader's
   * script came from.
   */
  readonly widgetHosts: ClientSettings['apiHosts'];
  /** Hosts of the live connection that belong to them. */
  readonly websocketHosts: Readonly<Record<'production' | 'staging' | 'local', string>>;

  readonly googleFontsService: string;
  readonly googleTagScript: string;
  readonly facebookPixelScript: string;
  readonly mapsScript: string;
  readonly mapsKey: string;
  /** Where the maps service shows places, directions and maps for frames. */
  readonly mapsSite: string;
  /** Where it draws maps as pictures. */
  readonly mapsPictures: string;
  readonly captchaScript: string;
  readonly captchaKey: string;
  /** Script of a well-known advertising network, asked for only to learn whether an ad blocker runs. */
  readonly advertisingScript: string;

  /** The site of the platform that the stores belong to. */
  readonly platformSite: string;
  /** Where visitors are led who are too young for a store's offers. */
  readonly responsibleDrinkingPage: string;

  /** Folder of the processor Braintree's client library, without its last slash. */
  readonly braintreeLibrary: string;
  /** Checkout hosts of the processor Adyen by the environment that the server names. Without a host it is off. */
  readonly adyenHosts: Readonly<Record<string, string>>;
  /** Host of that processor's pictures of cards; empty: the client's own. */
  readonly cardLogosHost: string;
  readonly stripeScript: string;
  readonly googlePayScript: string;
  /** "PRODUCTION" charges real cards. */
  readonly googlePayEnvironment: 'TEST' | 'PRODUCTION';
  /** The platform's own identifier with Google Pay. */
  readonly googlePayMerchantId: string;
  /** The same for the button that `google_pay.html` shows to pages of others; empty: there is none. */
  readonly googlePayFrameMerchantId: string;
  /** Watches how somebody comes to order in the cart of a merchant's page, for a service that screens orders for fraud. */
  readonly fraudScript: string;
  /** Checksums of outside scripts that never change, by their address: a browser refuses any other file. */
  readonly scriptIntegrity: Readonly<Record<string, string>>;

  /** Where a link is shared; the link itself follows in the query. */
  readonly facebookShareAddress: string;
  readonly xShareAddress: string;

  /** Sign-in with Facebook needs the identifier of the installation's application and the address of the library. */
  readonly facebookAppId: string;
  readonly facebookLoginScript: string;
  readonly googleAuthClientId: string;
  readonly googleIdentityScript: string;

  /** The phone app's identifier, under which the server has its configuration, and the store that it begins with. */
  readonly appBundleId: string;
  readonly appMerchantId: string;
  /** The chain's name in the app, where no logo is shown. */
  readonly appName: string;
  /** The app's number in the store that phones of its maker get their apps from; only digits count. */
  readonly appleId: string;
  /** Names the app's owner to Apple Pay. */
  readonly applePayMerchantId: string;
  /** As six digits, such as "#cc8a00": the colour of the phone's status bar is made from it. */
  readonly appStatusBarColour: string;
  /**
   * Hosts whose scripts the store's configuration may add to the app. Those that other settings name run there anyway;
   * what they load from further hosts has to be named here.
   */
  readonly appScriptHosts: readonly string[];

  /** Its version, as its users and their mails name it. */
  readonly appVersion: string;
  /** Address for the mails of users whom something in the app has failed. */
  readonly feedbackMail: string;
  /** Where shoppers reach the platform itself. */
  readonly supportMail: string;
  readonly supportPhone: string;

  /** Where testers are who ask for "ostrel-office" in a page's address. */
  readonly testPosition: { readonly lat: number; readonly lng: number };

  /** Name of the store whose products are chosen through the option matrix. */
  readonly matrixMerchantName: string;
  /** The one store that has pages for the options of a product; empty: there is none. */
  readonly optionLinkMerchantId: string;
  /** Name of the window member by which an end-to-end test runner shows itself. */
  readonly testRunnerMember: string;
}

const defaults: ClientSettings = {
  assetHost: '',
  pictureHosts: [],
  defaultApiKey: 'sample-store',
  apiHosts: { 'ostrel-production': '', 'ostrel-staging': '', 'ostrel-local': '' },
  widgetHosts: { 'ostrel-production': '', 'ostrel-staging': '', 'ostrel-local': '' },
  websocketHosts: { production: '', staging: '', local: '' },
  googleFontsService: '',
  googleTagScript: '',
  facebookPixelScript: '',
  mapsScript: '/outside/maps.js',
  mapsKey: '',
  mapsSite: '/outside/maps',
  mapsPictures: '/outside/maps/api/staticmap',
  captchaScript: '/outside/captcha.js',
  captchaKey: 'sample-captcha',
  advertisingScript: '',
  platformSite: '/sites',
  responsibleDrinkingPage: '/under-age-drinking',
  braintreeLibrary: '/outside/braintree',
  adyenHosts: { test: '/outside/adyen' },
  cardLogosHost: '',
  stripeScript: '/outside/stripe.js',
  googlePayScript: '/outside/google-pay.js',
  googlePayEnvironment: 'TEST',
  googlePayMerchantId: 'SAMPLEMERCHANT00',
  googlePayFrameMerchantId: '',
  fraudScript: '',
  scriptIntegrity: {},
  facebookShareAddress: 'https://www.facebook.com/sharer/sharer.php',
  xShareAddress: 'https://x.com/share',
  facebookAppId: '100200300400500',
  facebookLoginScript: '/outside/facebook-login.js',
  googleAuthClientId: 'sample-google-client',
  googleIdentityScript: '/outside/google-identity.js',
  appBundleId: 'example.pellworth.store',
  appMerchantId: '4101',
  appName: 'Pellworth Cellars',
  appleId: '',
  applePayMerchantId: 'merchant.example.pellworth',
  appStatusBarColour: '#cc8a00',
  appScriptHosts: [],
  appVersion: 'sample',
  feedbackMail: 'app@pellworth.example',
  supportMail: 'help@ostrel.example',
  supportPhone: '212-555-0100',
  testPosition: { lat: 41.0391, lng: -73.8712 },
  matrixMerchantName: '',
  optionLinkMerchantId: '',
  testRunnerMember: '',
};

declare const __OSTREL_SETTINGS__: Partial<ClientSettings> | undefined;

export const settings: ClientSettings = {
  ...defaults,
  ...(typeof __OSTREL_SETTINGS__ === 'undefined' ? {} : __OSTREL_SETTINGS__),
};

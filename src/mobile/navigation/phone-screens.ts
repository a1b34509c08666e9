import { inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { type State, States, screen } from '../../screens';
import { leavePage, reloadPage } from '../../shared/leave-page';
import { nativeBridge } from '../../shared/native-bridge';
import { settings } from '../../shared/settings';
import { AppSession } from '../app-session';

/** As the login and the registration show it, on light ground. */
const storeLogo = (config: ConfigManagerService): string | undefined =>
  (config.currentMerchant?.['assets'] as { readonly campaign_logo_on_light_background?: string } | undefined)
    ?.campaign_logo_on_light_background;

/** Every screen of the phone app, under the name by which menus, actions and push messages open it. */
export const PHONE_SCREENS: readonly State[] = [
  {
    name: 'core',
    url: '/',
    screen: screen(() => import('../screens/core.screen').then((module) => module.CoreScreenComponent)),
  },
  {
    name: 'core.views',
    url: '/views',
    params: { title: null, canGoBack: false },
    screen: screen(() => import('../screens/home.screen').then((module) => module.HomeScreenComponent)),
  },
  {
    name: 'core.product',
    url: '/product',
    params: { title: 'Product', product: null, canGoBack: true },
    screen: screen(() => import('../screens/product.screen').then((module) => module.ProductScreenComponent)),
  },
  {
    name: 'checkout',
    url: '/checkout',
    params: { title: 'Cart', canGoBack: true },
    cache: false,
    screen: screen(
      () => import('../../checkout').then((module) => module.CartPageComponent),
      () => {
        const config = inject(ConfigManagerService);
        return { inputs: { merchantId: () => config.merchantId } };
      },
    ),
  },
  {
    name: 'fulfillmentPolicy',
    url: '/fulfillment-policy',
    params: { title: 'Fulfillment Policy', canGoBack: true },
    screen: screen(() => import('../screens/information').then((module) => module.FulfillmentPolicyComponent)),
  },
  {
    name: 'about',
    url: '/about',
    params: { title: 'About', canGoBack: true, requestedPolicy: null },
    // An opened policy has no way back to the list of them.
    cache: false,
    screen: screen(
      () => import('../screens/information').then((module) => module.AboutPageComponent),
      ({ requestedPolicy }) => ({
        inputs: {
          deviceInfo: () => nativeBridge()?.device ?? {},
          appVersion: () => settings.appVersion,
          openURLCallback:
            () =>
            ({ url }) =>
              void leavePage(url, { newWindow: '_system' }),
          requestedPolicy: () => requestedPolicy as string | null,
        },
      }),
    ),
  },
  {
    name: 'systemDown',
    url: '/systemDown',
    cache: false,
    screen: screen(
      () => import('../screens/information').then((module) => module.SystemDownPageComponent),
      () => ({ inputs: { resetAppCallback: () => reloadPage } }),
    ),
  },
  {
    name: 'register',
    url: '/register',
    params: { title: 'Sign Up', canGoBack: true },
    // The phone may be somebody else's the next time.
    cache: false,
    screen: screen(
      () => import('../../account').then((module) => module.CustomerRegisterComponent),
      () => {
        const [config, session, states] = [inject(ConfigManagerService), inject(AppSession), inject(States)];
        return {
          inputs: { merchantId: () => config.merchantId, logo: () => storeLogo(config) },
          outputs: { onRegister: () => session.goOn(), onClose: () => void states.go('login') },
        };
      },
    ),
  },
];

const LOGIN = { name: 'login', url: '/login', params: { title: 'Login', canGoBack: true }, cache: false } as const;

/** The store's configuration chooses between two logins, once for each start of the app. */
export const loginScreen = (raw = window.qzRawGlobalConfig): State =>
  raw?.['opt_for_ce_login']
    ? {
        ...LOGIN,
        screen: screen(
          () => import('../../account').then((module) => module.LoginPageComponent),
          () => {
            const session = inject(AppSession);
            return { inputs: { onLoginCallback: () => () => session.goOn() } };
          },
        ),
      }
    : {
        ...LOGIN,
        screen: screen(
          () => import('../../account').then((module) => module.CustomerLoginComponent),
          () => {
            const [config, session, states] = [inject(ConfigManagerService), inject(AppSession), inject(States)];
            const bridge = nativeBridge();
            return {
              inputs: {
                merchantId: () => config.merchantId,
                isPhone: () => bridge !== undefined,
                logo: () => storeLogo(config),
                signupMessage: () => config.signUpMessage,
                allowAppleLogin: () => Boolean(raw?.['apple_sign_in_enabled']) && bridge?.platform === 'ios',
              },
              outputs: { onLogin: () => session.goOn(), onGoToRegister: () => void states.go('register') },
            };
          },
        ),
      };

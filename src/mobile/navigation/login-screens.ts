/*
 * Describes the screens for signing in and for registering, as rows of the app's table. Each row
 * loads its component or element only on demand and ties it to the app: inputs are functions that
 * read the configuration, and outputs let the session go on or lead from one of the two screens to
 * the other.
 */
import { inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { States, screen, elementScreen } from '../../screens';
import { nativeBridge } from '../../shared/native-bridge';
import { AppSession } from '../app-session';
import type { AppRecord } from '../shell/app-record';
import type { AppScreen } from './app-screen';

/** As the login and the registration show it, on light ground. */
const storeLogo = (config: ConfigManagerService): string | undefined =>
  config.currentMerchant?.assets?.campaign_logo_on_light_background;

export const REGISTER_SCREEN: AppScreen = {
  name: 'register',
  url: '/register',
  params: { title: 'Sign Up', canGoBack: true },
  role: 'login',
  menuLine: 'profile',
  keepsPlace: true,
  // The phone may be somebody else's the next time.
  cache: false,
  screen: screen(
    () => import('../screens/login').then((module) => module.CustomerRegisterComponent),
    () => {
      // inject() works only while the screen is being set up. The callbacks below run later, so
      // they use the services fetched here.
      const [config, session, states] = [inject(ConfigManagerService), inject(AppSession), inject(States)];
      return {
        inputs: { merchantId: () => config.merchantId, logo: () => storeLogo(config) },
        outputs: { onRegister: () => session.goOn(), onClose: () => void states.go('login') },
      };
    },
  ),
};

/**
 * What both logins share. As constants, the values keep their literal types; a role widened to
 * string would not fit AppScreen.
 */
const LOGIN = {
  name: 'login',
  url: '/login',
  params: { title: 'Login', canGoBack: true },
  cache: false,
  role: 'login',
  keepsPlace: true,
} as const;

/** The store's configuration chooses between two logins, once for each start of the app. */
export const loginScreen = (app: Readonly<AppRecord>): AppScreen =>
  app.optForCeLogin
    ? {
        ...LOGIN,
        screen: elementScreen('login-page', () => {
          const session = inject(AppSession);
          // The outer function supplies the input, and the inner one is its value: the callback
          // that the element gets.
          return { inputs: { onLoginCallback: () => () => session.goOn() } };
        }),
      }
    : {
        ...LOGIN,
        screen: screen(
          () => import('../screens/login').then((module) => module.CustomerLoginComponent),
          () => {
            const [config, session, states] = [inject(ConfigManagerService), inject(AppSession), inject(States)];
            // The bridge is looked up once for each set-up of the screen, and both inputs that
            // depend on it answer from that.
            const bridge = nativeBridge();
            return {
              inputs: {
                merchantId: () => config.merchantId,
                isPhone: () => bridge !== undefined,
                logo: () => storeLogo(config),
                signupMessage: () => app.signupMessage,
                // Needs the store's setting and an iPhone or iPad; in a browser there is no
                // bridge, so the answer is false.
                allowAppleLogin: () => Boolean(app.appleSignInEnabled) && bridge?.platform === 'ios',
              },
              outputs: { onLogin: () => session.goOn(), onGoToRegister: () => void states.go('register') },
            };
          },
        ),
      };

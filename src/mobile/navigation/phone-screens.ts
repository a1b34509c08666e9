import type { AppRecord } from '../shell/app-record';
import { ACCOUNT_SCREENS } from './account-screens';
import type { AppScreen } from './app-screen';
import { REGISTER_SCREEN, loginScreen } from './login-screens';
import { PICKER_SCREENS } from './picker-screens';
import { PURCHASE_SCREENS, paymentScreen } from './purchase-screens';
import { SHOPPING_SCREENS } from './shopping-screens';
import { STORE_SCREENS } from './store-screens';

/**
 * Every screen of the phone app, under the name by which menus, actions and push messages open it. Some are there in an
 * older and a newer form, between which the store's configuration chooses.
 */
export const phoneScreens = (app: Readonly<AppRecord>): readonly AppScreen[] => [
  ...SHOPPING_SCREENS,
  ...PURCHASE_SCREENS,
  ...ACCOUNT_SCREENS,
  ...STORE_SCREENS,
  ...PICKER_SCREENS,
  REGISTER_SCREEN,
  loginScreen(app),
  paymentScreen(app),
];

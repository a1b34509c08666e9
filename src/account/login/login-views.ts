/*
 * Ties each mode of the login selector to the component that it shows, and to the values and
 * handlers that join that component to the selector. A row passes through `view`, which checks it
 * against its own component, fills in what it leaves out and then drops the component's type, so
 * that unlike rows fit into one record. Data goes down through `inputs`, and choices come back
 * through `listeners` as calls on the selector, which may change the mode and so the row.
 */
import type { Type } from '@angular/core';
import type { EntityInfo } from '../../core/rest/answers';
import type { InputsOf, ListenersOf } from '../../kit/display/late-component.directive';
import type { LoginSelectorComponent } from './login-selector.component';

export type LoginSelectorMode =
  | 'options'
  | 'user_type'
  | 'email'
  | 'signup'
  | 'phone'
  | 'phone_sign_up'
  | 'wholesale_signup'
  | 'wholesale_verification'
  | 'salesrep_signup'
  | 'reset_password';

/** What the selector shows in one of its modes. */
export interface LoginView {
  readonly load: () => Promise<Type<unknown>>;
  /** Without one, the heading says how one signs in here. */
  readonly title?: string;
  /** The view is shown once it is known what the store asks of new businesses. */
  readonly needsEntityInfo?: boolean;
  readonly inputs: (login: LoginSelectorComponent, info: EntityInfo) => Readonly<Record<string, unknown>>;
  /**
   * `never` as the parameter lets handlers of unlike events stand in one record: one that takes a
   * string fits here as well as one that takes a user type.
   */
  readonly listeners: (login: LoginSelectorComponent) => Readonly<Record<string, (told: never) => void>>;
}

/**
 * `C` is inferred from `load`, so a misspelled input or listener in a row fails to compile. A row
 * without inputs or listeners should leave the key out: an explicit `undefined` would be spread
 * over the default function.
 */
interface ViewDefinition<C> extends Omit<LoginView, 'load' | 'inputs' | 'listeners'> {
  readonly load: () => Promise<Type<C>>;
  readonly inputs?: (login: LoginSelectorComponent, info: EntityInfo) => InputsOf<C>;
  readonly listeners?: (login: LoginSelectorComponent) => ListenersOf<C>;
}

/** The compiler holds what a row gives against the component's inputs and outputs. */
const view = <C>(definition: ViewDefinition<C>): LoginView =>
  ({ inputs: () => ({}), listeners: () => ({}), ...definition }) as LoginView;

const phoneLogin = () => import('./phone/phone-login.component').then((module) => module.PhoneLoginComponent);

/** Every view of the selector. Each is loaded when it is shown; another one is another row. */
export const LOGIN_VIEWS: Readonly<Record<LoginSelectorMode, LoginView>> = {
  options: view({
    load: () => import('./options/login-options.component').then((module) => module.LoginOptionsComponent),
    inputs: (login) => ({ offersGuestCheckout: login.shouldShowContinueAsGuest() }),
    listeners: (login) => ({
      continueWithPhone: () => login.continueWithPhone(),
      continueWithEmail: () => login.continueWithEmail(),
      continueAsGuest: () => login.continueAsGuest(),
    }),
  }),
  email: view({
    load: () => import('./email/email-login.component').then((module) => module.EmailLoginComponent),
    listeners: (login) => ({
      // The address goes to the selector with the event. The sign-up rows read theirs from
      // `emailInput()`, not from this component.
      SignUp: (email) => login.signUp(email),
      ResetPassword: () => login.resetPassword(),
    }),
  }),
  signup: view({
    load: () => import('./email/email-signup.component').then((module) => module.EmailSignupComponent),
    inputs: (login) => ({ email: login.emailInput() }),
  }),
  phone: view({ load: phoneLogin }),
  phone_sign_up: view({
    load: phoneLogin,
    // The same component as in `phone`, but it starts at the step `request_token`, where the
    // details of a new account are entered, and doesn't first ask for a number alone.
    inputs: (login) => ({ email: login.emailInput(), skipAvailabilityCheck: true }),
  }),
  reset_password: view({
    title: 'Reset Password',
    load: () => import('./reset/reset-password.component').then((module) => module.ResetPasswordComponent),
    listeners: (login) => ({ continueWithEmail: () => login.continueWithEmail() }),
  }),
  user_type: view({
    title: 'Login / Create an Account',
    load: () => import('./business/user-type.component').then((module) => module.UserTypeComponent),
    listeners: (login) => ({ userTypeSelected: (type) => login.selectUserType(type) }),
  }),
  salesrep_signup: view({
    load: () => import('./business/salesrep-signup.component').then((module) => module.SalesrepSignupComponent),
  }),
  wholesale_signup: view({
    title: 'Signup',
    load: () => import('./business/wholesale-signup.component').then((module) => module.WholesaleSignupComponent),
    needsEntityInfo: true,
    inputs: (login, info) => ({
      email: login.emailInput(),
      validationMethod: info.merchant_signup_validation_method,
      showAddressInput: info.merchant_signup_require_address,
    }),
  }),
  wholesale_verification: view({
    title: 'Account Verification',
    load: () =>
      import('./business/wholesale-verification.component').then((module) => module.WholesaleVerificationComponent),
    needsEntityInfo: true,
    inputs: (_login, info) => ({ validationMethod: info.merchant_signup_validation_method }),
  }),
};

/*
 * Decides which login view stands on the page and loads it. defaultSelection gives the starting
 * view and chosen holds the visitor's own step away from it; selected combines the two. An effect
 * calls show() for each new selection, which tells LoginFlow of the change and loads the
 * component, with the entity's details where the view needs them. The title follows the selection
 * at once, while the previous view stays until the next has arrived.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  type Type,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { GuestCheckoutService } from '../../core/cart/order/guest-checkout.service';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager, type EntityUserType } from '../../core/customer/customer-manager';
import type { CustomerModel } from '../../core/models/customer';
import type { EntityInfo } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { afterDrawing } from '../../kit/state/after-drawing';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { LoginFlow } from './login-flow';
import { LOGIN_VIEWS, type LoginSelectorMode } from './login-views';

/**
 * The mode travels with what was loaded, so that isShown can tell this view from one still
 * awaited.
 */
interface ShownView {
  readonly mode: LoginSelectorMode;
  readonly component: Type<unknown>;
  readonly info: EntityInfo;
}

/** Where a visitor chooses how to sign in or up, and does so. */
@Component({
  selector: 'qz-login-login-selector',
  imports: [LateComponentDirective, LoadFailureComponent, SafeHtmlDirective, SpinnerComponent],
  templateUrl: './login-selector.component.html',
  styleUrls: ['../../kit/forms/link-button.css', './login-selector.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginSelectorComponent {
  /** A customer who is signed in already, for a store that the distributor doesn't know yet. */
  readonly customer = input<CustomerModel>();
  /** The selector stands in a checkout that may do without an account. */
  readonly checkingOut = input(false, { transform: booleanAttribute });
  /** Its heading is that of the whole page. */
  readonly isPageTitle = input(false, { transform: booleanAttribute });

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly guests = inject(GuestCheckoutService);
  private readonly vornNet = inject(VornNetService);
  protected readonly flow = inject(LoginFlow);
  private readonly heading = viewChild.required<ElementRef<HTMLElement>>('heading');

  readonly emailInput = signal('');
  /**
   * Outside portfolio mode a signed-in customer makes no difference. Inside it, he gets
   * 'wholesale_verification' and a visitor 'user_type'.
   */
  readonly defaultSelection = computed<LoginSelectorMode>(() => {
    if (!this.config.portfolioMode) return 'options';
    return this.customer()?.isLoggedIn ? 'wholesale_verification' : 'user_type';
  });
  /** Whoever has signed in here may have to prove his store next. */
  private readonly chosen = linkedSignal<unknown, LoginSelectorMode | undefined>({
    source: this.defaultSelection,
    // Drops the visitor's choice whenever the default changes: with 'email' chosen from
    // 'user_type', a sign-in that turns the default into 'wholesale_verification' shows that and
    // not the e-mail view.
    computation: () => undefined,
  });
  readonly selected = computed(() => this.chosen() ?? this.defaultSelection());
  readonly shouldShowContinueAsGuest = computed(() => this.checkingOut() && this.guests.canUseGuestCheckout());

  /** It stays while the next one is on its way, so that nothing jumps. */
  protected readonly view = latestLoad<ShownView>();
  protected readonly row = computed(() => LOGIN_VIEWS[this.selected()]);
  /**
   * False between a new selection and the arrival of its view, while the value still carries the
   * earlier mode.
   */
  protected readonly isShown = computed(() => this.view.value()?.mode === this.selected());
  protected readonly signUpMessage = computed(() =>
    this.selected() === 'wholesale_signup' ? this.config.signUpMessage : undefined,
  );

  constructor() {
    effect(() => {
      const mode = this.selected();
      // Only the selection should trigger a load. Signals read inside show(), such as the flow's
      // state in begin(), would otherwise run it again, and a sign-in would reload its own view.
      untracked(() => this.show(mode));
    });
    let isFirst = true;
    afterDrawing(this.selected, () => {
      // The control that led here is gone. The view's own first field takes over from the heading.
      if (!isFirst) this.heading().nativeElement.focus();
      isFirst = false;
    });
  }

  continueWithPhone(): void {
    this.chosen.set('phone');
  }

  continueWithEmail(): void {
    this.chosen.set('email');
  }

  continueAsGuest(): void {
    this.guests.enableGuestCheckout();
  }

  resetPassword(): void {
    this.chosen.set('reset_password');
  }

  back(): void {
    // Falls back to the default, so from any depth this leads to the first view, not to the
    // previous one.
    this.chosen.set(undefined);
  }

  selectUserType(type: EntityUserType): void {
    this.customers.storeUserType(type);
    this.chosen.set('email');
  }

  /** The address has no account yet. */
  signUp(email: string): void {
    this.emailInput.set(email);
    if (this.config.portfolioMode) {
      this.chosen.set(this.config.currentEntityUserType.isDistributorUser ? 'salesrep_signup' : 'wholesale_signup');
    } else {
      this.chosen.set(this.config.behaviorConfig?.should_force_phone_sign_up ? 'phone_sign_up' : 'signup');
    }
  }

  protected readonly title = computed(() => {
    // A view's own title wins; otherwise it depends on mode and user type, such as "Login / Signup
    // as a sales rep" for a distributor's user.
    const fixed = this.row().title;
    if (fixed) return fixed;
    if (!this.config.portfolioMode) return 'Login / Create an Account';
    return `Login / Signup as a ${this.config.currentEntityUserType.isDistributorUser ? 'sales rep' : 'customer'}`;
  });

  private show(mode: LoginSelectorMode): void {
    // Clears the error of the view before. A sign-in still under way goes on and is mentioned as
    // progress.
    this.flow.begin();
    const row = LOGIN_VIEWS[mode];
    void this.view.run(async () => {
      // Both load at once, and a failure of either fails the whole view. Views that don't need the
      // details get an empty object.
      const [component, info] = await Promise.all([row.load(), row.needsEntityInfo ? this.entityInfo() : {}]);
      return { mode, component, info };
    });
  }

  private entityInfo(): PromiseLike<EntityInfo> {
    return this.vornNet.getEntityInfo(this.config.actualEntity);
  }
}

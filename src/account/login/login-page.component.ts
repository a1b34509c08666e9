import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  type OnInit,
  afterNextRender,
  inject,
  input,
  signal,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel, alike } from '../../core/models/customer';
import { NavigationUtil } from '../../core/utilities/navigation-util';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { reloadPage } from '../../shared/leave-page';
import { SupplyLinkCheck } from './business/supply-link-check';
import { LoginSelectorComponent } from './login-selector.component';

/** Signs a visitor in and leads him back to where he came from. */
@Component({
  selector: 'qz-login-login-page',
  imports: [LoginSelectorComponent, SpinnerComponent],
  template: `
    @if (isPlainFormUsed()) {
      <ng-content />
    } @else if (ready()) {
      <qz-login-login-selector [customer]="customer()" [isPageTitle]="!isMobileApp" />
    } @else {
      <p role="status"><qz-spinner /> Loading...</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* The phone app's screens reach from edge to edge. */
    :host-context(#mobile_client) {
      padding: var(--qz-space-5) var(--qz-space-4);
    }
    p {
      text-align: center;
    }
  `,
  host: { '(focusout)': 'lookLater()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPageComponent implements OnInit {
  /** Called with the customer once he is signed in, in place of going back. */
  readonly onLoginCallback = input<((customer: CustomerModel) => void) | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly links = inject(SupplyLinkCheck);
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The app's screens have a title of their own. */
  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly ready = signal(false);
  /** Somebody who is signed in, only where he buys for a store that the distributor doesn't know. */
  protected readonly customer = signal(new CustomerModel());
  /** The page's own form signs in, too. A visitor who has begun with it goes on with it. */
  protected readonly isPlainFormUsed = signal(true);
  private answeredId: unknown;

  constructor() {
    afterNextRender(() => this.look());
  }

  /** A customer who is signed in already is handed over at once, hence not before the inputs are there. */
  ngOnInit(): void {
    const isKnown = this.isMobileApp || this.customers.getCustomer().isReady;
    const stop = this.customers.onChange((customer) => void this.customerUpdated(customer), isKnown);
    // The page that a browser brings back still waits to be left.
    const renew = ({ persisted }: PageTransitionEvent) => persisted && this.customers.loggedIn && reloadPage();
    window.addEventListener('pageshow', renew);
    this.destroyRef.onDestroy(() => {
      stop();
      window.removeEventListener('pageshow', renew);
    });
  }

  private async customerUpdated(customer: CustomerModel): Promise<void> {
    if (!customer.isLoggedIn) {
      this.customer.set(customer);
      this.answeredId = undefined;
      this.ready.set(true);
      return;
    }
    // The customer is announced again at each change of his details.
    if (alike(this.answeredId, customer.id)) return;
    this.answeredId = customer.id;
    const callback = this.onLoginCallback();
    // A text in the page's markup is none.
    if (typeof callback === 'function') return callback(customer);
    const needsLink = this.config.portfolioMode && !this.config.currentEntityUserType.isDistributorUser;
    if (needsLink && !(await this.links.isLinked(customer.merchant?.id))) {
      this.customer.set(customer);
      this.ready.set(true);
    } else NavigationUtil.goBack();
  }

  protected look(): void {
    const fields = [...this.host.querySelectorAll('input')].filter(({ type }) => type !== 'hidden');
    this.isPlainFormUsed.update(
      (isUsed) =>
        isUsed &&
        fields.some((field) => field === document.activeElement || (field.value !== '' && !field.matches(':autofill'))),
    );
  }

  /** While the focus goes from one field to the next, it is nowhere. */
  protected lookLater(): void {
    setTimeout(() => this.look());
  }
}

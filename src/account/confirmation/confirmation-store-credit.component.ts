/*
 * Works out the store credit that an order earns and shows it as a link to the buyer's credit. An
 * effect follows the bound purchase and loads its seller's loyalty program, with a signed-in
 * buyer's balance there if that is another store than the page's. The computed credit then joins
 * the loaded account, the customer and the purchase; while one of them is lacking it is undefined,
 * which hides the element.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { faMedal } from '@fortawesome/free-solid-svg-icons/faMedal';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { LoyaltyProgram } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { Logger } from '../../shared/logger';
import type { ConfirmationDetails } from './confirmation-details';
import { earnedCredit } from './earned-credit';

interface CreditAccount {
  readonly program: LoyaltyProgram;
  /** What the buyer has there; nothing where that is the store of the page, which his record speaks of. */
  readonly balance?: number;
}

/** Tells a buyer what his order earns him. Orders that earn nothing show nothing. */
@Component({
  selector: 'qz-confirmation-store-credit',
  imports: [IconComponent, PageNavigationDirective],
  template: `
    @if (credit(); as shown) {
      <a qzPageNavigation="USER_STORE_CREDIT">
        <qz-icon [icon]="medalIcon" />
        <span>
          <b>Congratulations! You’ve just earned {{ shown.earned }}.</b>
          @if (shown.balanceText || shown.useText) {
            <span>{{ shown.balanceText }} {{ shown.useText }}</span>
          }
          <small>{{ shown.disclaimer }}</small>
        </span>
      </a>
    }
  `,
  styles: `
    a {
      display: flex;
      gap: var(--qz-space-4);
      align-items: center;
      padding: var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
      color: inherit;
      text-decoration: none;
    }
    a:hover {
      background: var(--qz-surface-soft);
    }
    qz-icon {
      flex: none;
      color: var(--qz-alt-words, var(--qz-main-alt));
      font-size: calc(2 * var(--qz-rem));
    }
    b,
    span span,
    small {
      display: block;
    }
    b {
      font-weight: var(--qz-weight-strong);
    }
    small {
      color: var(--qz-ink-soft);
    }
  `,
  host: { '[hidden]': '!credit()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationStoreCreditComponent {
  readonly confirmationDetails = input.required<ConfirmationDetails>();

  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  /**
   * The test holds for a missing program as well as for one without fields; ?? {} is needed
   * because Object.keys throws on undefined.
   */
  private readonly account = latestLoad<CreditAccount>(({ program }) => !Object.keys(program ?? {}).length);

  protected readonly medalIcon = faMedal;
  protected readonly credit = computed(() => {
    // The account counts only in the ready state, so a failed load shows nothing.
    const account = this.account.state() === 'ready' ? this.account.value() : undefined;
    const { isReady, storeCredits } = this.customers.getCustomer();
    // Null and a missing amount become 0, and 0 earns nothing.
    const earns = (this.confirmationDetails().preApprovalStoreCredit ?? 0) > 0;
    if (!account || !isReady || !earns || this.config.isSupplier) return undefined;
    // A balance from the seller's store goes first, then the customer's own record, then 0; ??
    // keeps a real balance of 0 from being replaced.
    return earnedCredit(this.confirmationDetails(), account.balance ?? storeCredits ?? 0, account.program);
  });

  constructor() {
    effect(() => {
      const seller = this.confirmationDetails().paymentReceiverId;
      // Untracked, so that signals read inside load do not become reasons to load again; the bound
      // purchase remains the one trigger.
      untracked(() => void this.load(seller));
    });
  }

  /** Each store has a programme of its own. The page may show another one, whose credit is nothing here. */
  private async load(seller: Identifier | undefined): Promise<void> {
    const { merchantId } = this.config;
    // A missing seller counts as the page's own store, whose id then goes into the program
    // request.
    const isElsewhere = seller != null && !sameId(seller, merchantId);
    await this.account.run(async () => {
      // Both requests start together, and if one fails the whole load fails. Guests and buyers in
      // the page's own store cause no second request.
      const [program, account] = await Promise.all([
        this.vornNet.loyaltyProgramDetails({ id: seller ?? merchantId }),
        isElsewhere && this.customers.loggedIn ? this.vornNet.getMerchantRelatedInfo(seller) : undefined,
      ]);
      return { program, balance: account?.store_credits };
    });
    // Looked at only after run has been awaited, when the outcome is known; a failure is logged
    // and the buyer gets no message.
    if (this.account.state() === 'failed') Logger.error('Failed to fetch loyalty program details');
  }
}

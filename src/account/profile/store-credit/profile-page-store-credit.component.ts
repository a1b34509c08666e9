/*
 * Loads the loyalty program of the current store on construction and combines it with the
 * customer's record into texts ready for display. The load holds the program, and two computed
 * values read it along with the customer: one for the present figures, one for the history.
 * Amounts pass through the functions of credit-text, which choose between dollars and points by
 * the program's settings. A failed load is logged and shown as a toast.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import type { LoyaltyProgram, StoreCreditsHistory } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ToastService } from '../../../core/toasts/toast.service';
import { ContentLoadingPlaceholderComponent } from '../../../kit/display/content-loading-placeholder.component';
import { TooltipDirective } from '../../../kit/display/tooltip.directive';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import { Merchant } from '../../../kit/merchant/merchant';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { Logger } from '../../../shared/logger';
import { creditProgress, creditText, pointValue } from './credit-text';

const FAILED = 'Failed to fetch loyalty program details';

/** What the store owes the customer, when he can use it, and how it came about. */
@Component({
  selector: 'qz-profile-page-store-credit',
  imports: [ContentLoadingPlaceholderComponent, LoadFailureComponent, SafeHtmlDirective, TooltipDirective],
  templateUrl: './profile-page-store-credit.component.html',
  styleUrl: './profile-page-store-credit.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageStoreCreditComponent {
  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly toasts = inject(ToastService);
  private readonly customers = inject(CustomerManager);

  private readonly customer = computed(() => this.customers.getCustomer());
  protected readonly load = latestLoad<LoyaltyProgram>(() => false);
  protected readonly nickname = this.config.storeCreditNickname;
  protected readonly usedName = this.nickname.toLowerCase();
  protected readonly failed = FAILED;

  protected readonly credit = computed(() => {
    const program = this.load.value();
    const customer = this.customer();
    // Without a program or a signed-in customer there are no figures at all. That differs from a
    // credit of zero, which still gives a text: $0.
    if (!program || !customer.isLoggedIn) return undefined;
    const store = new Merchant(program as ConstructorParameters<typeof Merchant>[0]);
    const credits = customer.storeCredits ?? 0;
    const needed = customer.creditsNeededForMinimum(store);
    // The settings nested under store_credit win over the same ones on the program itself. As ??
    // passes over only null and undefined, a nested false or 0 counts as well.
    const factor = program.store_credit?.store_credit_points_factor ?? program.store_credit_points_factor;
    const isInPoints = program.store_credit?.store_credit_points_mode ?? program.store_credit_points_mode;
    // Only the overall credit is money that still has to be converted. In points mode with a
    // factor of 100, an overall 12.5 reads 1250 Points, while usable credits of 500 stay 500
    // Points. Progress with 30 credits and 20 needed is 30 / 50, so 60.00%.
    return {
      program,
      overall: program.show_overall_value ? creditText(customer.overallCredits, program, true) : '',
      isUsable: Boolean(store.storeCreditConfig.allow_store_credit_use),
      usable: creditText(credits, program),
      pointValue: isInPoints && factor ? pointValue(factor) : '',
      progress: creditProgress(credits, needed),
      start: credits > 0 ? 'Keep shopping' : 'Start shopping',
      needed: needed > 0 ? creditText(needed, program) : '',
    };
  });
  protected readonly history = computed(() => {
    // Before the program is there, the empty object stands in for it. It has no points mode, so
    // amounts are written in dollars until then.
    const program = this.load.value() ?? {};
    const { histories = [] } = (this.customer().creditsHistory as StoreCreditsHistory | undefined) ?? {};
    return histories.map(({ value_diff, value, message, created_at }) => ({
      change: creditText(value_diff, program, true),
      balance: creditText(value, program, true),
      message,
      day: new Date(created_at).toLocaleDateString('en-US', { dateStyle: 'long' }),
      time: new Date(created_at).toLocaleString('en-US', { dateStyle: 'medium', timeStyle: 'medium' }),
    }));
  });

  constructor() {
    void this.fetch();
  }

  protected async fetch(): Promise<void> {
    await this.load.run(async () => {
      const id = this.config.currentMerchant?.id;
      // Thrown inside the run, so that a missing store ends in the same failed state as a refused
      // request.
      if (id == null) throw new Error('There is no current store');
      return this.vornNet.loyaltyProgramDetails({ id });
    });
    if (this.load.state() !== 'failed') return;
    Logger.error(FAILED, this.load.error());
    this.toasts.error(FAILED);
  }
}

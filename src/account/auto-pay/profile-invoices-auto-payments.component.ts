/*
 * Loads the AutoPay settings of the current business and lets the customer switch them on or off
 * or edit their terms. The data runs one way: the load fills autoPaySetting, from which the form's
 * terms are derived, and edits touch those terms alone. Switching and saving both pass through
 * confirmed, which asks first, sends the change and puts the answer into autoPaySetting. That
 * answer then resets the form.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { AutoPayment } from '../../core/rest/answers';
import { ToastService } from '../../core/toasts/toast.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { FormattedMoneyInputComponent } from '../../kit/forms/formatted-money-input.component';
import { ProblemOfDirective } from '../../kit/forms/problem-of.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { StringUtil } from '../../kit/utilities/string-util';
import { errorText } from '../../shared/error-text';
import { Logger } from '../../shared/logger';
import { AutoPayService } from './auto-pay.service';
import {
  type AutoPayTerms,
  DAYS_OF_MONTH,
  WAYS,
  type Way,
  areTermsValid,
  isLimitValid,
  readTerms,
} from './auto-pay-terms';
import { HelpTipComponent } from './help-tip.component';

/** The words around the field for a number of days. */
const DAYS: Readonly<Partial<Record<Way, { readonly label: string; readonly help: string }>>> = {
  due_date_offset: {
    label: 'days before due date',
    help: 'The amount of days before the invoice due date to schedule the payment for. Set to 0 to pay on the due date.',
  },
  creation_date_offset: {
    label: 'days after creation date',
    help: 'The amount of days after the invoice creation date to schedule the payment for. Set to 0 to pay on the creation date.',
  },
};

/** Has the new invoices of a business paid by themselves: whether, when, and up to which amount. */
@Component({
  selector: 'qz-profile-invoices-auto-payments',
  imports: [FormattedMoneyInputComponent, HelpTipComponent, LoadFailureComponent, ProblemOfDirective, SpinnerComponent],
  templateUrl: './profile-invoices-auto-payments.component.html',
  styleUrls: [
    '../../kit/forms/text-field.css',
    '../../kit/forms/switch.css',
    './profile-invoices-auto-payments.component.css',
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileInvoicesAutoPaymentsComponent {
  private readonly autoPay = inject(AutoPayService);
  private readonly customers = inject(CustomerManager);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);

  protected readonly ways = WAYS;
  protected readonly days = DAYS_OF_MONTH;

  /**
   * Holds what was loaded for the current business; the answers to later changes go into
   * autoPaySetting instead.
   */
  protected readonly load = latestLoad<AutoPayment>();
  /** As the server said last. */
  protected readonly autoPaySetting = linkedSignal(() => this.load.value());
  /**
   * Counts as off until the settings are there.
   */
  protected readonly enabled = computed(() => this.autoPaySetting()?.enabled ?? false);
  /** What the form shows, until the next answer. */
  protected readonly terms = linkedSignal<AutoPayTerms>(() => readTerms(this.autoPaySetting() ?? { enabled: false }));
  /**
   * What was typed for the chosen way. With no way chosen the lookup finds nothing, and the field
   * is empty.
   */
  protected readonly value = computed(() => this.terms().values[this.terms().way!] ?? '');
  /**
   * Is undefined for the two ways that do not count days from a date of the invoice.
   */
  protected readonly daysText = computed(() => DAYS[this.terms().way!]);
  protected readonly isLimitValid = computed(() => isLimitValid(this.terms()));
  protected readonly valid = computed(() => areTermsValid(this.terms()));
  /** One change at a time. */
  protected readonly updating = signal(false);

  constructor() {
    // Narrowed to the id, so that a customer object that changes in other ways does not load again
    // and wipe the edits in the form.
    const business = computed(() => this.customers.getCustomer().merchant?.id);
    effect(() => {
      // The settings of the former business must not stand there while those of the next are on
      // their way.
      this.load.clear();
      // Untracked, since reading the settings looks at the customer and the entity, and the effect
      // should follow the business id alone.
      if (business() !== undefined) untracked(() => void this.load.run(() => this.autoPay.read()));
    });
  }

  /**
   * Makes a new object, because a signal does not notice changes inside the old one.
   */
  protected change(terms: Partial<AutoPayTerms>): void {
    this.terms.update((before) => ({ ...before, ...terms }));
  }

  /**
   * Turns the plain text of a form control into a known way, or undefined if there is none by that
   * name.
   */
  protected wayOf(name: string): Way | undefined {
    return WAYS.find((way) => way.name === name)?.name;
  }

  protected setValue(value: string): void {
    const { way, values } = this.terms();
    // The other ways keep their numbers, so going back to one brings back what was typed: 5 days
    // before the due date survive a look at the day of the month.
    this.change({ values: { ...values, [way!]: value } });
  }

  protected toggle(): Promise<void> {
    // Settled before the question is asked, so that the words of the popup and the state requested
    // agree. The service gets this target rather than a mere order to flip.
    const wanted = !this.enabled();
    const action = wanted ? 'enable' : 'disable';
    return this.confirmed(
      {
        title: `${StringUtil.titlize(action)} AutoPay?`,
        body: `Are you sure you want to ${action} AutoPay? This will only apply to new invoices and not existing ones`,
        declineText: 'No',
        confirmText: 'Yes',
      },
      () => this.autoPay.switchTo(wanted),
      (failure) => this.toasts.error(errorText(failure)),
    );
  }

  protected save(): Promise<void> {
    // Both are taken before the popup opens, so what is sent is what stood in the form when the
    // customer was asked.
    const [terms, before] = [this.terms(), this.autoPaySetting()];
    // Without loaded settings there is nothing from which the distributor's own criteria could be
    // carried over.
    if (!before || !this.valid()) return Promise.resolve();
    return this.confirmed(
      {
        title: 'Update settings?',
        body: 'The updated settings would be applied only to new invoices and not existing ones',
        declineText: 'Cancel',
        confirmText: 'Update',
      },
      async () => {
        const saved = await this.autoPay.save(terms, before);
        this.toasts.success('Settings updated');
        return saved;
      },
      () => this.toasts.error('Failed to update settings'),
    );
  }

  /**
   * The common course of both changes. A failure is logged and reported here and does not reach
   * the caller; the setting, and with it the typed terms, then stays as it was.
   */
  private async confirmed(
    question: Parameters<PopupManagerService['openConfirmationPopup']>[0],
    change: () => Promise<AutoPayment>,
    report: (failure: unknown) => void,
  ): Promise<void> {
    if (this.updating()) return;
    // Set before the popup opens, so that a second click cannot open another one.
    this.updating.set(true);
    try {
      const popup = this.popups.openConfirmationPopup({ ...question, shouldCenterActions: true });
      // A popup that rejects counts as a no. The setting changes only once the answer to the
      // change has come.
      if (await popup.catch(() => false)) this.autoPaySetting.set(await change());
    } catch (failure) {
      Logger.error('[ProfileInvoicesAutoPaymentsComponent]', failure);
      report(failure);
    }
    // Reached after a yes, a no and a reported failure alike, so that the next change can begin.
    this.updating.set(false);
  }
}

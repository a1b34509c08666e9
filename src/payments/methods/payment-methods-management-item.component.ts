import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { faArrowRight } from '@fortawesome/free-solid-svg-icons/faArrowRight';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faQuestion } from '@fortawesome/free-solid-svg-icons/faQuestion';
import { faTrashCan } from '@fortawesome/free-solid-svg-icons/faTrashCan';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { SellerConfig } from '../../core/configuration/seller-config';
import { IconComponent } from '../../core/display/icon.component';
import { type ToastHandle, ToastService } from '../../core/toasts/toast.service';
import { PopupManagerService } from '../../kit/dialogs/popup-manager.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { errorText } from '../../shared/error-text';
import type { PaymentMethod } from '../../shared/payment-method';
import { StoredMethodsService } from '../stored-methods.service';
import { PaymentMethodMarkComponent } from './payment-method-mark.component';
import { verificationState } from './verification-state';

/** One stored means of payment, with what can be done with it. */
@Component({
  selector: 'qz-payment-methods-management-item',
  imports: [IconComponent, PaymentMethodMarkComponent, SpinnerComponent, TooltipDirective],
  templateUrl: './payment-methods-management-item.component.html',
  styleUrl: './payment-methods-management-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMethodsManagementItemComponent {
  /** Nothing is drawn without one. */
  readonly method = input<PaymentMethod>();
  /** The owner of a bank account wants to verify it. */
  readonly onVerify = output<PaymentMethod>();
  /** All methods after a change. */
  readonly onComplete = output<PaymentMethod[]>();
  /** A change begins: the others have to wait. */
  readonly disable = output();
  /** A change has failed, and nothing is different. */
  readonly enable = output();

  private readonly config = inject(SellerConfig);
  private readonly popups = inject(PopupManagerService);
  private readonly toasts = inject(ToastService);
  private readonly storedMethods = inject(StoredMethodsService);

  private refusal?: ToastHandle;

  protected readonly requiresVerification = computed(
    () => Boolean(this.method()?.isAch) && this.config.paymentMethodsConfig.requiresAchVerification,
  );
  private readonly usesMicroTransactions = computed(
    () => this.config.paymentMethodsConfig.useMicroTransactionVerification,
  );
  protected readonly canVerify = computed(() => {
    const { hasVerificationData, isVerified } = this.method()!;
    return this.requiresVerification() && (!hasVerificationData || (this.usesMicroTransactions() && !isVerified));
  });
  protected readonly isAmountAwaited = computed(
    () => this.usesMicroTransactions() && this.method()!.isPendingVerification,
  );
  protected readonly state = computed(() => verificationState(this.method()!));
  protected readonly stateIcon = computed(() => {
    const { isVerified, isVerificationDeclined } = this.method()!;
    if (isVerified) return faCheck;
    return isVerificationDeclined ? faXmark : faQuestion;
  });
  protected readonly icons = { next: faArrowRight, bin: faTrashCan };

  protected setAsDefault(method: PaymentMethod): Promise<void> {
    return this.change(() => this.storedMethods.setDefault(method));
  }

  protected async delete(method: PaymentMethod): Promise<void> {
    const question = {
      title: `Delete ${method.formattedNumber(false)}?`,
      body: 'You will not be able to recover it',
      confirmText: 'Yes, delete',
    };
    const isConfirmed = await this.popups.openConfirmationPopup(question).catch(() => false);
    if (isConfirmed) await this.change(() => this.storedMethods.delete(method));
  }

  private async change(act: () => Promise<PaymentMethod[]>): Promise<void> {
    if (this.storedMethods.isChanging()) return;
    this.disable.emit();
    this.refusal?.close();
    try {
      this.onComplete.emit(await act());
    } catch (failure) {
      this.refusal = this.toasts.error(errorText(failure));
      this.enable.emit();
    }
  }
}

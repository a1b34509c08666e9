import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { faCircle } from '@fortawesome/free-regular-svg-icons/faCircle';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus';
import { SellerConfig } from '../../core/configuration/seller-config';
import { IconComponent } from '../../core/display/icon.component';
import type { AddressRecord } from '../../core/models/address';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { onceDrawn } from '../../kit/state/once-drawn';
import type { PaymentMethod } from '../../shared/payment-method';
import type { CardReceiver } from '../card/new-credit-card-form.component';
import { type PaymentSender, PaymentMethodsService } from '../payment-methods.service';
import { newMethodIn } from '../stored-methods.service';
import { PaymentMethodMarkComponent } from './payment-method-mark.component';

/** Lets the customer choose with what he pays. Nothing is chosen before he saves his choice. */
@Component({
  selector: 'qz-payment-methods-selector',
  imports: [IconComponent, NamedByDirective, PageNavigationDirective, PaymentMethodMarkComponent],
  templateUrl: './payment-methods-selector.component.html',
  styleUrl: './payment-methods-selector.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMethodsSelectorComponent {
  /** The customer whose methods are listed. */
  readonly customer = input<PaymentSender>();
  /** The store, or other business, that is paid. */
  readonly merchant = input<CardReceiver>({});
  /** The method that is chosen at first. */
  readonly paymentMethod = input<PaymentMethod>();
  /** The billing address from which a new card starts. */
  readonly address = input<AddressRecord | null>();
  /** Whether Google Pay and Apple Pay may be offered. */
  readonly useWalletPayments = input(true, { transform: booleanAttribute });
  /** Apple Pay of the phone itself. What it gave for earlier orders is no choice of its own then. */
  readonly phoneWallet = input<PaymentMethod>();
  /** The choice, once it is saved. */
  readonly paymentMethodSelected = output<PaymentMethod | undefined>();

  private readonly config = inject(SellerConfig);
  private readonly dialogs = inject(PaymentMethodsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  /** The older screens' record of a customer does not tell when its list changes. */
  private readonly additions = signal(0);

  protected readonly selectedPaymentMethod = linkedSignal(() => {
    const method = this.paymentMethod();
    return method?.isExpired ? undefined : method;
  });
  protected readonly paymentMethods = computed(() => {
    this.additions();
    const options = { useWalletPayments: this.useWalletPayments() };
    const methods = this.customer()?.usablePaymentMethods(this.config, options) ?? [];
    const wallet = this.phoneWallet();
    return wallet ? [...methods.filter(({ isApplePay }) => !isApplePay), wallet] : [...methods];
  });
  protected readonly canAdd = computed(() => this.customer()?.canVaultPaymentMethodsAtCheckout(this.config));
  protected readonly isGuest = computed(() => Boolean(this.customer()?.isGuestCustomerCheckout));
  protected readonly terms = computed(() => this.config.paymentMethodsConfig);
  protected readonly icons = { chosen: faCircleCheck, free: faCircle, add: faPlus };

  protected labelOf({ typeName, last4 }: PaymentMethod): string {
    return last4 ? `Pay with ${typeName} ending in ${last4}` : `Pay with ${typeName}`;
  }

  protected async add(): Promise<void> {
    const sender = this.customer()!;
    const before = sender.creditCards;
    const request = { sender, receiver: this.merchant(), address: this.address() };
    const methods = await this.dialogs.openNewPaymentMethodModal(request);
    if (!methods) return;
    this.additions.update((count) => count + 1);
    const added = newMethodIn(methods, before);
    if (!added) return;
    this.selectedPaymentMethod.set(added);
    // A second Enter on the card's form would open it again from the button to which the focus goes back.
    onceDrawn(this.injector, () => this.host.querySelector<HTMLElement>('[aria-pressed=true]')?.focus());
  }
}

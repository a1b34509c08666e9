import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  type ElementRef,
  Injector,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { AddressRecord } from '../../core/models/address';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { failureText } from '../../kit/state/failure-text';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { onceDrawn } from '../../kit/state/once-drawn';
import { errorText } from '../../shared/error-text';
import { wasLost } from '../../shared/line';
import { Logger } from '../../shared/logger';
import { PaymentMethod } from '../../shared/payment-method';
import { jsonText } from '../../shared/plain-data';
import { PaymentGatewayService } from '../gateways/payment-gateway.service';
import { StoredMethodsService } from '../stored-methods.service';
import type { BillingAddressUpdate } from './billing-address';
import { BillingAddressFieldsComponent } from './billing-address-fields.component';
import { cardEntryOf } from './card-entries';
import { type CardDetails, type CardEntry, CardFault } from './card-entry';
import { CARD_FIELDS, type CardField, forEachField } from './card-fields';
import { type LocalCard, NO_CARD, formatCardNumber, formatExpiry, formatWhileTyping } from './local-card';

/** The store that is paid, or another business with its kind. */
export interface CardReceiver {
  readonly id?: Identifier;
  readonly node_type?: string;
}

const LOADING_LIMIT_MS = 15_000;
const FIELD_KEYS = CARD_FIELDS.map(({ key }) => key);

const readable = (key: string): string =>
  key
    .replace(/^[\s_]+|[\s_]+$/g, '')
    .replace(/[\s_]+/g, ' ')
    .replace(/^[a-z]/, (letter) => letter.toUpperCase());

/**
 * Takes a new card and stores it for the customer. Number, expiry and security code are typed into frames of the payment
 * processor, so they never pass through this page; only the phone app has fields of its own for them.
 */
@Component({
  selector: 'qz-new-credit-card-form',
  imports: [BillingAddressFieldsComponent, LoadFailureComponent],
  templateUrl: './new-credit-card-form.component.html',
  styleUrls: ['../../kit/forms/text-field.css', './new-credit-card-form.component.css'],
  host: { '(click)': 'followLabel($event)', '(input)': 'noteTyping()', '(window:blur)': 'noteFrame()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewCreditCardFormComponent {
  readonly customer = input.required<CustomerModel>();
  readonly merchant = input.required<CardReceiver>();
  /** The billing address to start from. */
  readonly address = input<AddressRecord | null>();
  /** Part of a larger form, which asks for the card by `retrieveCurrentPaymentMethod`. */
  readonly inlineForm = input(false, { transform: booleanAttribute });
  /** All that the customer has stored, the new card among them; for a guest only that card. */
  readonly newPaymentMethodAdded = output<PaymentMethod[]>();

  private readonly config = inject(SellerConfig);
  private readonly gateways = inject(PaymentGatewayService);
  private readonly storedMethods = inject(StoredMethodsService);
  private readonly analytics = inject(AnalyticsManager);

  protected readonly fields = CARD_FIELDS;
  protected readonly gateway = this.config.currentPaymentGatewayName ?? '';
  protected readonly hasLocalFields = this.config.isMobileApp;
  protected readonly needsBillingAddress = Boolean(this.config.requireBillingAddress);
  protected readonly openEntry = cardEntryOf(this.gateway, this.config.isMobileApp);

  protected readonly state = signal<'loading' | 'ready' | 'busy' | 'failed'>('loading');
  protected readonly isReady = computed(() => this.state() === 'ready');
  protected readonly isGuest = computed(() => this.customer().isGuestCustomerCheckout);
  /** A guest's card goes with his order and is kept nowhere. Other processors have to keep one to charge it. */
  private readonly isForOnce = computed(() => this.isGuest() && this.gateway === 'adyen');
  /** Each try begins with new places: a processor leaves its frames in the old ones. */
  protected readonly attempt = signal(0);

  protected readonly cardholderName = signal('');
  protected readonly postalCode = signal('');
  protected readonly local = signal<LocalCard>(NO_CARD);
  protected readonly billing = signal<BillingAddressUpdate | undefined>(undefined);
  protected readonly showBillingAddressErrors = signal(false);
  protected readonly invalidFieldKeys = signal<readonly string[]>([]);
  protected readonly errorMessage = failureText();
  protected readonly problemId = 'qz-card-problem';

  private readonly form = viewChild<ElementRef<HTMLElement>>('form');
  private readonly places = viewChildren<ElementRef<HTMLElement>>('place');
  private readonly injector = inject(Injector);
  private entry?: CardEntry;
  /** Stands for what is filled in now, whose numbers only the processor knows. */
  private typed = {};
  private isLeft = false;

  constructor() {
    effect(() => {
      if (this.form()) untracked(() => void this.open());
    });
    inject(DestroyRef).onDestroy(() => {
      this.isLeft = true;
      this.entry?.destroy?.();
    });
  }

  /**
   * The new card of a guest, for the order that he places. Nothing when a field is faulty; the form then shows it. A card
   * that is kept is told like one that was sent by the form's own button.
   */
  async retrieveCurrentPaymentMethod(): Promise<PaymentMethod | undefined> {
    const methods = await this.send();
    if (this.isForOnce()) return methods?.[0];
    if (methods) this.newPaymentMethodAdded.emit(methods);
    return undefined;
  }

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    if (this.inlineForm()) return;
    const methods = await this.send();
    if (methods) this.newPaymentMethodAdded.emit(methods);
  }

  protected retry(): void {
    this.state.set('loading');
    this.attempt.update((count) => count + 1);
  }

  /** A label leads into a field of our own by itself, but not into a frame. */
  protected followLabel({ target }: Event): void {
    const field = target instanceof HTMLLabelElement && CARD_FIELDS.find(({ id }) => id === target.htmlFor);
    if (field) this.entry?.focus?.(field.key);
  }

  protected noteTyping(): void {
    this.typed = {};
  }

  /**
   * All that can be seen of typing in the processor's fields is that the page has given the focus away to them. Firefox
   * says only afterwards to which element.
   */
  protected noteFrame(): void {
    setTimeout(() => {
      if (this.places().some(({ nativeElement }) => nativeElement.contains(document.activeElement))) this.noteTyping();
    });
  }

  protected typeLocal(field: CardField, box: HTMLInputElement, event: Event): void {
    const format = { number: formatCardNumber, expirationDate: formatExpiry, cvv: (text: string) => text }[field];
    const text = formatWhileTyping(box, event, format);
    this.local.update((card) => ({ ...card, [field]: text }));
  }

  private async open(): Promise<void> {
    const attempt = this.attempt();
    const isCurrent = () => !this.isLeft && attempt === this.attempt() && this.state() === 'loading';
    const fail = async (): Promise<void> => {
      if (!isCurrent()) return;
      this.state.set('failed');
      if ((await wasLost()) && !this.isLeft && attempt === this.attempt()) this.retry();
    };
    const timer = setTimeout(() => void fail(), LOADING_LIMIT_MS);
    try {
      const entry = await this.openEntry!({
        gateways: this.gateways,
        customer: this.customer(),
        receiverId: this.merchant().id,
        form: this.form()!.nativeElement,
        places: forEachField((_field, index) => this.places()[index]!.nativeElement),
      });
      if (!isCurrent()) return entry.destroy?.();
      this.entry = entry;
      this.state.set('ready');
      // The focus stays where the customer has begun to type.
      const isAtWork = this.form()!.nativeElement.contains(document.activeElement);
      if (!this.inlineForm() && !isAtWork) entry.focus?.('number');
    } catch (failure) {
      Logger.warn('The card form could not be loaded:', errorText(failure));
      void fail();
    } finally {
      clearTimeout(timer);
    }
  }

  /** One at a time, whatever the Enter key does. Gives what the customer has then; nothing when it failed. */
  private async send(): Promise<PaymentMethod[] | undefined> {
    if (!this.isReady()) return undefined;
    const faults = this.findFaults();
    this.showFaults(
      faults,
      faults.length ? `The following fields are invalid: ${faults.map(readable).join(', ')}` : '',
    );
    if (faults.length) return undefined;
    this.state.set('busy');
    try {
      const card = await this.entry!.tokenize(this.details());
      const isForOnce = this.isForOnce();
      const methods = isForOnce
        ? [PaymentMethod.createCreditCardNonce(this.gateway, card as { readonly brand?: string })]
        : await this.store(card);
      // With a stored card this form is done; a guest may still change his order.
      if (isForOnce) this.state.set('ready');
      else this.local.set(NO_CARD);
      return methods;
    } catch (failure) {
      const { message, invalidFieldKeys } = failure instanceof CardFault ? failure : new CardFault(errorText(failure));
      this.showFaults(invalidFieldKeys, message);
      this.state.set('ready');
      return undefined;
    }
  }

  private findFaults(): readonly string[] {
    const local = this.local();
    const emptyLocal = this.hasLocalFields ? FIELD_KEYS.filter((field) => !local[field]) : [];
    const unfinished = this.inlineForm() && this.entry?.isValid?.() === false ? FIELD_KEYS : [];
    const address = this.needsBillingAddress
      ? (this.billing()?.invalidFieldKeys ?? [])
      : this.postalCode()
        ? []
        : ['postalCode'];
    return [...emptyLocal, ...unfinished, ...(this.cardholderName() ? [] : ['cardholderName']), ...address];
  }

  private showFaults(keys: readonly string[], message: string): void {
    this.invalidFieldKeys.set(keys);
    this.showBillingAddressErrors.set(this.needsBillingAddress && keys.length > 0);
    this.errorMessage.set(message);
    if (keys.length) onceDrawn(this.injector, () => this.leadTo(keys));
  }

  /** To the first of these fields. The button that sent the card may stand far below them. */
  private leadTo(keys: readonly string[]): void {
    const inFrame = this.hasLocalFields ? undefined : FIELD_KEYS.find((field) => keys.includes(field));
    if (!inFrame) return this.form()?.nativeElement.querySelector<HTMLElement>('input[aria-invalid=true]')?.focus();
    this.places()[FIELD_KEYS.indexOf(inFrame)]?.nativeElement.scrollIntoView({ block: 'nearest' });
    this.entry?.focus?.(inFrame);
  }

  private details(): CardDetails {
    const whole = this.needsBillingAddress ? this.billing()?.billingAddress : undefined;
    const postalCode = whole ? String(whole['postalCode'] ?? '') : this.postalCode();
    const local = this.local();
    return {
      cardholderName: this.cardholderName(),
      postalCode,
      billingAddress: whole ?? { postalCode },
      local: { ...local, expirationDate: formatExpiry(local.expirationDate) },
    };
  }

  private store(card: unknown): Promise<PaymentMethod[]> {
    const { id, node_type: type = 'merchant' } = this.merchant();
    const method = {
      paymentGateway: this.gateway,
      paymentMethodNonce: this.gateway === 'adyen' ? jsonText(card) : card,
      receiver: `${id}_${type}`,
      merchant_id: this.customer().merchant?.id,
    };
    const stored = this.storedMethods.add(method, this.typed);
    try {
      const label = String(this.customer().id);
      this.analytics.trackEvent({ category: 'Customer', action: 'addCreditCard', label });
    } catch {
      Logger.warn('[vaultUsingRequestedMethod] failed to send track analytics');
    }
    return stored;
  }
}

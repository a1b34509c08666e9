/*
 * Lists a customer's stored payment methods and keeps the list in step with additions, deletions
 * and a new default. The list is computed from the customer's record, whose changes signals do not
 * notice, so each change goes through apply(), which writes the record and raises a counter that
 * the computed list reads. Until the loads started in the constructor are done, the list shows the
 * cards already on the record and ignores the pointer. The number of methods is also passed on to
 * the profile page.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  computed,
  effect,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { faCreditCard } from '@fortawesome/free-regular-svg-icons/faCreditCard';
import { SellerConfig } from '../../core/configuration/seller-config';
import { IconComponent } from '../../core/display/icon.component';
import { loadPayments } from '../../core/models/late-payments';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { afterDrawing } from '../../kit/state/after-drawing';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { isFocusFree } from '../../shared/focus-place';
import type { PaymentMethod } from '../../shared/payment-method';
import { type PaymentSender, PaymentMethodsService } from '../payment-methods.service';
import { StoredMethodsService } from '../stored-methods.service';
import { PaymentMethodsManagementItemComponent } from './payment-methods-management-item.component';

/** The stored means of payment of a customer, who may add, delete and choose the default one here. */
@Component({
  selector: 'qz-payment-methods-management',
  imports: [
    ContentLoadingPlaceholderComponent,
    IconComponent,
    LoadFailureComponent,
    PaymentMethodsManagementItemComponent,
  ],
  template: `
    @if (hasFailed()) {
      <qz-load-failure reason="Your payment methods could not be loaded." (again)="terms.retry()" />
    } @else {
      <div class="qz-methods" [class.qz-waiting]="!canInteract()" [attr.aria-busy]="!canInteract()">
        @for (method of paymentMethods(); track method.identifier) {
          <qz-payment-methods-management-item
            [method]="method"
            (disable)="isChanging.set(true)"
            (enable)="isChanging.set(false)"
            (onComplete)="apply($event)"
          />
        } @empty {
          @if (canInteract()) {
            <p class="qz-none"><qz-icon [icon]="cardIcon" /> You have no stored payment methods yet</p>
          } @else {
            <qz-content-loading-placeholder amountOfNodesToRender="4" />
          }
        }
      </div>
    }
    <button #addButton type="button" class="qz-button-solid" (click)="add()">Add New Payment Method</button>
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-4);
    }
    button {
      width: 100%;
      max-width: 480px;
      margin: 0;
    }
    .qz-methods {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(min(240px, 100%), 1fr));
      gap: var(--qz-space-3);
      transition: opacity var(--qz-quick);
    }
    .qz-waiting {
      opacity: 0.55;
      pointer-events: none;
    }
    .qz-none {
      display: grid;
      grid-column: 1 / -1;
      justify-items: center;
      gap: var(--qz-space-3);
      margin: var(--qz-space-5) 0;
      color: var(--qz-ink-soft);
    }
    .qz-none qz-icon {
      font-size: calc(3 * var(--qz-rem));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentMethodsManagementComponent {
  /** The customer whose methods are shown. */
  readonly customer = input<PaymentSender>();

  private readonly config = inject(SellerConfig);
  private readonly dialogs = inject(PaymentMethodsService);
  private readonly link = inject(EntityMetadataService);
  private readonly profile = inject(ProfilePageService);
  private readonly stored = inject(StoredMethodsService);
  private readonly addButton = viewChild.required<ElementRef<HTMLElement>>('addButton');

  /** What a business may pay with depends on its terms with the store. */
  protected readonly terms = latestLoad<true>();
  /**
   * There are two ways to fail: the load itself ends as 'failed', or it is 'ready' but the stored
   * methods are reported missing. The second is asked only after loading, so a list that is still
   * on its way shows the placeholder and not the failure.
   */
  protected readonly hasFailed = computed(
    () => this.terms.state() === 'failed' || (this.terms.state() === 'ready' && this.stored.areMissing()),
  );
  /**
   * Set through an item's disable and enable events. While it is true the whole list is dimmed,
   * not just that item, so no second change can be clicked in the meantime.
   */
  protected readonly isChanging = signal(false);
  protected readonly canInteract = computed(() => this.terms.state() === 'ready' && !this.isChanging());
  /** The older screens' record of a customer does not tell when its list changes. */
  private readonly changes = signal(0);
  /**
   * Before the terms are in, these are simply the cards on the record. Afterwards the record
   * itself picks what is usable under the store's configuration, with wallet payments left out.
   */
  protected readonly paymentMethods = computed<readonly PaymentMethod[]>(() => {
    // Read only to depend on it: without this call the list would stay as it was after apply() has
    // written to the record.
    this.changes();
    const customer = this.customer();
    if (!this.terms.value()) return customer?.creditCards ?? [];
    // A fresh array each time, because signals compare by identity: the same array with other
    // contents would count as unchanged and not be drawn again.
    return [...(customer?.usablePaymentMethods(this.config, { useWalletPayments: false }) ?? [])];
  });
  protected readonly cardIcon = faCreditCard;

  constructor() {
    // The three loads run side by side, and the terms count as known only when all of them have
    // succeeded. The value true carries no data; it just switches paymentMethods from the plain
    // cards to the usable methods.
    void this.terms.run(async () => {
      await Promise.all([this.link.whenKnown(), loadPayments(), this.stored.load()]);
      return true;
    });
    // One that was stored in the cart of a merchant's page, say.
    void this.stored.renew();
    // Nothing is reported before the terms are in, so the provisional list is never counted. If
    // the stored methods are missing the count is undefined, which is different from 0 for a
    // customer who has none.
    effect(() => {
      if (this.terms.value()) this.profile.setItemsCount(this.hasFailed() ? undefined : this.paymentMethods().length);
    });
    // A deleted method takes the focus along.
    afterDrawing(this.changes, (count) => {
      // The count is 0 at first, and the focus must not jump to the button when the list merely
      // appears. After a change it moves there only if isFocusFree() allows it.
      if (count && isFocusFree()) this.addButton().nativeElement.focus();
    });
  }

  protected async add(): Promise<void> {
    const sender = this.customer();
    // Without an actualEntity both fields are undefined, and the dialog opens all the same. Only a
    // missing customer stops the method.
    const { id, type } = this.config.actualEntity ?? {};
    if (!sender) return;
    const receiver = { id, node_type: type };
    const methods = await this.dialogs.openNewPaymentMethodModal({ sender, receiver });
    // No result from the dialog means that nothing was added, so the record and the counter stay
    // untouched.
    if (methods) this.apply(methods);
  }

  /**
   * Takes over the outcome of a change, from an item's onComplete as well as from add(). The given
   * methods replace the whole list on the record, so callers must pass all of them and not just
   * the new one.
   */
  protected apply(methods: PaymentMethod[]): void {
    const customer = this.customer();
    if (customer) customer.creditCards = methods;
    // A counter and not a flag, because each change needs a value that differs from the last: 0
    // becomes 1, then 2. It sets off both the new list and the focus check.
    this.changes.update((count) => count + 1);
    // Unlocks the list here, so that this does not hang on an enable event from an item that may
    // just have been deleted.
    this.isChanging.set(false);
  }
}

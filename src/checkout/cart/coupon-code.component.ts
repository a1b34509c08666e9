/*
 * Lets a shopper type a promo code, stows it for the checkout and tells the host through
 * `couponAdded`. Enter, the button and leaving the component all end in `take`, which ignores
 * blank input and a code when one is already applied. `clear` undoes all of that. Both work on two
 * local signals that start from `currentCode` and begin anew whenever the host passes another one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { CouponStoreService } from '../../core/cart/order/coupon-store.service';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { isLeaving } from '../../shared/focus-place';

/** Takes a promo code, and keeps it for the checkout. */
@Component({
  selector: 'qz-coupon-code',
  imports: [IconComponent, StopEventDirective],
  template: `
    <div class="qz-field" [class.qz-valid]="isValid()" [class.invalid]="isInvalid()">
      <input
        #field
        type="text"
        maxlength="24"
        placeholder="Add promo code"
        aria-label="Add promo code"
        data-hook="coupon-code-input"
        autocomplete="off"
        autocapitalize="characters"
        [value]="couponCode()"
        [disabled]="isApplied()"
        [attr.aria-invalid]="isInvalid()"
        (input)="couponCode.set(field.value)"
        (keydown.enter)="apply()"
      />
      @if (isApplied()) {
        <button
          qzStopEvent
          type="button"
          class="qz-clear"
          aria-label="Remove promo code"
          data-hook="clear-coupon-button"
          (click)="clear()"
        >
          <qz-icon [icon]="crossIcon" />
        </button>
      }
    </div>
    @if (!fromCart() || !isApplied()) {
      <button
        qzStopEvent
        type="button"
        class="qz-apply"
        [attr.aria-label]="fromCart() ? 'Add: Apply coupon' : 'Apply coupon'"
        data-hook="apply-coupon-button"
        [disabled]="!couponCode().trim() || isApplied()"
        (click)="apply()"
      >
        {{ fromCart() ? 'Add' : 'Apply' }}
      </button>
    }
  `,
  styleUrl: './coupon-code.component.css',
  host: { '(focusout)': 'leave($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CouponCodeComponent {
  /** The code that is applied. */
  readonly currentCode = input<string | null>();
  /** What the server said of the latest attempt. */
  readonly errorMessage = input<string | null>();
  /**
   * Inside a cart the button reads 'Add' and disappears once a code is applied; elsewhere it reads
   * 'Apply' and stays, disabled.
   */
  readonly fromCart = input(false);
  /** The applied code; nothing when it was removed. */
  readonly couponAdded = output<string | undefined>();

  private readonly coupons = inject(CouponStoreService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * `afterNextRender` needs an injection context, and event handlers run outside of one.
   */
  private readonly injector = inject(Injector);
  protected readonly crossIcon = faXmark;

  /** The cart only keeps the code, so nobody passes it back from there. */
  private readonly applied = linkedSignal(() => this.currentCode() || undefined);
  protected readonly couponCode = linkedSignal(() => this.currentCode() ?? '');
  /**
   * `null` and an empty string both count as no code, since `applied` turns them into `undefined`.
   */
  protected readonly isApplied = computed(() => this.applied() !== undefined);
  protected readonly isValid = computed(() => this.isApplied() && !this.errorMessage());
  /**
   * An error marks the field only if it names the code: with SPRING applied, 'SPRING has expired'
   * does, while 'Try again later' leaves it neither valid nor invalid.
   */
  protected readonly isInvalid = computed(
    () => this.isApplied() && Boolean(this.errorMessage()?.includes(this.couponCode())),
  );

  /**
   * Moves the focus only if a code was taken. `leave` doesn't move it at all, as the shopper is
   * already on the way elsewhere.
   */
  protected apply(): void {
    if (this.take()) this.goOnAt('.qz-clear');
  }

  /** Whoever types a code and goes on to pay means it. */
  protected leave(event: FocusEvent): void {
    if (isLeaving(this.host, event)) this.take();
  }

  private take(): boolean {
    const code = this.couponCode().trim();
    // Keeps one code from being stowed and announced twice, for instance when the focus leaves
    // after Enter has applied it.
    if (!code || this.isApplied()) return false;
    this.coupons.stowCoupon(code);
    this.applied.set(code);
    this.couponAdded.emit(code);
    return true;
  }

  clear(): void {
    this.coupons.discardStowedCoupon();
    this.applied.set(undefined);
    this.couponCode.set('');
    this.couponAdded.emit(undefined);
    this.goOnAt('input');
  }

  /** What had the focus is disabled or gone. */
  private goOnAt(control: string): void {
    // Before the next render the clear button doesn't exist yet, and the field is still disabled
    // and would refuse the focus.
    afterNextRender(() => this.host.querySelector<HTMLElement>(control)?.focus(), { injector: this.injector });
  }
}

/*
 * A round button that cancels one scheduled payment and reports the result. A click marks it busy,
 * hands the payment to the service and waits through both the dialog and the request. The parent
 * hears of it when a record comes back; after a no or a failure the button simply returns to rest.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject, input, output, signal } from '@angular/core';
import { faClockRotateLeft } from '@fortawesome/free-solid-svg-icons/faClockRotateLeft';
import { IconComponent } from '../../core/display/icon.component';
import type { ChargeRecord } from '../../core/rest/answers';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import type { Charge } from './charge';
import { ScheduledPaymentsService } from './scheduled-payments.service';

/** Calls off a payment that is yet to be made. */
@Component({
  selector: 'qz-unschedule-button',
  imports: [IconComponent, SpinnerComponent, TooltipDirective],
  template: `
    <span qzTooltip="Unschedule Payment" qzTooltipSide="left">
      <button
        type="button"
        class="qz-round"
        aria-label="Unschedule Payment"
        [attr.aria-busy]="isBusy() ? true : null"
        [attr.aria-disabled]="isBusy() ? true : null"
        (click)="cancelPayment()"
      >
        @if (isBusy()) {
          <qz-spinner />
        } @else {
          <qz-icon [icon]="icon" />
        }
      </button>
    </span>
  `,
  styleUrl: '../lists/header/round-buttons.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnscheduleButtonComponent {
  readonly charge = input.required<Charge>();
  /** The payment as it is now. */
  readonly canceled = output<ChargeRecord>();

  private readonly payments = inject(ScheduledPaymentsService);
  private readonly life = inject(DestroyRef);
  protected readonly icon = faClockRotateLeft;
  protected readonly isBusy = signal(false);

  protected async cancelPayment(): Promise<void> {
    // The busy button is marked with aria-disabled, which does not stop clicks, so a second one
    // must be turned away here.
    if (this.isBusy()) return;
    this.isBusy.set(true);
    const canceled = await this.payments.cancel(this.charge());
    this.isBusy.set(false);
    // The row may have left the page during the wait, and Angular throws when an output of a
    // destroyed component emits.
    if (canceled && !this.life.destroyed) this.canceled.emit(canceled);
  }
}

import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  computed,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import type { EventRecord, SentOrder } from '../../../core/rest/answers';
import { ToastService } from '../../../core/toasts/toast.service';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { PageNavigationDirective } from '../../../kit/navigation/page-navigation.directive';
import { PriceDescriptorsComponent } from '../../../kit/price-lines/price-descriptors.component';
import { Event } from '../../../kit/sold/event';
import { errorText } from '../../../shared/error-text';
import { REFUNDED } from '../services/events.service';

export interface PastOrderDialogData {
  readonly order: SentOrder;
  readonly event: Event;
  /** Starts another purchase. */
  readonly onBuyAgain: () => void;
  /** Gives the order as it stands then. */
  readonly onCancelRsvp: () => Promise<SentOrder>;
}

/** The tickets that a customer has for an event, with the way to more of them, or out of it. */
@Component({
  selector: 'qz-past-order',
  imports: [PageNavigationDirective, PriceDescriptorsComponent, SpinnerComponent],
  templateUrl: './past-order.component.html',
  styleUrl: './past-order.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PastOrderComponent {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  private readonly data = inject<PastOrderDialogData>(DIALOG_DATA);
  private readonly toasts = inject(ToastService);
  private readonly closeButton = viewChild.required<ElementRef<HTMLElement>>('close');

  protected readonly order = signal(this.data.order);
  protected readonly loadingCancelRsvp = signal(false);
  protected readonly card = computed(() => {
    const info = this.order().payment_method?.info;
    return info?.card_type ? info : undefined;
  });

  private readonly isRefunded = computed(() => this.order().order_state === REFUNDED);
  /** As it was when the order was placed. */
  private readonly isFree = computed(() => {
    const ordered = this.order().order_item_metadata as EventRecord | undefined;
    return (ordered?.event_tickets_config ? new Event(ordered) : this.data.event).isFree;
  });
  private readonly canCancel = computed(() => this.isFree() && !this.isRefunded());
  protected readonly actionText = computed(() => {
    if (this.canCancel()) return 'Cancel RSVP';
    return this.isRefunded() && !this.isFree() ? 'Buy Again' : 'RSVP Again';
  });
  /** A place in an event that is sold out can still be given back. */
  protected readonly isOffered = computed(
    () => !this.data.event.hasSaleEnded && (this.canCancel() || !this.data.event.isSoldOut),
  );

  protected action(): void {
    if (this.canCancel()) {
      void this.cancel();
      return;
    }
    // The phone app opens the checkout in this page, where the dialog would lie over it.
    this.dialog.close();
    this.data.onBuyAgain();
  }

  private async cancel(): Promise<void> {
    this.loadingCancelRsvp.set(true);
    try {
      this.order.set(await this.data.onCancelRsvp());
      this.toasts.success('Your RSVP is cancelled.');
      // The pressed button may go.
      if (!this.isOffered()) this.closeButton().nativeElement.focus();
    } catch (failure) {
      this.toasts.error(errorText(failure));
    }
    this.loadingCancelRsvp.set(false);
  }
}

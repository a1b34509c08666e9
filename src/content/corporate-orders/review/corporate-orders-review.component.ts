/*
 * Compares what the server has of the order with what stands in the forms, and works out from both
 * whether the order can be placed. An effect reads the order again each time saving or placing has
 * come to rest, and read() merges the answer into the order that the other steps share. Count and
 * total come from that answer alone, the faults from the answer and the forms together.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { MoneyPipe } from '../../../kit/display/money.pipe';
import type { CorporateOrderRecord } from '../../../core/rest/answers';
import { BeautifyKeyPipe } from '../../../kit/display/beautify-key.pipe';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { afterDrawing } from '../../../kit/state/after-drawing';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { wholeCents } from '../../../kit/utilities/money-util';
import type { CorporateOrder, CorporateOrderRecipient } from '../order/corporate-order';
import { CurrentCorporateOrder } from '../order/current-corporate-order';
import { OrderGoods } from '../order/order-goods';
import { SeenGifts } from '../order/seen-gifts';
import { SavesUnderWay } from '../order/saves-under-way';
import { LeftOutExtrasComponent } from '../wizard/left-out-extras.component';
import { NavigationButtonsComponent } from '../wizard/navigation-buttons.component';
import { CorporateOrderProductsSummaryComponent } from './corporate-order-products-summary.component';
import { newestRecipients, recipientFaults } from './stored-recipients';

/** The last step: what the server has of the order, and the button that places it. */
@Component({
  selector: 'qz-corporate-orders-review',
  imports: [
    MoneyPipe,
    BeautifyKeyPipe,
    CorporateOrderProductsSummaryComponent,
    LeftOutExtrasComponent,
    LoadFailureComponent,
    NavigationButtonsComponent,
    SpinnerComponent,
  ],
  templateUrl: './corporate-orders-review.component.html',
  styleUrls: ['../wizard/step.css', './corporate-orders-review.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CorporateOrdersReviewComponent {
  readonly corporateOrder = input.required<CorporateOrder>();
  /** As they stand in the forms, stored or not. */
  readonly recipients = input.required<readonly CorporateOrderRecipient[]>();
  /** The place of a recipient whose form is to be opened. */
  readonly onRecipientChosen = output<number>();
  readonly onBackClicked = output();

  protected readonly current = inject(CurrentCorporateOrder);
  protected readonly goods = inject(OrderGoods);
  protected readonly gifts = inject(SeenGifts);
  private readonly saves = inject(SavesUnderWay);
  private readonly destroyRef = inject(DestroyRef);

  /** The order as the server has it. */
  protected readonly stored = latestLoad<CorporateOrderRecord>();
  /**
   * Goods that are still waiting count as saving too. The effect below follows this signal, so its
   * turn back to false is what starts a fresh read.
   */
  protected readonly isSaving = computed(() => this.saves.isSaving() || this.goods.isWaiting());
  /**
   * Tells whether the answer is there and nothing is moving; isComplete tells whether its content
   * is enough.
   */
  protected readonly isReady = computed(
    () => !this.isSaving() && this.stored.state() === 'ready' && !this.current.isPlacing(),
  );

  /**
   * Without an answer this is an empty list, which makes the count 0 and keeps isComplete false.
   */
  private readonly storedRecipients = computed(() => this.stored.value()?.recipients ?? []);
  protected readonly count = computed(() => this.storedRecipients().length);
  /**
   * Counts stored recipients, not typed ones: at 25 each, four stored and a fifth only typed make
   * 100.
   */
  protected readonly total = computed(() => wholeCents(this.corporateOrder().getPricePerRecipient() * this.count()));
  /** As long as something can be done about them. */
  protected readonly faults = computed(() =>
    ['draft', 'pending'].includes(this.corporateOrder().getState())
      ? recipientFaults(this.recipients(), this.storedRecipients())
      : [],
  );
  protected readonly hasGoods = computed(() => this.corporateOrder().getSingleProductOrders().length > 0);
  /**
   * An empty list of faults proves little by itself, since it is also empty for orders that are
   * neither draft nor pending. Goods and at least one stored recipient are therefore asked for
   * separately.
   */
  protected readonly isComplete = computed(
    () => this.hasGoods() && this.count() > 0 && !this.faults().length && !this.goods.hasFailed(),
  );

  constructor() {
    this.destroyRef.onDestroy(() => this.gifts.see());
    effect(() => {
      const order = this.corporateOrder();
      // Placing it changes what the server has, too.
      if (this.isSaving() || this.current.isPlacing()) return;
      // read() runs synchronously up to its first await. Untracked, the signals it touches there
      // do not become reasons to run this effect again.
      untracked(() => void this.read(order));
    });
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Starts as true so that an order already placed when the step opens does not pull the focus;
    // only the change from not placed to placed does.
    let wasPlaced = true;
    afterDrawing(
      () => this.corporateOrder().isPlaced(),
      (isPlaced) => {
        // The button that had the focus is gone.
        if (isPlaced && !wasPlaced) nativeElement.querySelector('h3')?.focus();
        wasPlaced = isPlaced;
      },
    );
  }

  /**
   * Dropping an answer because a save has begun loses nothing: when the save ends, the effect
   * reads again.
   */
  protected async read(order: CorporateOrder): Promise<void> {
    const isLatest = await this.stored.run(() => this.current.read(order));
    const answer = this.stored.value();
    // What has been changed since is newer than the answer.
    if (!isLatest || !answer || this.destroyRef.destroyed || this.isSaving()) return;
    // Recipients are merged, not replaced. With saved 7 and an unsaved one listed, and 7 and 8
    // stored, the result is 7 with the server's fields and its old key, the unsaved one, then 8. A
    // saved one that the server no longer has drops out.
    order.update({ ...answer, recipients: newestRecipients(order.recipients, this.storedRecipients()) });
  }
}

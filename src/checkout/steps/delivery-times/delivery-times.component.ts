import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { faAngleDown } from '@fortawesome/free-solid-svg-icons/faAngleDown';
import { IconComponent } from '../../../core/display/icon.component';
import type { ScheduleWindow } from '../../../core/rest/answers';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { ScheduleDayPipe } from '../../../kit/display/schedule-day.pipe';
import { ScheduleTimePipe } from '../../../kit/display/schedule-time.pipe';
import { onceDrawn } from '../../../kit/state/once-drawn';
import type { CheckoutStepComponent } from '../../../kit/steps/checkout-step';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { richText } from '../../../kit/steps/rich-text';
import { daysOf } from './days-of';
import { FutureDateSelectorComponent } from './future-date-selector.component';
import { FutureOrders } from './future-orders';

const WORDS = {
  delivery: { title: richText`Schedule <b>Delivery</b>`, prefix: 'Will be delivered' },
  pick_up: { title: richText`Schedule <b>Pickup</b>`, prefix: 'Available for pickup' },
};

const GONE = richText`is no longer available: <b>please choose another time</b>`;

/** When an order is delivered, or can be picked up. */
@Component({
  selector: 'qz-delivery-times',
  imports: [FutureDateSelectorComponent, IconComponent, NamedByDirective, ScheduleDayPipe, ScheduleTimePipe],
  providers: [ScheduleDayPipe, ScheduleTimePipe],
  templateUrl: './delivery-times.component.html',
  styleUrls: ['../../../kit/forms/link-button.css', './delivery-times.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeliveryTimesComponent implements CheckoutStepComponent {
  readonly checkoutStatus = input.required<CheckoutStatus>();
  /** Nothing until the store has said when it can. */
  readonly options = input<readonly ScheduleWindow[]>();
  /** The time that the shopper has read or chosen, once it can't be had any more. */
  readonly gone = input<ScheduleWindow>();
  /** The second value says whether the shopper is done here. */
  readonly windowSelected = input<(window: ScheduleWindow, advance: boolean) => void>();

  private readonly futureOrders = inject(FutureOrders);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly dayOf = inject(ScheduleDayPipe);
  private readonly timeOf = inject(ScheduleTimePipe);
  protected readonly openIcon = faAngleDown;
  protected readonly futureDays = computed(() => {
    const { merchant, checkoutData } = this.checkoutStatus();
    return this.futureOrders.daysAt(merchant, checkoutData.offer_type);
  });
  /** Whether a later day takes the place of the list. */
  protected readonly futureDateSelector = signal(false);
  private readonly selector = viewChild(FutureDateSelectorComponent);

  private readonly words = computed(() => {
    const { offer_type } = this.checkoutStatus().checkoutData;
    return offer_type === 'delivery' || offer_type === 'pick_up' ? WORDS[offer_type] : undefined;
  });
  protected readonly current = computed(() => {
    const { offer_type, delivery_times, pickup_dates } = this.checkoutStatus().checkoutData;
    return offer_type === 'delivery' ? delivery_times : offer_type === 'pick_up' ? pickup_dates : undefined;
  });
  readonly hasValue = computed(() => this.current() !== undefined);
  /** A list that the shopper opened stays open, whatever is counted meanwhile. */
  protected readonly isListOpen = linkedSignal(() => !this.hasValue());

  /** A store tells guests nothing before it knows them. */
  protected readonly isStoreAsked = computed(() => {
    const { customer, checkoutData } = this.checkoutStatus();
    return !customer.isGuestCustomerCheckout || Boolean(checkoutData.guestCustomerDetails?.guestCustomerToken);
  });
  protected readonly days = computed(() => daysOf(this.options(), (window) => this.dayOf.transform(window)));

  /** Nobody is there to hand it over. A later day may still be chosen. */
  private readonly isClosed = computed(() => this.options()?.length === 0 && !this.hasValue());
  /** A day that the store does not take must not be ordered for another one. */
  readonly canCheckout = computed(() => !this.selector()?.isOpen() && !this.gone() && !this.isClosed());
  readonly title = computed(() => {
    const window = this.current();
    const words = this.words();
    const gone = this.gone();
    if (gone) return richText`${this.dayOf.transform(gone)} (${this.timeOf.transform(gone)}) ${GONE}`;
    if (!window || !words) return words?.title ?? [];
    return richText`${words.prefix} <b>${this.dayOf.transform(window)} (${this.timeOf.transform(window)})</b>`;
  });

  /** The button that leads to a later day, or back, is gone then. */
  protected toggleFutureDateSelector(): void {
    this.futureDateSelector.update((isOpen) => !isOpen);
    const next = this.futureDateSelector() ? 'input' : '[data-hook="future-date-button"]';
    onceDrawn(this.injector, () => this.host.querySelector<HTMLElement>(next)?.focus());
  }

  protected select(window: ScheduleWindow): void {
    this.isListOpen.set(false);
    this.windowSelected()?.(window, true);
  }
}

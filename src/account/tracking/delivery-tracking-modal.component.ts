/*
 * Asks for the state of a delivery at once and then every 30 seconds, and derives progress,
 * stations and map places from what has been learned so far. The id comes from the input or from
 * the data of a surrounding dialog; a new id drops the old facts and starts over. Each answer is
 * merged into `delivery`, from which the other values are computed, so a sparse answer takes
 * nothing away. Asking ends after the arrival or when the element is destroyed.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { faBox } from '@fortawesome/free-solid-svg-icons/faBox';
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck';
import { faClipboardList } from '@fortawesome/free-solid-svg-icons/faClipboardList';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { faTruckFast } from '@fortawesome/free-solid-svg-icons/faTruckFast';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { DeliveryStatus } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { NavigationUtil } from '../../core/utilities/navigation-util';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { positionOf } from '../../kit/maps/position-of';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { PhoneFormatPipe } from '../../locations';
import type { ConfirmationFields } from '../confirmation/confirmation-details';
import { DeliveryInfoComponent } from './delivery-info.component';
import { locatedAddress } from './located-address';
import { mapReadiness } from './map-readiness';
import { type MarkedPlace, PlacesMapComponent } from './places-map.component';

const REPEAT_MS = 30_000;

type TrackedPurchase = Partial<
  Pick<ConfirmationFields, 'deliveryId' | 'paymentReceiverName' | 'paymentReceiverCoordinates'>
>;

/** What an answer knows; the rest stays as it was. */
const known = (answer: DeliveryStatus | undefined): DeliveryStatus =>
  Object.fromEntries(Object.entries(answer ?? {}).filter(([, value]) => value != null));

/** Follows a delivery until it has arrived, in a dialog or as an element of its own. */
@Component({
  selector: 'qz-delivery-tracking-modal',
  imports: [
    BeautifyKeyPipe,
    DeliveryInfoComponent,
    IconComponent,
    LoadFailureComponent,
    PhoneFormatPipe,
    PlacesMapComponent,
    SpinnerComponent,
  ],
  templateUrl: './delivery-tracking-modal.component.html',
  styleUrl: './delivery-tracking-modal.component.css',
  host: { '[class.qz-in-dialog]': 'dialog !== null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeliveryTrackingModalComponent {
  static readonly needs = ['delivery-id'] as const;

  /** The delivery, as the delivery service names it. */
  readonly deliveryId = input<string | null>();
  /**
   * Closes what the page shows the element in. When it gives nothing, a dialog around the element closes too. Without
   * either, the element is a page of its own, which is left.
   */
  readonly appCloseModal = input<() => unknown>();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly toasts = inject(ToastService);
  protected readonly dialog = inject(DialogRef, { optional: true });
  /**
   * Outside a dialog there is no data; the empty object lets the reads below fall through to their
   * fallbacks.
   */
  private readonly purchase = inject<TrackedPurchase | null>(DIALOG_DATA, { optional: true }) ?? {};

  protected readonly closeIcon = faXmark;
  protected readonly checkIcon = faCheck;
  protected readonly phoneIcon = faPhone;

  /**
   * The input goes before the dialog's data. Null and an empty text both end as undefined, for
   * which nothing is requested.
   */
  protected readonly id = computed(() => this.deliveryId() || this.purchase.deliveryId || undefined);
  protected readonly load = latestLoad<DeliveryStatus>();
  /**
   * The facts gathered from the answers for this id, whereas `load` stands for the request itself.
   */
  protected readonly delivery = signal<DeliveryStatus | undefined>(undefined);
  protected readonly delivered = computed(() => this.delivery()?.state === 'delivered');
  /**
   * A time that has already passed counts as 0, so -5 minutes become 0 and `progress` stays within
   * 0 to 100.
   */
  protected readonly minutes = computed(() => Math.max(0, this.delivery()?.dropoff_eta?.minutes ?? 0));

  /** How much of the last hour has passed, in percent. */
  protected readonly progress = computed(() =>
    this.delivered() ? 100 : (100 * (60 - Math.min(60, this.minutes()))) / 60,
  );
  /**
   * Once picked up, at least half is done: with 45 minutes left `progress` is 25, yet the bar
   * stands at 50.
   */
  protected readonly progressBar = computed(() =>
    this.delivery()?.picked_up ? Math.max(50, this.progress()) : this.progress(),
  );
  /**
   * The truck appears with the pickup, or when fewer than 30 minutes are left: 30 give exactly 50,
   * which is not enough, 29 give about 51.7.
   */
  protected readonly stations = computed(() => [
    { name: 'Ordered', icon: faClipboardList },
    { name: 'On its way', icon: this.delivery()?.picked_up || this.progress() > 50 ? faTruckFast : undefined },
    { name: 'Delivered', icon: this.delivered() ? faBox : undefined },
  ]);

  protected readonly storeName = this.purchase.paymentReceiverName ?? this.config.currentMerchant?.name;
  private readonly isMapReady = mapReadiness();
  /**
   * Undefined, while the readiness is still open, counts as having a map; only a definite false
   * takes it away.
   */
  protected readonly hasMap = computed(() => this.isMapReady() !== false);
  protected readonly isTabletWidth = computed(() => this.config.isTabletWidth);
  /**
   * After the arrival the last known location is ignored, which removes the driver from both
   * `places` and `view`.
   */
  private readonly driver = computed(() =>
    this.delivered() ? undefined : positionOf(this.delivery()?.current_location),
  );
  private readonly destination = locatedAddress(() => this.delivery()?.delivery_address?.full_address);
  protected readonly places = computed((): readonly MarkedPlace[] => {
    const [store, driver, destination] = [this.storePosition, this.driver(), this.destination()];
    return [
      ...(store ? [{ marker: 'mapMarkerStore', title: 'The store', position: store } as const] : []),
      ...(driver ? [{ marker: 'mapMarkerBox', title: 'Your driver', position: driver } as const] : []),
      ...(destination
        ? [
            {
              marker: this.delivered() ? 'mapMarkerCheck' : 'mapMarkerUser',
              title: 'The delivery address',
              position: destination,
            } as const,
          ]
        : []),
    ];
  });
  /** The store is of interest only until somebody is on his way. */
  protected readonly view = computed(() => {
    // With neither position known this gives undefined rather than an empty list, so that the map
    // falls back to all places, here the store.
    const shown = [this.driver(), this.destination()].filter((position) => position !== undefined);
    return shown.length ? shown : undefined;
  });

  constructor() {
    // Only `id` restarts this effect. Its cleanup stops the old timer first, so two ids are never
    // asked for side by side.
    effect((onCleanup) => {
      const id = this.id();
      if (!id) return;
      // Untracked, so that signals read while the request starts don't restart the effect. The old
      // facts must go before the first answer, or they would be merged into those of the new
      // delivery.
      untracked(() => {
        this.load.clear();
        this.delivery.set(undefined);
        void this.updateDelivery(id);
      });
      const timer = setInterval(() => {
        // The tick that finds the delivery arrived stops the timer but still asks one last time.
        if (this.delivered()) clearInterval(timer);
        void this.updateDelivery(id);
      }, REPEAT_MS);
      onCleanup(() => clearInterval(timer));
    });
  }

  protected async updateDelivery(id: string): Promise<void> {
    // When `run` gives something falsy, the facts stay as they are and no message appears.
    if (!(await this.load.run(() => this.vornNet.getDelivery(id)))) return;
    // Null and undefined are dropped before merging: after `driver_name: 'Tobias'` an answer with
    // `driver_name: null` keeps Tobias. A failed repeat leaves the facts in place and shows a
    // toast; a failure before any facts are there shows none from here.
    if (this.load.state() !== 'failed') this.delivery.update((before) => ({ ...before, ...known(this.load.value()) }));
    else if (this.delivery()) this.toasts.error(this.load.error());
  }

  protected close(): void {
    const closePage = this.appCloseModal();
    // Only null and undefined let the closing go on; a function that gives false or 0 has settled
    // it.
    if (closePage?.() != null) return;
    if (this.dialog) this.dialog.close();
    else if (!closePage) NavigationUtil.goBack();
  }

  private get storePosition() {
    const { paymentReceiverCoordinates: coordinates } = this.purchase;
    // The coordinates of the purchase go first, and the first configured merchant steps in when
    // they give no position.
    return positionOf({ coordinates }) ?? positionOf(this.config.merchants[0]);
  }
}

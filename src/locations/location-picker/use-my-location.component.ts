/*
 * A button that asks the device for its position and emits the place found there. Each click
 * starts a search with its own abort controller, and typing nearby, leaving the page or finishing
 * ends it. The request to the device is not cancelled by this: its late answer is merely ignored.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { faLocationArrow } from '@fortawesome/free-solid-svg-icons/faLocationArrow';
import { IconComponent } from '../../core/display/icon.component';
import { ToastService } from '../../core/toasts/toast.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { Logger } from '../../shared/logger';
import { GeoAddressService } from '../address/geo-address.service';

/** Finds the place where the shopper is, when he asks for it. */
@Component({
  selector: 'qz-use-my-location',
  imports: [IconComponent, SpinnerComponent, TooltipDirective],
  template: `<span [qzTooltip]="label() ? '' : 'Use my current location'">
    <button
      type="button"
      [attr.aria-label]="label() ? null : 'Use my current location'"
      [class.qz-with-text]="label()"
      [attr.aria-busy]="isSearching()"
      (click)="find()"
    >
      @if (isSearching()) {
        <qz-spinner />
      } @else {
        <qz-icon [icon]="arrow" />
      }
      {{ label() }}
    </button>
  </span>`,
  styles: `
    :host {
      display: inline-block;
      flex: none;
      max-width: 100%;
    }
    /* A block would lie under the text around it, where no click reaches it. */
    button {
      display: inline-grid;
      place-items: center;
      box-sizing: border-box;
      width: 44px;
      height: 44px;
      margin: 0;
      padding: 0;
      border: 1px solid #8a8a94;
      border-radius: 50%;
      vertical-align: top;
      background: var(--qz-surface);
      color: var(--qz-alt-words, var(--qz-main-alt));
      font-size: var(--qz-text-2);
      cursor: pointer;
    }
    .qz-with-text {
      display: inline-flex;
      gap: var(--qz-space-2);
      align-items: center;
      width: auto;
      height: auto;
      min-height: 44px;
      padding: 0 var(--qz-space-4);
      border-radius: var(--qz-radius-pill);
      font: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UseMyLocationComponent {
  /** Says beside the arrow what it does. */
  readonly withText = input(false);
  /** In other words. */
  readonly text = input<string>();
  /** Asks for the address at which he stands. Without, the town will do. */
  readonly isExact = input(false);
  readonly found = output<google.maps.GeocoderResult>();

  /**
   * A given `text` wins over the stock labels, even when it is empty. With an empty label only the
   * arrow is seen, and the template names the button by tooltip and `aria-label`.
   */
  protected readonly label = computed(
    () => this.text() ?? (this.withText() ? (this.isExact() ? 'Use Current Location' : 'Use My Current Location') : ''),
  );
  readonly isSearching = signal(false);
  protected readonly arrow = faLocationArrow;
  private readonly addresses = inject(GeoAddressService);
  private readonly toasts = inject(ToastService);

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private search?: AbortController;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.end());
  }

  protected async find(): Promise<void> {
    // A second click while the device is looking would replace the controller of the running
    // search.
    if (this.isSearching()) return;
    this.isSearching.set(true);
    this.search = new AbortController();
    // Kept locally, because `this.search` may belong to a newer click by the time this one gets
    // its answer.
    const { signal } = this.search;
    // A device can take long. Whoever types a place meanwhile means that one.
    const around = this.host.closest('form') ?? this.host.parentElement!;
    // The signal also removes this listener, so none is left behind when the search ends.
    around.addEventListener('input', () => this.end(), { signal });
    try {
      const place = await this.addresses.parsedCurrentLocation(this.isExact());
      if (!signal.aborted) this.found.emit(place);
    } catch (failure) {
      // Logged even if nobody waits any more; the toast is only for a shopper who still does.
      Logger.error('The current location could not be found', failure);
      if (signal.aborted) return;
      this.toasts.error(
        this.isExact() ? "Can't add your address. " : "We can't tell where you are. Please type your address.",
      );
    }
    // An aborted search must not call this: it would end the newer one that may have begun
    // meanwhile.
    if (!signal.aborted) this.end();
  }

  private end(): void {
    // There may have been no search yet when the component is destroyed.
    this.search?.abort();
    this.isSearching.set(false);
  }
}

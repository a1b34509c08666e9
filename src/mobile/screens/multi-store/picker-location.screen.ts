/*
 * Turns a typed address or the phone's position into a formatted address, keeps it in the picker's
 * shared state and moves on to the offer type. Both ways run through `lookUp`, which shows the
 * spinner and answers a failure with a message, leaving the shopper on this screen. Skipping
 * avoids the lookup and the offer type and leads straight to the stores. While the screen lives it
 * also changes how the phone scrolls for the keyboard, and undoes that when it is destroyed.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { faArrowRight } from '@fortawesome/free-solid-svg-icons/faArrowRight';
import { faLocationArrow } from '@fortawesome/free-solid-svg-icons/faLocationArrow';
import { IconComponent } from '../../../core/display/icon.component';
import { GOOGLE_MAPS_AUTOCOMPLETE } from '../../../kit/address-field/google-maps-autocomplete.directive';
import { SpinnerService } from '../../../kit/dialogs/spinner.service';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { MessageService } from '../../../kit/messages/message.service';
import { GeoAddressService } from '../../../locations';
import { States } from '../../../screens';
import { Logger } from '../../../shared/logger';
import { CordavaService } from '../../native/cordava.service';
import { MultiStorePickerMain } from './multi-store-picker-main';
import { PickerBarComponent } from './picker-bar.component';

const NOT_FOUND = "Can't add your address.";

/** Asks where the shopper is, so that the nearest stores come first. */
@Component({
  selector: 'qz-picker-location',
  imports: [GOOGLE_MAPS_AUTOCOMPLETE, IconComponent, NamedByDirective, PickerBarComponent],
  templateUrl: './picker-location.screen.html',
  styleUrls: ['./picker.css', './picker-location.screen.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerLocationScreenComponent {
  private readonly addresses = inject(GeoAddressService);
  private readonly messages = inject(MessageService);
  private readonly phone = inject(CordavaService);
  private readonly spinner = inject(SpinnerService);
  private readonly states = inject(States);
  protected readonly main = inject(MultiStorePickerMain);

  protected readonly arrow = faArrowRight;
  protected readonly here = faLocationArrow;

  constructor() {
    // The screen is short: the keyboard would push its head out of sight.
    this.phone.disableKeyboardScroll(true);
    // The keyboard setting and the messages belong to services that outlive this screen, so both
    // are put back here; otherwise an address error could follow the shopper to the next step.
    inject(DestroyRef).onDestroy(() => {
      this.phone.disableKeyboardScroll(false);
      this.messages.clear();
    });
  }

  /**
   * Blank text ends at once, without spinner or message. Outer spaces are cut, so '  Main Street 5
   * ' is looked up as 'Main Street 5'.
   */
  protected manualAddress(text: string): Promise<void> {
    return text.trim() ? this.lookUp(() => this.addresses.placeOf(text.trim())) : Promise.resolve();
  }

  protected useCurrentLocation(): Promise<void> {
    return this.lookUp(() => this.addresses.parsedCurrentLocation(true));
  }

  /**
   * The address is stored before the move, so that the next screen finds it already there.
   */
  protected gotAddress(address: string): void {
    this.main.userAddress.set(address);
    this.states.go('multistore.offerType');
  }

  /**
   * The shared state starts with an empty address and 'delivery'. Both are set to undefined, or
   * the store list would be given an offer type that the shopper never chose.
   */
  protected skip(): void {
    this.main.skipped.set(true);
    this.main.userAddress.set(undefined);
    this.main.offerType.set(undefined);
    this.states.go('multistore.merchantList');
  }

  protected goBack(): void {
    this.states.go('multistore.main');
  }

  /**
   * Takes a function and not a promise, so that an error thrown while the search is being started
   * lands in the same `catch` as a rejected one. Callers needn't handle a failed lookup
   * themselves.
   */
  private async lookUp(find: () => Promise<{ readonly formatted_address?: string } | undefined>): Promise<void> {
    try {
      const place = await this.spinner.during(find());
      // An answer without a usable address counts as a failure too: undefined, `{}` and an empty
      // `formatted_address` all take the path of the message, and nothing is stored.
      if (!place?.formatted_address) throw new Error('There is no such place');
      this.gotAddress(place.formatted_address);
    } catch (failure) {
      Logger.error(NOT_FOUND, failure);
      this.messages.Error(NOT_FOUND);
    }
  }
}

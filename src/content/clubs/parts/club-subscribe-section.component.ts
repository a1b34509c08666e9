/*
 * Shows a club's picture above the button for joining it, and a default picture where there is no
 * address or its picture fails to load. The input feeds a writable signal, which the picture's
 * error event empties, and the button's event goes on to the parent.
 */
import { ChangeDetectionStrategy, Component, input, linkedSignal, output } from '@angular/core';
import { assetAddress } from '../../../shared/assets';
import { SubscriptionButtonComponent } from './subscription-button.component';

/** What a club looks like, and the way into it. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'club-subscribe-section',
  imports: [SubscriptionButtonComponent],
  template: `
    @if (shown(); as address) {
      <img id="loaderImg" data-hook="club-image" [src]="address" alt="Club image" (error)="shown.set(undefined)" />
    } @else {
      <div class="qz-default" data-hook="wine-club-deafult-image"><img [src]="defaultImage" alt="Default image" /></div>
    }
    <subscription-button
      [isSubscriber]="isSubscriber()"
      [clubName]="clubName()"
      (subscribeToClub)="subscribeToClub.emit()"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-3);
    }
    img {
      display: block;
      width: 100%;
      height: 200px;
      object-fit: contain;
      /* Firefox writes "Club image" there until the picture has come, half under the price. */
      color: transparent;
    }
    .qz-default {
      height: 150px;
      border-radius: var(--qz-radius-2);
      background: #f2f2f2;
    }
    .qz-default img {
      height: 100%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClubSubscribeSectionComponent {
  /**
   * A new address replaces the undefined that a failed one has left in shown, so the next picture
   * gets its own chance. The same address given again changes nothing.
   */
  readonly image = input<string | null>();
  readonly isSubscriber = input<boolean>();
  readonly clubName = input.required<string | undefined>();
  /**
   * Carries no club, so the parent has to know which one this section stands for.
   */
  readonly subscribeToClub = output<void>();

  /** Until it turns out to be lost. */
  protected readonly shown = linkedSignal<string | null | undefined>(this.image);
  protected readonly defaultImage = assetAddress('images/default_wine_club_image.png');
}

import { ChangeDetectionStrategy, Component, input, linkedSignal } from '@angular/core';
import { assetAddress } from '../../../shared/assets';

/** The picture of a club, which opens by itself in a new window. */
@Component({
  // Merchants style it by this name.
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'club-image',
  template: `
    @if (shown(); as address) {
      <a target="_blank" rel="noopener" [href]="address">
        <img id="loaderImg" data-hook="club-image" [src]="address" alt="Club image" (error)="shown.set(undefined)" />
      </a>
    } @else {
      <div role="img" aria-label="Default club image" data-hook="club-image-default">
        <img [src]="defaultImage" alt="" />
      </div>
    }
  `,
  styles: `
    :host,
    a,
    img {
      display: block;
    }
    img {
      width: 100%;
      max-height: 350px;
      object-fit: contain;
      object-position: top;
    }
    div {
      min-height: 250px;
      max-height: 350px;
      border-radius: var(--qz-radius-2);
      background: #f2f2f2;
      overflow: hidden;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClubImageComponent {
  readonly image = input<string | null>();

  /** Until it turns out to be lost. */
  protected readonly shown = linkedSignal<string | null | undefined>(this.image);
  protected readonly defaultImage = assetAddress('images/default_wine_club_image.png');
}

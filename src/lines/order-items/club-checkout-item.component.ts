import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { formatMoney } from '../../kit/display/money.pipe';
import { assetAddress } from '../../shared/assets';

export interface ClubLine {
  readonly name?: string;
  readonly image?: string | null;
  /** What each cycle costs: in dollars, or in words. A club for one product has none: it costs what the product does. */
  readonly display_amount?: string | number | null;
  /** What a club says where the store has written nothing for people. */
  readonly shownPrice?: string;
  readonly cycle_friendly_name?: string | null;
}

/** The club that is being joined. */
@Component({
  selector: 'qz-club-checkout-item',
  template: `
    @let club = order();
    <span class="qz-picture" role="group" [attr.aria-label]="club?.image ? 'Wine club image' : 'Default club image'">
      <img [src]="club?.image || defaultImage" [alt]="club?.image ? club?.name : ''" />
    </span>
    <div class="qz-what">
      <b role="group" aria-label="Club name">{{ club?.name }}</b>
      <div role="group" aria-label="Club subscription details">
        @if (amount(); as text) {
          {{ text }}
        }
        @if (club?.cycle_friendly_name; as cycle) {
          <span class="qz-soft">{{ amount() ? '/ ' : '' }}{{ cycle }}</span>
        }
      </div>
    </div>
  `,
  styles: `
    .qz-picture {
      flex: none;
      width: 88px;
      height: 66px;
      border-radius: var(--qz-radius-1);
      background: #f2f2f2;
      overflow: hidden;
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
  `,
  styleUrl: './order-item.css',
  host: { role: 'group', 'aria-label': 'Wine club details' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClubCheckoutItemComponent {
  readonly order = input<ClubLine | null>();
  protected readonly amount = computed(() => {
    const { display_amount, shownPrice } = this.order() ?? {};
    const price = display_amount ?? shownPrice;
    return formatMoney(price) || price;
  });
  protected readonly defaultImage = assetAddress('images/default_wine_club_image.png');
}

/*
 * Holds one club for its card and derives the address of the club's page from it. It doesn't carry
 * out a subscription itself: the club goes out through subscribeClub, and the list passes it on to
 * its own host.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { PlainTextPipe } from '../../../kit/display/plain-text.pipe';
import type { Club } from '../../../kit/sold/club';
import { clubsPage } from '../../../shared/store-pages';
import { ClubSubscribeSectionComponent } from '../parts/club-subscribe-section.component';
import { MetadataRowComponent } from '../parts/metadata-row.component';
import { PriceWrapperComponent } from '../parts/price-wrapper.component';

/** A club as a card of the list. */
@Component({
  selector: 'qz-club-row',
  imports: [ClubSubscribeSectionComponent, MetadataRowComponent, PlainTextPipe, PriceWrapperComponent],
  templateUrl: './club-row.component.html',
  styleUrl: './club-row.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClubRowComponent {
  readonly club = input<Club>();
  readonly subscribeClub = output<Club>();

  /**
   * Follows the input when another club is given; before there is one, clubsPage gets undefined.
   */
  protected readonly address = computed(() => clubsPage(this.club()?.id));
}

import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, output } from '@angular/core';
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft';
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { PageAddress } from '../../shared/page-address';
import { paginationLinks } from './pagination-links';

/** The links to the pages of a list. Pages are counted from 0; shoppers see them counted from 1. */
@Component({
  selector: 'qz-pagination-pages',
  imports: [IconComponent, StopEventDirective],
  templateUrl: './pagination-pages.component.html',
  styleUrl: './pagination-pages.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaginationPagesComponent {
  /** Number of records in the whole list. */
  readonly maxCount = input(0);
  readonly limit = input(10);
  readonly pageNumber = input(1);
  /** Key of the address that carries the page. */
  readonly urlParamKey = input('page');
  /** A list that is paged by its records passes its page size. */
  readonly pageMultiplier = input(1);
  /** True: a click only tells the host. False: the browser follows the link as well. */
  readonly stopLinkNavigation = input(true, { transform: booleanAttribute });
  /** The list may go on after the last page that is known. */
  readonly showInfiniteMarker = input(false, { transform: booleanAttribute });
  readonly pageChanged = output<number>();

  protected readonly arrows: Readonly<Record<string, typeof faChevronLeft>> = {
    'previous-page': faChevronLeft,
    'next-page': faChevronRight,
  };

  protected readonly links = computed(() =>
    paginationLinks({
      pages: Math.ceil(this.maxCount() / this.limit()) || 0,
      current: this.pageNumber(),
      isOpenEnded: this.showInfiniteMarker(),
    }),
  );

  pageUrl(page: number): string {
    const address = new PageAddress();
    const key = this.urlParamKey();
    return (page <= 0 ? address.remove(key) : address.set(key, page * this.pageMultiplier())).toString();
  }
}

import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { LatestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';

/**
 * What stands around the cards of a list of stores: their place while they load, and words when there are none or when
 * they could not be loaded. Stores that are there already stay while others load.
 */
@Component({
  selector: 'qz-store-list',
  imports: [LoadFailureComponent],
  template: `
    @let state = load().state();
    @if (state === 'failed') {
      <qz-load-failure [reason]="load().error()" (again)="load().retry()" />
    }
    <p class="qz-note" role="status">
      @if (state === 'loading') {
        <span class="qz-visually-hidden">Loading stores</span>
      } @else if (state !== 'failed' && none()) {
        <span>{{ none() }}</span>
      }
    </p>
    @if (state === 'loading' && !load().value()) {
      <div class="qz-loading-bar"></div>
      <div class="qz-loading-bar"></div>
      <div class="qz-loading-bar"></div>
    } @else {
      <div class="qz-stores" [attr.aria-busy]="state === 'loading'"><ng-content /></div>
    }
  `,
  styles: `
    :host,
    .qz-stores {
      display: grid;
      gap: var(--qz-space-3);
      align-content: start;
    }
    .qz-note {
      margin: 0;
    }
    .qz-note:empty {
      display: none;
    }
    .qz-note span:not(.qz-visually-hidden) {
      display: block;
      padding: var(--qz-list-note-space, 0);
    }
    .qz-loading-bar {
      height: 150px;
      border-radius: var(--qz-radius-2);
    }
    .qz-stores {
      transition: opacity var(--qz-quick) 0.3s;
    }
    .qz-stores[aria-busy='true'] {
      opacity: 0.6;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreListComponent {
  readonly load = input.required<LatestLoad<unknown>>();
  /** What to say when the list came out empty. */
  readonly none = input<string>();
}

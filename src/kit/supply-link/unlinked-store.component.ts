import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { EntityMetadataService } from './entity-metadata.service';
import { unlinkedStore } from './unlinked-store';

/** Tells who buys for a store that the distributor doesn't know yet, and leads him to the check. Nobody else sees it. */
@Component({
  selector: 'qz-unlinked-store',
  template: `
    @if (link.isRefused()) {
      <p role="status">
        {{ store.text }} <a [href]="store.way.address">{{ store.way.text }}</a>
      </p>
    }
  `,
  styles: `
    p {
      margin: 0;
      padding: var(--qz-space-3) var(--qz-space-4);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
    }
    a {
      display: inline-block;
      padding-block: var(--qz-space-2);
      color: inherit;
      font-weight: var(--qz-weight-strong);
      text-decoration: underline;
    }
  `,
  // Where it says nothing, it takes no room in a grid.
  host: { '[style.display]': "link.isRefused() ? 'block' : 'none'" },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UnlinkedStoreComponent {
  protected readonly link = inject(EntityMetadataService);
  protected readonly store = unlinkedStore();
}

import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import type { ProductRecord } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ProductItemComponent } from '../../product';
import { OPEN_SCREEN } from '../../screens';
import { callRemote } from '../../shared/remote-functions';
import { restPath } from '../../shared/rest-path';

interface Container {
  readonly params: { readonly title: string };
  readonly nodes: readonly { readonly params: { readonly product?: ProductRecord } }[];
}

/** One container of a store, with the height of its content for the page around it. */
@Component({
  selector: 'qz-container-screen',
  imports: [ProductItemComponent],
  template: `
    @if (container(); as container) {
      <h2>{{ container.title }}</h2>
      <div class="cards">
        @for (product of container.products; track product.id) {
          <qz-product-item [product]="product" />
        }
      </div>
    } @else if (hasFailed()) {
      <p role="alert">This could not be loaded. <button type="button" (click)="load()">Try again</button></p>
    }
  `,
  styles: `
    .cards {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(150px, 1fr));
      grid-auto-rows: 330px;
      gap: 8px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainerScreenComponent {
  private readonly network = inject(VornNetService);
  private readonly params = inject(OPEN_SCREEN).params;

  protected readonly container = signal<{ title: string; products: readonly ProductRecord[] } | undefined>(undefined);
  protected readonly hasFailed = signal(false);

  constructor() {
    this.load();
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const observer = new ResizeObserver(() => {
      if (nativeElement.offsetHeight) void callRemote('Containers_innerHeightChanged', nativeElement.offsetHeight);
    });
    observer.observe(nativeElement);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  protected load(): void {
    const { merchant_id, container_id, query_params } = this.params as Record<string, string>;
    this.hasFailed.set(false);
    this.network
      .getJSON<Container>(restPath`merchants/${merchant_id!}/web_categories.json`, {
        with_open_category_id: true,
        container_id,
        search_params: query_params,
      })
      .subscribe({
        next: ({ params: { title }, nodes }) =>
          this.container.set({ title, products: nodes.flatMap(({ params }) => params.product ?? []) }),
        error: () => this.hasFailed.set(true),
      });
  }
}

import { CUSTOM_ELEMENTS_SCHEMA, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { ContainerRecord } from '../../core/rest/answers';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';

interface Picture {
  readonly title?: string;
  readonly image_url?: string | null;
}

/** What a store puts below a product: rows of products, pictures that lead on, and pieces of its own markup. */
@Component({
  selector: 'qz-product-container',
  imports: [SafeHtmlDirective],
  templateUrl: './product-container.component.html',
  styleUrl: './product-container.component.css',
  // Cards arrive with the first row that comes into view.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductContainerComponent {
  readonly container = input.required<ContainerRecord>();

  protected readonly actions = inject(ElementActionsService);
  protected readonly title = computed(() => {
    const { title, show_container_title: isShown } = this.container().params ?? {};
    return String(isShown).toLowerCase() === 'true' ? title : undefined;
  });
  protected readonly pictureOf = (params: object): Picture => params;
}

import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  booleanAttribute,
  computed,
  forwardRef,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { ContainerParams, ContainerRecord, ProductGroup } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { whenKnown } from '../../kit/state/when-known';
import { SliderComponent } from '../slider/slider.component';
import { answerTree } from './answer-tree';
import { ContainerHeaderComponent } from './container-header.component';
import { ContainerSkeletonComponent } from './container-skeleton.component';
import { HorizontalListComponent } from './layouts/horizontal-list.component';
import { TilesComponent } from './layouts/tiles.component';
import { VerticalListComponent } from './layouts/vertical-list.component';
import { isTreeReady, keepAtHand } from './node-types';
import { ProductNodeComponent } from './nodes/product-node.component';
import { type ReferenceElement, widthReference } from './width-reference';

/** What the server is to make a container of. Only what is named here matters until the container has come. */
export type CategoryParams = ContainerParams & { readonly link_type?: string };

/**
 * A tree of the store's content: lists, rows, tiles and sliders of pictures, products, texts, brands, events and deals.
 * What the page put inside stays until the whole tree can take its place.
 */
@Component({
  selector: 'qz-container',
  imports: [
    ContainerHeaderComponent,
    ContainerSkeletonComponent,
    // Containers and their layouts need each other.
    forwardRef(() => HorizontalListComponent),
    LoadFailureComponent,
    SliderComponent,
    forwardRef(() => TilesComponent),
    forwardRef(() => VerticalListComponent),
  ],
  templateUrl: './container.component.html',
  styleUrl: './container.css',
  host: {
    class: 'qz-content',
    '[class.qz-content-tree]': 'isOutermost',
    '[style.--qz-content-reference]': 'percent()',
  },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContainerComponent {
  static readonly needs = ['container or container-category-params'] as const;

  /** The content, or its JSON text. */
  readonly container = input<ContainerRecord | string | null>();
  /** The content is an answer of a language model: it shows products, words and pictures, and acts only when clicked. */
  readonly isAnswer = input(false, { transform: booleanAttribute });
  /** In place of content: what the server is to make it of, as a record or its JSON text. */
  readonly containerCategoryParams = input<CategoryParams | string | null>();
  /** Another element whose width counts as 100 percent, in place of this one. */
  readonly customContainerElement = input<ReferenceElement>();
  /** The group whose products these are, or its JSON text. */
  readonly productGroup = input<ProductGroup | string | null>();

  private readonly network = inject(VornNetService);
  private readonly marketplace = inject(MarketplaceService);
  private readonly turns = inject(CustomerTurns);
  protected readonly isOutermost = !inject(ContainerComponent, { optional: true, skipSelf: true });
  protected readonly percent = widthReference(this.customContainerElement);

  private readonly parsed = recordFrom(this.container);
  private readonly given = computed(() => {
    const record = this.parsed();
    return record && this.isAnswer() ? answerTree(record) : record;
  });
  protected readonly group = recordFrom(this.productGroup);
  protected readonly category = recordFrom(this.containerCategoryParams);
  protected readonly rendered = latestLoad<ContainerRecord>();

  /** Whichever came last. */
  protected readonly record = linkedSignal<readonly (ContainerRecord | undefined)[], ContainerRecord | undefined>({
    source: () => [this.given(), this.rendered.value()],
    computation: ([given, rendered], before) =>
      before?.source[1] === rendered ? (given ?? rendered) : (rendered ?? given),
  }).asReadonly();
  /** The outermost container waits for whatever its tree needs. What is shown stays while another tree is on its way. */
  protected readonly isReady = linkedSignal<boolean, boolean>({
    source: () => {
      const record = this.record();
      return record !== undefined && (!this.isOutermost || isTreeReady(record));
    },
    computation: (isComplete, before) => isComplete || Boolean(before?.value),
  });
  protected readonly header = computed((): ContainerRecord => ({ type: '', params: this.category() }));

  constructor() {
    // Nearly every tree has products, and the first of them are not to wait for a second trip.
    keepAtHand('product', ProductNodeComponent);
    const config = inject(ConfigManagerService);
    const isStoreKnown = computed(() => config.merchantId != null);
    whenKnown(
      () => {
        const categoryParams = isStoreKnown() ? this.category() : undefined;
        return categoryParams && { categoryParams, turn: this.turns.count() };
      },
      ({ categoryParams }) => void this.render(categoryParams),
    );
  }

  private render(categoryParams: CategoryParams): Promise<boolean> {
    const merchantIds = this.marketplace.marketplaceMerchantIds;
    return this.rendered.run(() => this.network.renderContainer({ categoryParams, merchantIds }));
  }
}

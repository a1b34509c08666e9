/*
 * Derives from one content node the address, size and background of its picture for the template,
 * and passes clicks and views on. A click is reported first and then hands the node's actions to
 * ElementActionsService, while a view is reported only as long as the slider shows the picture.
 * The derived values follow the node input and are undefined without a node.
 */
import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ObserveVisibilityDirective } from '../../product/index';
import { Logger } from '../../shared/logger';
import type { ContentNode } from './content-tree';
import { isPhoneWindow, pictureFor, pictureSize } from './picture-choice';

/** A picture that leads somewhere. */
@Component({
  selector: 'qz-image-node',
  imports: [ObserveVisibilityDirective],
  templateUrl: './image-node.component.html',
  styleUrl: './image-node.component.css',
  host: { '[class.whole]': 'isInsideSlider() && !isHero()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageNodeComponent {
  readonly node = input<ContentNode>();
  readonly isInsideSlider = input(false, { transform: booleanAttribute });
  /** The picture belongs to a slider that opens the page. */
  readonly isHero = input(false, { transform: booleanAttribute });
  /** The slider shows this picture now. */
  readonly isVisible = input(false, { transform: booleanAttribute });
  readonly shouldLoadImage = input(true, { transform: booleanAttribute });

  private readonly actions = inject(ElementActionsService);
  private readonly vornNet = inject(VornNetService);

  protected readonly address = computed(() => {
    const node = this.node();
    return node && this.shouldLoadImage() ? pictureFor(node.params) : undefined;
  });
  protected readonly size = computed(() => {
    const node = this.node();
    return node && pictureSize(node.params);
  });
  /** Fills what the whole picture leaves free of its slide. */
  protected readonly ground = computed(() => {
    const { image_url: narrow, desktop_image_url: wide } = this.node()?.params ?? {};
    // An address that is null, missing or empty gives way to the other one: with only image_url
    // set, a wide window gets that too.
    return (isPhoneWindow() ? narrow || wide : wide || narrow) || undefined;
  });
  /**
   * Can be written, yet falls back to false when another node comes in, so the state of the last
   * picture isn't carried over to the next.
   */
  protected readonly isLoaded = linkedSignal({ source: this.node, computation: () => false });

  protected clicked(): void {
    const { actions } = this.node()!;
    this.report('node_clicked');
    // openInSameWindow is set last in a copy, so the picture's place overrides a value that the
    // action brings, and the input stays unchanged. Other actions pass as they are, and a node
    // without actions passes undefined.
    void this.actions.performActions(
      actions?.map((action) =>
        action.type === 'openURL'
          ? { ...action, params: { ...action.params, openInSameWindow: this.isHero() } }
          : action,
      ),
    );
  }

  protected viewed(): void {
    if (this.isVisible()) this.report('node_viewed');
  }

  /** Nobody waits for the answer, and a lost report must not keep the shopper from where the picture leads. */
  private report(event: string): void {
    const { type: node_type, params: node_params } = this.node()!;
    try {
      this.vornNet.sendEventStat('ContainersWidget', event, { node_type, node_params });
    } catch (failure) {
      Logger.log('Failed tracking node click', failure);
    }
  }
}

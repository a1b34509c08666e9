import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import type { NodeRecord } from '../../../core/rest/answers';
import { ElementActionsService } from '../../../kit/actions/element-actions.service';
import { recordFrom } from '../../../kit/state/record-input';
import { ObserveVisibilityDirective } from '../../../product/index';
import { NodeReports } from '../node-reports';
import type { Styles } from '../node-style';
import { FadeInDirective } from './fade-in.directive';
import { isPhoneWindow, pictureFor, pictureSize } from './picture-choice';

/** A picture that leads somewhere. */
@Component({
  selector: 'qz-image-node',
  imports: [FadeInDirective, ObserveVisibilityDirective],
  templateUrl: './image-node.component.html',
  styleUrl: './image-node.component.css',
  host: { '[class.qz-whole]': 'isInsideSlider() && !isHero()', '[style.height.px]': 'containerHeight() || null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageNodeComponent {
  static readonly needs = ['node'] as const;

  /** The picture, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** Shadow and corners of the picture. */
  readonly nodeInnerStyle = input<Styles>();
  /** The picture is a slide. */
  readonly isInsideSlider = input(false, { transform: booleanAttribute });
  /** The picture belongs to a slider that opens the page. */
  readonly isHero = input(false, { transform: booleanAttribute });
  /** The slider shows this picture now. */
  readonly isVisible = input(false, { transform: booleanAttribute });
  /** False keeps the picture for later. */
  readonly shouldLoadImage = input(true, { transform: booleanAttribute });
  /** Height of the slider around it, in pixels. */
  readonly containerHeight = input<number | null>();

  private readonly actions = inject(ElementActionsService);
  private readonly reports = inject(NodeReports);

  protected readonly record = recordFrom(this.node);
  protected readonly address = computed(() => {
    const node = this.record();
    return node && this.shouldLoadImage() ? pictureFor(node.params) : undefined;
  });
  protected readonly size = computed(() => {
    const node = this.record();
    return node && pictureSize(node.params);
  });
  /** Fills what the whole picture leaves free of its slide. */
  protected readonly ground = computed(() => {
    const { image_url: narrow, desktop_image_url: wide } = this.record()?.params ?? {};
    return (isPhoneWindow() ? narrow || wide : wide || narrow) || undefined;
  });

  protected clicked(): void {
    const node = this.record()!;
    this.reports.clicked(node);
    void this.actions.performActions(
      node.actions?.map((action) =>
        action.type === 'openURL'
          ? { ...action, params: { ...action.params, openInSameWindow: this.isHero() } }
          : action,
      ),
    );
  }

  protected viewed(): void {
    if (this.isVisible()) this.reports.viewed(this.record()!);
  }
}

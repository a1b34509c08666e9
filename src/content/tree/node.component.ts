import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  booleanAttribute,
  computed,
  inject,
  input,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { ContainerRecord, NodeRecord } from '../../core/rest/answers';
import { windowWidth } from '../../core/utilities/window-width';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { recordFrom } from '../../kit/state/record-input';
import { type ContentTheme, NodeStyleCalculator } from './node-style';
import { nodeComponent } from './node-types';
import { ImageNodeComponent } from './nodes/image-node.component';
import { type ReferenceElement, widthReference } from './width-reference';

/** Windows up to this width get the sizes for phones. */
const PHONE_WIDTH = 480;

/** One item of a content tree: a box of the right size, with what its type asks for inside. */
@Component({
  selector: 'qz-node',
  imports: [ImageNodeComponent, LateComponentDirective],
  template: `@if (record(); as node) {
    @if (node.type === 'image') {
      <qz-image-node
        [node]="node"
        [nodeInnerStyle]="innerStyle()"
        [nodeIndex]="nodeIndex()"
        [isInsideSlider]="isInsideSlider()"
        [isHero]="isHero()"
        [isVisible]="isVisible()"
        [shouldLoadImage]="shouldLoadImage()"
        [containerHeight]="containerHeight()"
      />
    } @else if (component(); as component) {
      <ng-container [qzLateComponent]="component" [inputs]="inputs()" [listeners]="listeners()" />
    }
  }`,
  styleUrl: './node.css',
  host: { '[class]': 'classes()', '[style]': 'outerStyle()' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NodeComponent {
  static readonly needs = ['node'] as const;

  /** The item, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** The container that holds it, whose type decides how sizes are read. */
  readonly container = input<ContainerRecord | string | null>();
  /** The element whose width counts as 100 percent, where no container is around. */
  readonly containerElement = input<ReferenceElement>();
  /** The item is a slide. */
  readonly isInsideSlider = input(false, { transform: booleanAttribute });
  /** The slide is the one that can be seen. */
  readonly isVisible = input(false, { transform: booleanAttribute });
  /** False keeps the picture for later. */
  readonly shouldLoadImage = input(true, { transform: booleanAttribute });
  /** The slider opens the page. */
  readonly isHero = input(false, { transform: booleanAttribute });
  /** Height of the slider around it, in pixels. */
  readonly containerHeight = input<number | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly actions = inject(ElementActionsService);
  private readonly percent = widthReference(this.containerElement);

  private readonly given = recordFrom(this.node);
  /** Some servers leave out what says nothing. */
  protected readonly record = computed(() => {
    const node = this.given();
    return node && !node.params ? { ...node, params: {} } : node;
  });
  private readonly holder = recordFrom(this.container);

  private readonly calculator = computed(() => {
    const node = this.record();
    const themeConfig = this.config.themeConfig as ContentTheme | undefined;
    const container = this.holder() ?? { type: '' };
    return node && new NodeStyleCalculator({ node, container, themeConfig, containerHeight: this.containerHeight() });
  });
  protected readonly outerStyle = computed(() => {
    const styles = this.calculator()?.calculateNodeStyle();
    const percent = this.percent();
    return percent ? { ...styles, '--qz-content-percent': percent } : styles;
  });
  protected readonly innerStyle = computed(() => this.calculator()?.calculateNodeInnerStyle());
  protected readonly classes = computed(() => {
    const type = this.record()?.type;
    return type ? `qz-node node-content-wrapper ${type}${this.isInsideSlider() ? ' is-inside-slider' : ''}` : '';
  });

  protected readonly component = computed(() => nodeComponent(this.record()!.type));
  protected readonly inputs = computed(() => {
    const node = this.record()!;
    const inputs = { node, nodeIndex: this.nodeIndex(), nodeInnerStyle: this.innerStyle() };
    return node.type === 'event' ? { ...inputs, isDesktop: windowWidth() > PHONE_WIDTH } : inputs;
  });
  /** Texts and events leave it to their node to act. */
  protected readonly listeners = computed((): Readonly<Record<string, () => void>> =>
    ['text', 'event'].includes(this.record()!.type) ? { nodeClicked: () => this.nodeClicked(this.record()!) } : {},
  );

  private nodeClicked(node: NodeRecord): void {
    void this.actions.performActions(node.actions);
  }
}

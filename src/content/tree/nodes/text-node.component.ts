import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import type { NodeRecord } from '../../../core/rest/answers';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { ownName } from '../../../kit/html/own-names';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import { recordFrom } from '../../../kit/state/record-input';
import { ElementRendererService } from '../element-renderer.service';
import type { Styles } from '../node-style';

/** What in the markup names actions and values stands in an element with this id. */
const LIVE_PART = ownName('ostrel-unbound-container');
const CONTROLS = 'a[href], button, input, select, textarea, [tabindex]';

/** A piece of markup that the store wrote, with its pictures, links and buttons. */
@Component({
  selector: 'qz-text-node',
  imports: [NamedByDirective, SafeHtmlDirective],
  template: `@if (record(); as node) {
    <div
      #box
      class="qz-box"
      [class.actionable]="hasActions()"
      [attr.role]="role()"
      [attr.tabindex]="hasActions() ? 0 : null"
      [attr.aria-label]="label() || null"
      [qzNamedBy]="role() === 'button' && label() ? [words, box] : []"
      (click)="clicked($event, node)"
      (keydown.enter)="entered($event, node)"
    >
      <span
        #words
        class="qz-text-node-text"
        [htmlStrength]="node.params.is_answer ? 'answer' : 'content'"
        [safeHtml]="node.params.text"
        (drawn)="bringToLife(box)"
      ></span>
    </div>
  }`,
  styles: `
    :host {
      display: block;
    }
    .qz-box {
      padding-left: 10px;
    }
    .actionable {
      cursor: pointer;
    }
    .qz-text-node-text {
      display: block;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TextNodeComponent {
  static readonly needs = ['node'] as const;

  /** The text, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** Has no effect: the markup has a look of its own. */
  readonly nodeInnerStyle = input<Styles>();
  /** Somebody clicked the text, and nothing inside that leads somewhere by itself. */
  readonly nodeClicked = output<NodeRecord>();

  private readonly renderer = inject(ElementRendererService);
  private readonly hasControls = signal(false);

  protected readonly record = recordFrom(this.node);
  protected readonly hasActions = computed(() => Boolean(this.record()?.actions?.length));
  /** A button can't hold others, so a text with links is a group that one can enter. */
  protected readonly role = computed(() =>
    this.hasActions() ? (this.hasControls() ? 'group' : 'button') : 'presentation',
  );
  protected readonly label = computed(() => {
    const { params, actions } = this.record()!;
    const isClickable = actions?.length && actions[0]!.type !== 'noAction';
    return [params.title?.split(' - ')[0], isClickable && 'Click for more products'].filter(Boolean).join('. ');
  });

  protected bringToLife(box: HTMLElement): void {
    this.hasControls.set(box.querySelector(CONTROLS) !== null);
    const part = box.querySelector(`#${LIVE_PART}`);
    if (!part) return;
    this.renderer.listen(part);
    this.renderer.setProperties(part);
  }

  protected clicked(event: Event, node: NodeRecord): void {
    const isAnswered = event.defaultPrevented || (event.target as Element).closest('a[href]');
    if (!isAnswered) this.nodeClicked.emit(node);
  }

  /** Enter on a control inside belongs to that control. */
  protected entered(event: Event, node: NodeRecord): void {
    if (event.target === event.currentTarget) this.nodeClicked.emit(node);
  }
}

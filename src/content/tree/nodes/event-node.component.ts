import { ChangeDetectionStrategy, Component, booleanAttribute, input, linkedSignal, output } from '@angular/core';
import { configReader } from '../../../core/configuration/config-reader';
import type { NodeParams, NodeRecord } from '../../../core/rest/answers';
import { BeautifyKeyPipe } from '../../../kit/display/beautify-key.pipe';
import { recordFrom } from '../../../kit/state/record-input';
import type { Styles } from '../node-style';
import { eventDay, eventHours } from './event-times';
import { FadeInDirective } from './fade-in.directive';

/** An event of the store, with its day over its picture. */
@Component({
  selector: 'qz-event-node',
  imports: [BeautifyKeyPipe, FadeInDirective],
  templateUrl: './event-node.component.html',
  styleUrl: './event-node.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventNodeComponent {
  static readonly needs = ['node'] as const;

  /** The event, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** Shadow and corners of the picture. */
  readonly nodeInnerStyle = input<Styles>();
  /** There is room to say from when until when it lasts. */
  readonly isDesktop = input(false, { transform: booleanAttribute });
  /** Somebody wants to see the event. */
  readonly nodeClicked = output<NodeRecord>();

  protected readonly record = recordFrom(this.node);
  /** Until it turns out to be lost. */
  protected readonly picture = linkedSignal(() => {
    const { current_image_url, image_url } = this.record()?.params ?? {};
    return current_image_url || image_url;
  });
  protected readonly day = (event: NodeParams) => eventDay(event, configReader.merchantTimezone);
  protected readonly hours = (event: NodeParams) => eventHours(event, configReader.merchantTimezone);
}

import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { afterDrawing } from '../../kit/state/after-drawing';
import { isFocusFree } from '../../shared/focus-place';
import { CHECKING, OrderPlacing } from '../framework/order-placing';
import { SentOrder } from '../framework/sent-order';

/** Says what is known of an order without an answer, whom to ask about it, and how to go on. */
@Component({
  selector: 'qz-order-in-doubt',
  template: `
    @if (placing.state() === 'checking') {
      <p role="status">{{ checking }}</p>
    } @else if (placing.isInDoubt()) {
      <p #words role="alert" tabindex="-1">
        @if (canLook()) {
          We can’t tell yet whether your order has reached the store. Please look again, or ask the store.
        } @else {
          We can’t see whether your order has reached the store. Please ask there before you order again.
        }
      </p>
      @if (seller().phone; as phone) {
        <a [href]="'tel:' + phone">{{ seller().name }}, {{ phone }}</a>
      }
      @if (canLook() && hasButton()) {
        <button type="button" class="qz-button-outline" (click)="again.emit()">Look again</button>
      }
      <button type="button" class="qz-link-button" (click)="placing.giveUp()">It did not arrive: order anew</button>
    }
  `,
  styleUrl: '../../kit/forms/link-button.css',
  styles: `
    :host {
      display: grid;
      gap: var(--qz-space-2);
      justify-items: center;
      text-align: center;
    }
    :host:empty {
      display: none;
    }
    p {
      max-width: 44ch;
      margin: 0;
    }
    a {
      padding: var(--qz-space-2);
      color: inherit;
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderInDoubtComponent {
  /** Where no other button looks again. */
  readonly hasButton = input(false, { transform: booleanAttribute });
  readonly again = output<void>();

  protected readonly checking = CHECKING;
  protected readonly placing = inject(OrderPlacing);
  private readonly sentOrder = inject(SentOrder);

  protected readonly canLook = computed(() => this.placing.state() === 'unknown');
  protected readonly seller = computed(() => (this.placing.isInDoubt() ? this.sentOrder.seller : {}));
  private readonly words = viewChild<ElementRef<HTMLElement>>('words');

  constructor() {
    afterDrawing(this.words, (words) => {
      // With its cart an order may take the steps away, and the button that had the focus: the page is short then, and
      // these words lie above what one sees.
      if (isFocusFree()) words?.nativeElement.focus();
    });
  }
}

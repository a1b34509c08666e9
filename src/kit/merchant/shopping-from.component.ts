/*
 * Names the current store with its full address and offers a button to change it. It holds no
 * state and switches nothing itself: a click only emits, and the parent has to choose the store
 * and pass it back in.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/**
 * Asks for just the two fields shown, so that objects of different classes fit; a missing address
 * leaves the small line empty.
 */
interface ShownStore {
  readonly name?: string;
  readonly address?: { readonly full_address?: string | null } | null;
}

/** The store that the customer buys from, and the way to another one. */
@Component({
  selector: 'qz-shopping-from',
  template: `
    @let store = currentMerchant();
    <p>
      Shopping From <b>{{ store.name }}</b>
      <small>{{ store.address?.full_address }}</small>
    </p>
    <button type="button" class="qz-link-button" (click)="onChange.emit()">Change</button>
  `,
  styleUrl: '../forms/link-button.css',
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--qz-space-3);
      padding: var(--qz-space-2) var(--qz-space-3);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
    }
    p {
      margin: 0;
      overflow-wrap: anywhere;
    }
    b,
    small {
      display: block;
    }
    small {
      color: var(--qz-ink-soft);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShoppingFromComponent {
  readonly currentMerchant = input.required<ShownStore>();
  readonly onChange = output();
}

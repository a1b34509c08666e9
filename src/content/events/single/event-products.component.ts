import { CUSTOM_ELEMENTS_SCHEMA, ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { EventService } from '../services/event.service';

/** What is poured or sold at an event. Few have products, hence the tag, whose code comes when it is met. */
@Component({
  selector: 'qz-event-products',
  template: `
    @if (service.hasProducts()) {
      <section class="qz-card">
        <h2 class="qz-primary-alt-color">Products</h2>
        @if (service.event()?.products_container; as products) {
          <qz-elements.container [container]="products" />
        }
      </section>
    }
  `,
  styleUrl: './event-cards.css',
  styles: `
    h2 {
      margin: 0;
      font-size: var(--qz-text-3);
    }
    :host:not(:has(section)) {
      display: none;
    }
  `,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventProductsComponent {
  protected readonly service = inject(EventService);
}

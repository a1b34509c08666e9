/*
 * Shows the shipping options handed in as a list of buttons, in the order given, and closes with
 * the one tapped. Rows are tracked by the option's code, so the codes should differ from one
 * another.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ShippingOption } from '../../../core/rest/answers';
import { ModalPageComponent } from '../../../kit/dialogs/modal-page.component';
import { ShippingOptionsFilterPipe } from '../order-texts';

/** The ways in which a parcel can go. It closes with the chosen one. */
@Component({
  selector: 'qz-shipping-page',
  imports: [ModalPageComponent, ShippingOptionsFilterPipe],
  template: `<qz-modal-page heading="Shipping Method">
    <section>
      @for (option of options; track option.code) {
        <button type="button" class="qz-row" (click)="dialog.close(option)">
          {{ option | shippingOptionsFilter }}
        </button>
      }
    </section>
  </qz-modal-page>`,
  styleUrl: './pages.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShippingPageComponent {
  protected readonly options = inject<readonly ShippingOption[]>(DIALOG_DATA);
  /**
   * The result is the option object itself, not its code or its text, so the opener has its amount
   * at hand too.
   */
  protected readonly dialog = inject<DialogRef<ShippingOption>>(DialogRef);
}

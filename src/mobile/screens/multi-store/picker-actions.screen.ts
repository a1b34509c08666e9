/*
 * Offers the two ways into the picker and a Close button for those who may leave it. Nothing is
 * chosen or stored here: both buttons only move to another screen, and whether Close appears is
 * decided by the state shared among the picker's screens. The buttons and the section carry fixed
 * labels in `aria-label`, while `qzNamedBy` points to the words that are visible.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { faStore } from '@fortawesome/free-solid-svg-icons/faStore';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../../core/display/icon.component';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { States } from '../../../screens';
import { AppConfigService } from '../../shell/app-config.service';
import { MultiStorePickerMain } from './multi-store-picker-main';

/** Where the picker begins: with a product, or with a store. */
@Component({
  selector: 'qz-picker-actions',
  imports: [IconComponent, NamedByDirective],
  template: `
    @if (main.shouldShowClose()) {
      <button type="button" class="qz-close" aria-label="Close" (click)="main.close()">
        <qz-icon [icon]="cross" />
      </button>
    }
    <section aria-label="multi-store-select" [qzNamedBy]="title">
      <h1 #title>
        <small>Welcome To</small>
        {{ merchantName() }}
      </h1>
      <button
        type="button"
        class="qz-choice"
        aria-label="product-search"
        [qzNamedBy]="search"
        (click)="showProductSearch()"
      >
        <qz-icon [icon]="magnifier" />
        <span #search>Search for a product</span>
      </button>
      <button
        type="button"
        class="qz-choice"
        aria-label="choose-a-store"
        [qzNamedBy]="choose"
        (click)="showMerchantList()"
      >
        <qz-icon [icon]="store" />
        <span #choose>Choose my store</span>
      </button>
    </section>
  `,
  styleUrl: './picker.css',
  styles: `
    .qz-close {
      position: absolute;
      top: 4px;
      right: 4px;
      width: 44px;
      height: 44px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }
    section {
      justify-content: center;
      min-height: 100%;
    }
    h1 {
      margin-bottom: var(--qz-space-6);
    }
    small {
      display: block;
      font-size: var(--qz-text-2);
      font-weight: var(--qz-weight);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerActionsScreenComponent {
  private readonly config = inject(AppConfigService);
  private readonly states = inject(States);
  /**
   * Provided by the picker's frame and not by the root injector, so this screen can be built only
   * below that frame. That is also how it shares one instance with the other steps.
   */
  protected readonly main = inject(MultiStorePickerMain);

  /**
   * Kept as fields because a template can reach only members of its class, not the imports of the
   * module.
   */
  protected readonly cross = faXmark;
  protected readonly magnifier = faMagnifyingGlass;
  protected readonly store = faStore;

  /**
   * A method and not a field, so the name is read anew whenever the template is checked, instead
   * of being fixed when the screen is built.
   */
  protected merchantName(): string {
    return this.config.getParam('merchantName');
  }

  /**
   * The random number makes the parameters of two openings differ, say 0.41 and then 0.87, though
   * nothing else in them does. The search screen itself doesn't read it.
   */
  protected showProductSearch(): void {
    this.states.go('multistore.productSearch', { __refresher: Math.random() });
  }

  /**
   * Goes to the question of where the shopper is, not straight to the stores: the list comes after
   * the offer type, or at once if he skips the address.
   */
  protected showMerchantList(): void {
    this.states.go('multistore.location');
  }
}

import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faBookmark } from '@fortawesome/free-solid-svg-icons/faBookmark';
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart';
import { faListUl } from '@fortawesome/free-solid-svg-icons/faListUl';
import { faThumbtack } from '@fortawesome/free-solid-svg-icons/faThumbtack';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import type { ProductListStatus } from '../../core/rest/answers';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { ClickOutsideDirective } from '../../kit/display/click-outside.directive';
import { OwnMarks } from '../../kit/lists/own-marks';
import { ProductListsService } from '../../kit/lists/product-lists.service';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { type ProductInput, productModel } from '../../product';
import { isFocusFree } from '../../shared/focus-place';
import { Logger } from '../../shared/logger';

const FAVORITES = 'favorites';
const ICONS = new Map([
  [FAVORITES, faHeart],
  ['saved_for_later', faBookmark],
]);

/** Pins a product to the customer's lists, or takes it off. */
@Component({
  selector: 'qz-product-item-lists',
  imports: [BeautifyKeyPipe, ClickOutsideDirective, IconComponent, LoadFailureComponent],
  templateUrl: './product-item-lists.component.html',
  styleUrl: './product-item-lists.component.css',
  host: { '(keydown.escape)': 'close()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemListsComponent {
  static readonly needs = ['product'] as const;

  /** The product to keep on a list. */
  readonly product = input<ProductInput>();
  /** In the phone app: the product is about to join or to leave the favorites. */
  readonly productStatusChangedCallback = output<void>();

  private readonly customers = inject(CustomerManager);
  private readonly marks = inject(OwnMarks);
  private readonly turns = inject(CustomerTurns);
  private readonly config = inject(ConfigManagerService);
  private readonly actions = inject(ElementActionsService);
  private readonly dialogs = inject(DialogOpener);
  private readonly injector = inject(Injector);
  private readonly pin = viewChild.required<ElementRef<HTMLElement>>('pin');

  protected readonly pinIcon = faThumbtack;
  private readonly model = productModel(this.product);
  private readonly productId = computed(() => this.model()?.id);
  private readonly customerId = computed(() => {
    const customer = this.customers.getCustomer();
    return customer.isLoggedIn ? customer.id : undefined;
  });

  protected readonly load = latestLoad<ProductListStatus[] | undefined>();
  /** The service changes these records when the customer puts the product on a list, here or elsewhere. */
  private readonly productLists = computed(() => this.load.value() ?? []);
  protected readonly relevantLists = computed(() =>
    this.productLists().filter(({ read_only, in_list }) => !read_only || in_list),
  );
  protected readonly inLists = computed(
    () => this.productLists().length > 0 && this.lists.isProductInLists(this.productLists()),
  );
  protected readonly showProductLists = signal(false);
  /** The list that the server is changing. */
  protected readonly changing = signal<string | undefined>(undefined);

  constructor() {
    effect(() => {
      const [productId, customerId] = [this.productId(), this.customerId()];
      // His next business has lists of its own.
      this.turns.count();
      untracked(() => {
        this.load.clear();
        if (customerId === undefined) this.showProductLists.set(false);
        else if (productId != null) void this.load.run(async () => this.lists.productListsStatus(productId));
      });
    });
    this.followHeart();
  }

  /** Visitors who are not signed in have no lists, so their code is not loaded for them. */
  private get lists(): ProductListsService {
    return this.injector.get(ProductListsService);
  }

  protected iconOf({ list_name }: ProductListStatus) {
    return ICONS.get(list_name) ?? faListUl;
  }

  /** It opens at once, also when nobody knows yet whether he has lists. */
  protected async toggleProductListsDialog(): Promise<void> {
    this.showProductLists.update((isOpen) => !isOpen);
    const { isLoggedIn } = await this.customers.whenKnown();
    if (isLoggedIn || !this.showProductLists()) return;
    this.showProductLists.set(false);
    this.actions.showMessage('Error', 'You must be logged in to perform this action.');
  }

  protected close(): void {
    if (!this.showProductLists()) return;
    this.showProductLists.set(false);
    this.pin().nativeElement.focus();
  }

  protected async toggleProductList({ list_name, in_list }: ProductListStatus): Promise<void> {
    const product = this.model();
    if (!product || this.changing() !== undefined) return;
    if (this.config.isMobileApp && list_name === FAVORITES) this.productStatusChangedCallback.emit();
    this.changing.set(list_name);
    try {
      await this.lists.updateProductListItem(product, !in_list, list_name);
    } catch (failure) {
      Logger.error('The list could not be changed', failure);
    } finally {
      this.changing.set(undefined);
    }
  }

  /** A click in the dialog closes the panel. It opens again to show the new list. */
  protected async addProductToNewList(): Promise<void> {
    const load = () => import('./new-product-list-pop-up.component').then((m) => m.NewProductListPopUpComponent);
    const isCreated = await this.dialogs.open<boolean>(load, {
      data: { product: this.model() },
      width: '350px',
      height: '200px',
      panelClass: 'list-name-dialog-container',
      isPageFree: true,
    });
    if (isCreated) this.showProductLists.set(true);
    if (isFocusFree()) this.pin().nativeElement.focus();
  }

  /** A page may hand over the product anew, with the heart that it has by now. */
  private followHeart(): void {
    let before: boolean | undefined;
    effect(() => {
      const product = this.model();
      const isFavorite = product && this.marks.isFavorite(product);
      const favorites = untracked(this.productLists).find(({ list_name }) => list_name === FAVORITES);
      if (favorites && before !== undefined && isFavorite !== undefined && isFavorite !== before) {
        favorites.in_list = isFavorite;
      }
      before = isFavorite;
    });
  }
}

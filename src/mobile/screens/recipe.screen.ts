/*
 * Shows one recipe from the open screen's params, with its ingredients matched to the current
 * store. Each ingredient's product is first narrowed to that store's offers, then its name is cut
 * into link and surrounding text, and the cart state is added in a computed. Votes go to the
 * server, whose answer replaces the shown rating. A missing recipe leaves the facts and
 * ingredients empty.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { faCartPlus } from '@fortawesome/free-solid-svg-icons/faCartPlus';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { type Identifier, Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { Ingredient, RecipeRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { OnePress } from '../../kit/state/one-press';
import { ReviewStarsComponent } from '../../product';
import { OPEN_SCREEN } from '../../screens';
import { errorText } from '../../shared/error-text';
import { restPath } from '../../shared/rest-path';
import { ProductsNavigationService } from '../navigation/products-navigation.service';

/** A product as one store sells it. The record may have others, too, and begin with them. */
function soldAt(storeId: Identifier | undefined, product: Ingredient['product']): Ingredient['product'] {
  // With merchants 7 and 12 and store 12, only the entry of 12 is left. No product, no merchants
  // or none of this store all end in null, which the callers take as not sold here. The result is
  // a copy, so the recipe's own record keeps its full list.
  const merchants = product?.merchants?.filter(({ merchant_id }) => sameId(merchant_id, storeId));
  return merchants?.length ? { ...product, merchants } : null;
}

/** An ingredient's text around the name of its product; the whole text is the link where that name is not in it. */
function linkIn({ name, product }: Ingredient): { before: string; link: string; after: string } {
  // The search is case-sensitive. For '2 oz Dark Rum, chilled' and the product 'Dark Rum', place
  // is 5 and end is 13, which gives '2 oz ', 'Dark Rum' and ', chilled'. With 'dark rum' in the
  // text, place is -1 and the whole text becomes the link.
  const place = product?.name ? name.indexOf(product.name) : -1;
  if (place < 0) return { before: '', link: name, after: '' };
  // The assertions hold because place is -1 whenever the product or its name is missing, and that
  // case has returned above.
  const end = place + product!.name!.length;
  return { before: name.slice(0, place), link: name.slice(place, end), after: name.slice(end) };
}

/** One drink: what goes into it, which of that the store sells, and how it is made. */
@Component({
  selector: 'qz-recipe-screen',
  imports: [IconComponent, ReviewStarsComponent, SafeHtmlDirective],
  templateUrl: './recipe.screen.html',
  styleUrl: './recipe.screen.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecipeScreenComponent {
  private readonly carts = inject(CartManager);
  private readonly storeId = inject(ConfigManagerService).merchantId;
  private readonly network = inject(VornNetService);
  private readonly toasts = inject(ToastService);
  protected readonly navigation = inject(ProductsNavigationService);
  protected readonly recipe = inject(OPEN_SCREEN).params['recipe'] as RecipeRecord | null;

  /**
   * Pairs of label and value; those with a falsy value are dropped, so an unknown glass or 0
   * servings leaves no empty row.
   */
  protected readonly facts = [
    ['Time', this.recipe?.time],
    ['Servings', this.recipe?.servings],
    ['Glass', this.recipe?.glass_type],
    ['Level', this.recipe?.difficulty],
    ['Flavor', this.recipe?.flavor],
  ].filter(([, value]) => value);
  /**
   * Built once, so each Product instance stays the same for the life of the screen. linkIn gets
   * the narrowed product: an ingredient that this store doesn't sell has no name to look for, and
   * its whole text becomes the link.
   */
  private readonly contents = (this.recipe?.ingredients ?? []).map(({ name, product: offered }) => {
    const product = soldAt(this.storeId, offered);
    return { ...linkIn({ name, product }), product: product && new Product(product) };
  });
  /**
   * Only the cart flag is worked out anew here. Ingredients without a product are never in the
   * cart.
   */
  protected readonly ingredients = computed(() =>
    this.contents.map((one) => ({ ...one, isInCart: Boolean(one.product && this.carts.isInCart(one.product)) })),
  );

  protected readonly rating = signal(this.recipe?.recipe_rating);
  /** Everybody has one vote. */
  protected readonly hasRated = signal(false);
  protected readonly press = new OnePress();
  protected readonly cartIcon = faCartPlus;

  protected async rate(stars: number): Promise<void> {
    if (this.hasRated()) return;
    // Set before the request, so a second tap during the wait is turned away by the check above.
    this.hasRated.set(true);
    try {
      const path = restPath`products/recipes/${this.recipe!.id}/rating.json`;
      const answer = await this.network.postJSON<Pick<RecipeRecord, 'recipe_rating'>>(path, { rating: stars });
      // What shows is the rating the server returns, not the stars just given.
      this.rating.set(answer.recipe_rating);
    } catch (failure) {
      // A vote that failed doesn't count: the shopper may try again, and the shown rating has not
      // changed.
      this.hasRated.set(false);
      this.toasts.error(errorText(failure));
    }
  }

  protected toggleCartItem(product: Product): void {
    // Works as a switch on the current cart state: addOrRemoveProduct is reached only for a
    // product that is not in the cart yet.
    if (this.carts.isInCart(product)) this.carts.decreaseQuantity(product);
    else this.carts.addOrRemoveProduct(product);
  }
}

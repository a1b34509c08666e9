/*
 * Loads the current store's recipes once, on construction, and lists them as buttons that open a
 * single recipe with its whole record as parameter. The template follows the state of the load: a
 * failure comes first and offers a retry, then a finished but empty answer, then the list. The
 * spinner sits in the list's empty branch, which therefore stands for a load still under way,
 * since an empty answer has been dealt with before it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { faNewspaper } from '@fortawesome/free-solid-svg-icons/faNewspaper';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { RecipeRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { PlaceholderPageComponent } from '../../kit/display/placeholder-page.component';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { States } from '../../screens';

/** The store's recipes, in two columns. */
@Component({
  selector: 'qz-recipes-screen',
  imports: [LoadFailureComponent, PlaceholderPageComponent, SpinnerComponent],
  template: `
    @if (recipes.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="recipes.retry()" />
    } @else if (recipes.state() === 'empty') {
      <qz-placeholder-page title="No Recipes Yet" subTitle="Please check back later." [icon]="newspaper" />
    } @else {
      @for (recipe of recipes.value(); track recipe.id) {
        <button type="button" (click)="states.go('singleRecipe', { recipe })">
          <img alt="" loading="lazy" [src]="recipe.image" />
          <span>{{ recipe.name }}</span>
        </button>
      } @empty {
        <qz-spinner role="status" aria-label="Loading" />
      }
    }
  `,
  styleUrl: './recipes.screen.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecipesScreenComponent {
  protected readonly states = inject(States);
  /**
   * Holds value, error and state of the load together; the template reads all three and calls its
   * retry.
   */
  protected readonly recipes = latestLoad<readonly RecipeRecord[]>();
  protected readonly newspaper = faNewspaper;

  constructor() {
    // Both services are taken here and not inside the loader below, because inject() works only in
    // an injection context such as a constructor, while a loader may be called later.
    const network = inject(VornNetService);
    const { merchantId } = inject(ConfigManagerService);
    // Fixed at construction: the merchant id is read once and the loader keeps using this query.
    const query = { merchant_id: merchantId, new_style: true };
    // Nothing awaits the run; its outcome reaches the screen through the recipes object.
    void this.recipes.run(() => network.getJSON<readonly RecipeRecord[]>('products/recipes', query));
  }
}

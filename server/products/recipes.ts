/*
 * Holds the recipes as fixed data, with pictures and ingredients tied to products of the shelf.
 * Both are looked up once, when this module loads, so the shelf has to be ready by then.
 */
import type * as Answers from '../../src/core/rest/answers';
import { findProduct } from './shelf';

/**
 * A product that is missing or has no large picture gives undefined, and the recipe then has no
 * image.
 */
const pictureOf = (productId: string) => findProduct(productId)?.images?.primary?.large;
/**
 * Null marks an ingredient that names no product, such as the soda or the lemon peel.
 */
const ingredient = (name: string, productId?: string): Answers.Ingredient => ({
  name,
  product: productId === undefined ? null : findProduct(productId),
});

interface Recipe extends Answers.RecipeRecord {
  readonly recipe_rating: number;
  /**
   * How many ratings the average in recipe_rating stands for.
   */
  readonly ratings: number;
}

/** Drinks that use what the store sells. */
export const RECIPES: readonly Recipe[] = [
  {
    id: '301',
    name: 'Harbor Spritz',
    image: pictureOf('6132'),
    time: '3 minutes',
    servings: '1',
    glass_type: 'Wine glass',
    difficulty: 'Easy',
    flavor: 'Bitter and bright',
    ingredients: [
      ingredient('3 parts Casa Velluro Prosecco', '6132'),
      ingredient('2 parts Bitter Quay', '6252'),
      ingredient('1 part soda'),
    ],
    instructions: '<p>Build over ice in a wine glass and <b>stir once</b>.</p>',
    recipe_rating: 4.6,
    ratings: 31,
  },
  {
    id: '302',
    name: 'Low Tide Gin & Tonic',
    image: pictureOf('6211'),
    servings: '1',
    ingredients: [
      ingredient('2 oz Thimblerigg Coastal Gin', '6211'),
      ingredient('1 bottle Marsh & Maple Tonic Water', '6421'),
      ingredient('A strip of lemon peel'),
    ],
    instructions:
      '<p>Pour the gin over plenty of ice, add the tonic down the side, and twist the peel over the top.</p>',
    recipe_rating: 4.8,
    ratings: 52,
  },
];

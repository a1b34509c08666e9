/** Drinks that use what the store sells. */
export const RECIPES = [
  {
    id: '301',
    name: 'Harbor Spritz',
    ingredients: ['3 parts Casa Velluro Prosecco', '2 parts Bitter Quay', '1 part soda'],
    instructions: 'Build over ice in a wine glass and stir once.',
    product_ids: ['6132', '6252'],
    recipe_rating: 4.6,
    ratings: 31,
  },
  {
    id: '302',
    name: 'Low Tide Gin & Tonic',
    ingredients: ['2 oz Thimblerigg Coastal Gin', '1 bottle Marsh & Maple Tonic Water', 'A strip of lemon peel'],
    instructions: 'Pour the gin over plenty of ice, add the tonic down the side, and twist the peel over the top.',
    product_ids: ['6211', '6421'],
    recipe_rating: 4.8,
    ratings: 52,
  },
];

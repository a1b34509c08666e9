/** Questions to begin with. */
export const ZembyBotSamplePrompts: readonly string[] = [
  ...['a red wine for steak', 'a white wine for oysters', 'a dry riesling', 'a rosé for the garden'],
  ...['a light pinot noir', 'an old vine zinfandel', 'a mineral chablis', 'a sparkling wine for brunch'],
  ...[
    'champagne for a wedding',
    'prosecco under twenty dollars',
    'a port for the cheese board',
    'a sweet dessert wine',
  ],
  ...['an orange wine to try', 'a wine for roast chicken', 'a wine for spicy noodles', 'a wine for grilled salmon'],
  ...['a wine for mushroom risotto', 'a wine for pizza night', 'wine for a first date', 'a wine to keep for years'],
  ...['a magnum for a big table', 'half bottles for two', 'a bold cabernet sauvignon', 'a smooth merlot'],
  ...['a peppery syrah', 'a crisp sauvignon blanc', 'a buttery chardonnay', 'a wine from the loire'],
  ...['a wine from new york', 'a red from tuscany', 'a white from burgundy', 'something from spain'],
  ...['bourbon for an old fashioned', 'rye for a manhattan', 'a smoky scotch', 'a gentle single malt'],
  ...['an irish whiskey for coffee', 'a japanese whisky', 'whiskey for a beginner', 'a bourbon to give away'],
  ...['gin for a martini', 'gin and tonic on the porch', 'a coastal gin', 'vodka for a bloody mary'],
  ...['tequila for margaritas', 'a tequila to sip slowly', 'a mezcal with little smoke', 'rum for a daiquiri'],
  ...['a dark rum for winter', 'spiced rum for punch', 'cognac after dinner', 'an aperitif before dinner'],
  ...['vermouth for a negroni', 'a bitter liqueur', 'a coffee liqueur', 'a hoppy pale ale'],
  ...['a stout for a cold night', 'a light lager', 'a sour beer', 'beer for a barbecue'],
  ...['a dry cider', 'cider for thanksgiving', 'beer for the big game', 'a drink without alcohol'],
  ...['mixers for a home bar', 'a gift for my boss', 'a gift for a wine lover', 'a birthday gift for dad'],
  ...['a housewarming gift', 'a bottle for mother’s day', 'something for graduation', 'drinks for a baby shower'],
  ...['a picnic by the lake', 'a day at the beach', 'a summer garden party', 'a cozy evening by the fire'],
  ...['game night with friends', 'a holiday dinner', 'a toast at midnight', 'cocktails for a crowd'],
  ...[
    'an easy cocktail for two',
    'a bottle under fifteen dollars',
    'something i never tried',
    'a bottle from a small maker',
  ],
  ...['organic wine for every day', 'a staff favorite', 'the best bottle you have', 'a bottle for movie night'],
  'a case for the cellar',
];

/** So many of them, each once, in the order in which they were drawn. */
export function drawPrompts(count: number): readonly string[] {
  // A set leaves out a prompt that is drawn twice and remembers the order of insertion, which
  // gives both promises of this function at once.
  const drawn = new Set<string>();
  // Counts the different prompts, not the draws, so a repeated one just costs another round.
  // `count` must not exceed the number of different prompts, or the loop would never end; the
  // assistant asks for 4. With 0 the loop is skipped and the result is empty.
  while (drawn.size < count) {
    // `Math.random()` stays below 1, so the index stays within the list and the `!` holds. With 89
    // prompts, 0.5 gives 44.5, rounded down to 44, which is "tequila for margaritas"; 0.999 gives
    // 88, the last one.
    drawn.add(ZembyBotSamplePrompts[Math.floor(Math.random() * ZembyBotSamplePrompts.length)]!);
  }
  // A new array at each call, so callers don't share one. The assistant draws once when it is
  // created, and its suggestions stay the same while it is on the page.
  return [...drawn];
}

/** An action that content of the server, push messages and elements ask for by name. */
export interface ElementAction {
  /**
   * The one name that stands for the action, whichever alias was asked for: `product_page` and
   * `open_product` both lead to `openProduct`.
   */
  readonly name: string;
  /**
   * A caption for people, not a key: several actions share `View Products`, and that of `noAction`
   * is empty.
   */
  readonly title: string;
  /**
   * Other spellings that find the same action. They are compared exactly, capitals included. One
   * that is already taken further up the list would never reach its own entry.
   */
  readonly aliases: readonly string[];
}

/** In the order of the search: the first match is performed. */
export const ELEMENT_ACTIONS: readonly ElementAction[] = [
  { name: 'performNestedActions', title: 'Open', aliases: ['perform_nested_actions'] },
  { name: 'openProduct', title: 'Open Product', aliases: ['open_product', 'product_page'] },
  { name: 'openProductSearch', title: 'View Products', aliases: ['open_product_search', 'product_search'] },
  { name: 'openURL', title: 'Open URL', aliases: ['url', 'openInSameWindow'] },
  { name: 'useCoupon', title: 'Use Coupon', aliases: ['use_coupon', 'coupon'] },
  { name: 'openBasicCategory', title: 'View Products', aliases: ['open_basic_category', 'basic_category_page'] },
  { name: 'openProductsQuery', title: 'View Products', aliases: ['open_products_query'] },
  { name: 'goToState', title: 'Open Page', aliases: ['go_to_state', 'go_to_page'] },
  { name: 'openCategory', title: 'Open Page', aliases: ['open_category'] },
  { name: 'openProducts', title: 'View Products', aliases: ['query_products'] },
  { name: 'openEvent', title: 'Open Event', aliases: ['open_event', 'event_page'] },
  { name: 'openConsumerPage', title: 'Open Page', aliases: ['open_consumer_page'] },
  { name: 'openBlogPost', title: 'Open Blog Post', aliases: ['open_blog_post'] },
  { name: 'openProductGroupPage', title: 'Open Product Group Page', aliases: ['open_product_group_page'] },
  { name: 'changeMerchant', title: 'Change Merchant', aliases: ['change_merchant'] },
  { name: 'showMessage', title: 'Show Message', aliases: ['show_message'] },
  { name: 'addToCart', title: 'Add to Cart', aliases: ['add_to_cart'] },
  { name: 'postToURL', title: 'Submit', aliases: ['post_to_url'] },
  { name: 'noAction', title: '', aliases: ['no_action'] },
];

/**
 * Compares with the name and the aliases of each entry in turn, so `coupon` gives the entry of
 * `useCoupon`. An unknown or undefined name matches nothing and gives undefined, which callers
 * have to expect. Another list can be passed in place of the standard one.
 */
export const findAction = (
  nameOrAlias: string | undefined,
  actions: readonly ElementAction[] = ELEMENT_ACTIONS,
): ElementAction | undefined =>
  actions.find(({ name, aliases }) => name === nameOrAlias || aliases.includes(nameOrAlias!));

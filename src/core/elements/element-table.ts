/*
 * Maps names to functions that import a component's module, so reading the table loads none of
 * them. Calling one gives a promise of the module; in a bundle the call goes through
 * `__vitePreload`, which can request the chunk together with the files it depends on and passes a
 * failure on to the caller. The paths have to stay literal strings, because the bundler cuts the
 * chunks by them and puts the final addresses in their place. They start from this folder:
 * `../customer` lies in `src/core`, `../../account` in `src`.
 */
import { ElementTable } from './element-registry';

/**
 * Every element that a page may place, under the name that follows `qz-elements.`. An element joins by its line here;
 * its module, which holds one component, becomes a chunk of its own. Names that wait for theirs are comments, since every
 * page loads this table.
 */
export const ELEMENTS: ElementTable = {
  'customer-login-status': () => import('../customer/customer-login-status.component'),
  'profile-icon': () => import('../../account/profile/icon/profile-icon.component'),
  'cart-icon': () => import('../../checkout/cart/cart-icon.component'),
  'no-items-in-cart': () => import('../../checkout/cart/no-items-in-cart.component'),
  'single-event-row': () => import('../../content/events/row/single-event-row.component'),
  'events-container': () => import('../../content/events/list/events-container.component'),
  'qz-events': () => import('../../content/events/page/events.component'),
  'qz-my-events': () => import('../../account/events/my-events.component'),
  'qz-event': () => import('../../content/events/single/event.component'),
  // A key without quotes is a string like the others; quotes are needed where a name has a hyphen
  // or a dot. `form` does not clash with the HTML tag, since a page writes `qz-elements.form`, and
  // the prefix also brings the hyphen that the name of a custom element must have. The rest has to
  // keep to the platform's rules too: no capital letters and no spaces, while dots and underscores
  // are allowed, as in `containers.node.brand_card`.
  form: () => import('../../account/forms/form.component'),
  'mobile-app-search-page': () => import('../../search/app-search/mobile-app-search-page.component'),
  'search-results': () => import('../../search/results/search-results.component'),
  'search-breadcrumbs': () => import('../../search/results/search-bread-crumbs.component'),
  // Dots do not nest: `product` and `product.page` are two separate keys, and the second is found
  // only by its whole string, as in `ELEMENTS['product.page']`. Nor do they tell the folder, as
  // the first comes from `product/card-parts` and the second from `product-page/page`. Near names
  // such as `product.badge`, `product-badges` and `product-badge-icons` lead to three different
  // modules, so a slip in one character can load another element. TypeScript rejects a key that is
  // written twice.
  product: () => import('../../product/card-parts/product.component'),
  'product.page': () => import('../../product-page/page/product-page.component'),
  'product-item': () => import('../../product/product-item/product-item.component'),
  'product.image': () => import('../../product/image/product-image.component'),
  'product.rating': () => import('../../product/card-parts/product-item-rating.component'),
  'product.badge': () => import('../../product/card-parts/product-badge.component'),
  'product.review-stars': () => import('../../product/reviews/review-stars.component'),
  'product.description': () => import('../../product-page/contents/product-description.component'),
  'product.share': () => import('../../kit/share/share.component'),
  'product.details': () => import('../../product/details/product-details.component'),
  'product.stock-components': () => import('../../product-page/contents/stock-components.component'),
  'wine-clubs': () => import('../../content/clubs/page/wine-clubs.component'),
  'club-container': () => import('../../content/clubs/container/club-container.component'),
  'clubs-list': () => import('../../content/clubs/list/clubs-list.component'),
  'product-badges': () => import('../../product/reviews/product-badges.component'),
  'product-badge-icons': () => import('../../product-page/marks/product-badge-icons.component'),
  'product-item-lists': () => import('../../product-page/lists/product-item-lists.component'),
  'customer-reviews-main': () => import('../../product/reviews/customer-reviews-main.component'),
  'external-reviews-main': () => import('../../product/reviews/external-reviews-main.component'),
  'product-options-container': () => import('../../product-page/options/product-options-container.component'),
  'product-modifiers-selector': () => import('../../product-page/modifiers/product-modifiers-selector.component'),
  'products-filter-container': () => import('../../search/filters/products-filter-container.component'),
  'price-range-filter': () => import('../../search/filters/range-filter.component'),
  'product-option-label': () => import('../../product-page/options/product-option-label.component'),
  'product-price-discount': () => import('../../product-page/price/product-price-discount.component'),
  'product-price-rules': () => import('../../product-page/price-rules/product-price-rules.component'),
  'offer-type-offers-container': () => import('../../product-page/offers/offer-type-offers-container.component'),
  'product-offers-wrapper': () => import('../../product-page/offers-wrapper/product-offers-wrapper.component'),
  'product-quantity': () => import('../../product-page/quantity/product-quantity.component'),
  'product-cart-actions': () => import('../../product-page/cart-actions/product-cart-actions.component'),
  'product-not-found': () => import('../../product-page/notices/product-not-found.component'),
  'common-modal': () => import('../../locations/current-store/common-modal-wrapper.component'),
  // Stands for one element and is no parent of the `containers.node.` entries below, which start
  // with another word and load modules of their own. Nothing here expands that prefix, so a
  // further kind of node needs its own line, with the path written out: `containers.node.text`
  // leads to `nodes/text-node.component`, but `containers.node.node` to `node.component`, one
  // folder higher.
  container: () => import('../../content/tree/container.component'),
  'search-box': () => import('../../search/search-box/search-box.component'),
  'corporate-orders': () => import('../../content/corporate-orders/wizard/corporate-orders.component'),
  // A page and a part from the same area have separate entries: `time-scheduler` comes from
  // `checkout/steps` and can be asked for without calling this function. Once a module has loaded,
  // calling its function again does not run the module a second time. The browser keeps one
  // instance for each address, so variables at the top of a module are shared by whatever imports
  // it on that page.
  checkout: () => import('../../checkout/page/checkout.component'),
  'product-selector-container': () => import('../../product-page/modifiers/product-selectors-container.component'),
  'time-scheduler': () => import('../../checkout/steps/delivery-times/time-scheduler.component'),
  // Key and file name are independent: `slider` loads `slider-wrapper.component`, and `cart-offer`
  // loads `cart-offers.component`. Moving a file changes just the path here, and the compiler
  // notices a path that leads nowhere. Changing a key changes the tag itself: a page that still
  // writes `qz-elements.slider` would have no entry in this table, and no compiler sees that.
  slider: () => import('../../content/slider/slider-wrapper.component'),
  'store-reviews': () => import('../../product-page/below/store-reviews.component'),
  'cart-dropdown': () => import('../../checkout/cart/cart-dropdown.component'),
  'chain-store-picker': () => import('../../locations/chain-store-picker/chain-store-picker.component'),
  'connected-store-map': () => import('../../locations/store-map/connected-store-map.component'),
  'profile-page': () => import('../../account/profile/profile-page.component'),
  'profile-invoices': () => import('../../account/invoices/invoices.component'),
  'cart-page': () => import('../../checkout/cart/cart-page.component'),
  'cart-offer': () => import('../../checkout/cart/cart-offers.component'),
  'reset-password-page': () => import('../../account/profile/reset/reset-password-page.component'),
  'login-page': () => import('../../account/login/login-page.component'),
  'unified-signup': () => import('../../account/forms/unified-signup.component'),
  'containers.node.image': () => import('../../content/tree/nodes/image-node.component'),
  'containers.node.brand_card': () => import('../../content/tree/nodes/brand-card-node.component'),
  'containers.node.product': () => import('../../content/tree/nodes/product-node.component'),
  'containers.node.text': () => import('../../content/tree/nodes/text-node.component'),
  'containers.node.event': () => import('../../content/tree/nodes/event-node.component'),
  'containers.node.node': () => import('../../content/tree/node.component'),
  'containers.node.deal': () => import('../../content/tree/nodes/deal-node.component'),
  'containers.node.deal-product': () => import('../../content/tree/nodes/deal-product-node.component'),
  // 'popup-manager': to come
  // 'instagram-viewer': to come
  'product-availability-notification': () =>
    import('../../product-page/notices/product-availability-notification.component'),
  'checkout-confirmation': () => import('../../account/confirmation/dynamic-confirmation-page.component'),
  'info-page': () => import('../../locations/info-page/info-page.component'),
  // 'newsletter-form': to come
  'consumer-page': () => import('../../engagement/consumer-page/consumer-page.component'),
  // 'qz-notifications': to come
  'gift-cards': () => import('../../engagement/gift-cards/gift-cards.component'),
  'connected-products': () => import('../../content/connected/connected-product-list.component'),
  'connected-product': () => import('../../content/connected/connected-product-card.component'),
  'qz-order-history': () => import('../../account/orders/order-history.component'),
  'qz-order-history-item': () => import('../../account/orders/order-history-item.component'),
  // 'showcase-product-offers': to come
  'qz-notification-preferences': () => import('../../account/profile/preferences/notification-preferences.component'),
  'containers-feed': () => import('../../content/feed/containers-feed.component'),
  // 'mobile-about-page': to come
  // 'mobile-referral-page': to come
  'underage-fallback-page': () => import('../../kit/age/underage-fallback.component'),
  // 'mobile-system-down-page': to come
  // 'mobile-offline-page': to come
  'views-reflector': () => import('../../kit/age/views-reflector.component'),
  // 'fulfillment-policy': to come
  'product-group-page': () => import('../../content/feed/product-group-page.component'),
  'qz-order-status': () => import('../../account/tracking/order-status.component'),
  'qz-delivery-tracking-modal': () => import('../../account/tracking/delivery-tracking-modal.component'),
  'global-location-picker': () => import('../../locations/location-picker/global-location-picker.component'),
  // 'preview-popup': to come
  // deals: to come
  'zemby-bot': () => import('../../engagement/assistant/zemby-bot.component'),
};

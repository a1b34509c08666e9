/**
 * Builds the side menu as one flat list of plain records. The helper fills in the defaults, and
 * its last argument goes over them, so a divider or a hidden entry needs only that one field. The
 * final map takes each position from the place in the array: Home gets 0, Cart 1, and moving a
 * line renumbers those after it.
 */
const line = (name: string, title: string, icon: string, more: object = {}) => ({
  ...{ name, title, icon: `fa fa-${icon}`, show: true, active: false, divider: false, params: {} },
  ...more,
});

/** What this store wants in the side menu of its app: the usual, and what it would not have there by itself. */
export const SIDE_MENU = [
  line('core', 'Home', 'house'),
  line('checkout', 'Cart', 'cart-shopping'),
  line('orderHistory', 'Order History', 'clock-rotate-left'),
  line('favorites', 'My Favorites', 'heart'),
  line('profile', 'Profile', 'user'),
  line('addressForm', 'Addresses', 'house', { divider: true }),
  line('events', 'Events', 'calendar'),
  line('wineClub', 'Wine Club', 'wine-glass'),
  line('giftCard', 'Gift Cards', 'gift'),
  line('recipes', 'Recipes', 'martini-glass'),
  line('messages', 'Notifications', 'bell'),
  line('share', 'Invite Friends', 'share'),
  line('newsletterSignup', 'Newsletter', 'newspaper', { divider: true }),
  line('allStores', 'Switch Store', 'shuffle', { show: false }),
  line('store', 'Store Info', 'store'),
  line('camera', 'Scan a Bottle', 'camera'),
  line('settings', 'Settings', 'gear'),
  line('about', 'About', 'circle-info'),
  line('rateUs', 'Rate Us', 'star'),
].map((item, position) => ({ ...item, position }));

/** A panel of merchants' pages, in which shoppers stay on the page. */
interface PanelRow {
  /** Its name for those who hear the page, and its first line while its content loads. */
  readonly title: string;
  /** The picture on its button in the side menu, from `images/`. A panel without one has no button. */
  readonly icon?: string;
  /** The words that explain its button, where the title would say too much. */
  readonly label?: string;
  /** The same as a page of the store's site, where that is not called as the panel is. */
  readonly page?: string;
  /** Under which address visits to it are counted. */
  readonly view?: string;
  /** It stands at the side of the window, as high as that. */
  readonly isSideMenu?: boolean;
  /** It has room for more than a list. */
  readonly isWide?: boolean;
  /** Also on sites of the platform, which have pages for all the others. */
  readonly isHosted?: boolean;
  /** Its button stands only on pages that ask for it. */
  readonly isOnRequest?: boolean;
}

const rows = <Name extends string>(table: Readonly<Record<Name, PanelRow>>) => table;

/**
 * Plain data, since the build reads it too. The names are those of the buttons in a store's configuration, and begin the
 * names under which merchants' scripts find the parts of a panel: `eventsButton`, `eventsContainer`, `EventsWidget`.
 */
export const PANELS = rows({
  cart: { title: 'Shopping Cart', label: 'Cart', icon: 'cart-image', view: 'cart', isSideMenu: true, isHosted: true },
  customerProfile: {
    title: 'Profile',
    icon: 'user_profile_image',
    page: 'profile',
    view: 'profile',
    isSideMenu: true,
    isHosted: true,
  },
  orderHistory: { title: 'Order History', icon: 'order_history_image', view: 'orderHistory' },
  events: { title: 'Events', icon: 'events_image', isWide: true },
  wineClub: { title: 'Our Clubs', icon: 'wine_club_image', page: 'wine-clubs', view: 'wineClub', isWide: true },
  notifications: { title: 'Notifications', icon: 'notifications_image' },
  giftCards: { title: 'Gift Cards', icon: 'gift_cards', page: 'buy-gift-cards', isOnRequest: true },
  productCard: { title: 'Product', isWide: true, isHosted: true },
});

export type PanelName = keyof typeof PANELS;

export const ALL_PANELS = Object.keys(PANELS) as readonly PanelName[];

export const panelsWhere = (holds: (row: PanelRow) => unknown): readonly PanelName[] =>
  ALL_PANELS.filter((name) => holds(PANELS[name]));

/** What the buttons of the side menu open. */
export const SIDE_PANELS = panelsWhere(({ icon }) => icon);

export const camelCaseToDash = (text: string): string => text.replace(/[A-Za-z](?=[A-Z])/g, '$&-').toLowerCase();

/** The button's element. Its icon has the same name with "-icon". */
export const buttonId = (name: string): string => `ostrel-${camelCaseToDash(name)}-button`;

/** The row whose button has the key: "cartButton". */
export const panelOfButton = (key: string): PanelRow | undefined =>
  (PANELS as Readonly<Record<string, PanelRow>>)[key.replace('Button', '')];

/** A panel of merchants' pages, in which shoppers stay on the page. */
interface PanelRow {
  /** Its name for those who hear the page, and its first line while its content loads. */
  readonly title: string;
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
 * The panels with a button in the side menu. Their names are those in a store's configuration, and begin the names under
 * which merchants' scripts find the parts of a panel: `eventsButton`, `eventsContainer`, `EventsWidget`.
 */
const WITH_BUTTON = rows({
  cart: { title: 'Shopping Cart', label: 'Cart', view: 'cart', isSideMenu: true, isHosted: true },
  customerProfile: { title: 'Profile', page: 'profile', view: 'profile', isSideMenu: true, isHosted: true },
  orderHistory: { title: 'Order History', view: 'orderHistory' },
  events: { title: 'Events', isWide: true },
  wineClub: { title: 'Our Clubs', page: 'wine-clubs', view: 'wineClub', isWide: true },
  notifications: { title: 'Notifications' },
  giftCards: { title: 'Gift Cards', page: 'buy-gift-cards', isOnRequest: true },
});

/** The pictures on the buttons, from `images/`. Only the build needs them, for the buttons' style sheet. */
export const BUTTON_ICONS: Readonly<Record<keyof typeof WITH_BUTTON, string>> = {
  cart: 'cart-image',
  customerProfile: 'user_profile_image',
  orderHistory: 'order_history_image',
  events: 'events_image',
  wineClub: 'wine_club_image',
  notifications: 'notifications_image',
  giftCards: 'gift_cards',
};

export const PANELS = rows({ ...WITH_BUTTON, productCard: { title: 'Product', isWide: true, isHosted: true } });

export type PanelName = keyof typeof PANELS;

const namesIn = <Name extends string>(table: Readonly<Record<Name, PanelRow>>) => Object.keys(table) as Name[];

export const SIDE_PANELS = namesIn(WITH_BUTTON);

export const panelsWhere = (holds: (row: PanelRow) => unknown): readonly PanelName[] =>
  namesIn(PANELS).filter((name) => holds(PANELS[name]));

export const camelCaseToDash = (text: string): string => text.replace(/[A-Za-z](?=[A-Z])/g, '$&-').toLowerCase();

/** The button's element. Its icon has the same name with "-icon". */
export const buttonId = (name: string): string => `ostrel-${camelCaseToDash(name)}-button`;

/** The row whose button has the key: "cartButton". */
export const panelOfButton = (key: string): PanelRow | undefined =>
  (WITH_BUTTON as Readonly<Record<string, PanelRow>>)[key.replace('Button', '')];

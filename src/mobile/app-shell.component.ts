/*
 * Holds the state of the frame around the screens. Header, title and bars are computed from the
 * current screen, the configuration and the connection, so a transition updates them without
 * further calls. Two things are driven by events instead: the cart's loading state, and the
 * closing of the menu with the move of focus after a transition. The menus' code is loaded apart,
 * once an effect sees that the side menu or the bottom bar needs it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft';
import { faBars } from '@fortawesome/free-solid-svg-icons/faBars';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { faSliders } from '@fortawesome/free-solid-svg-icons/faSliders';
import { CartManager } from '../core/cart/cart-manager';
import { IconComponent } from '../core/display/icon.component';
import { NamedByDirective } from '../kit/display/named-by.directive';
import { loadPatiently } from '../shared/load-patiently';
import { LateComponentDirective } from '../kit/display/late-component.directive';
import { SpinnerComponent } from '../kit/display/spinner.component';
import { StringUtil } from '../kit/utilities/string-util';
import { ScreenOutletComponent, SideMenu, SideMenuComponent, States } from '../screens';
import { rowOf } from './navigation/app-screen';
import { isPickerScreen } from './navigation/picker-screens';
import { ProductsNavigationService } from './navigation/products-navigation.service';
import { AppConfigService } from './shell/app-config.service';
import { MerchantsService } from './shell/merchants.service';
import { MultiStoreAppService } from './shell/multi-store-app.service';
import { OfflineService } from './shell/offline.service';

/**
 * The import sits in a function so that the bundler can split it off, and so that nothing loads
 * before the first call. The type of `menus` is derived from it.
 */
const loadMenus = () => import('./menus/menu-components');

/** The frame of every screen: the header, the menu at the side, and between them the screen itself. */
@Component({
  selector: 'qz-app-shell',
  imports: [
    IconComponent,
    LateComponentDirective,
    NamedByDirective,
    ScreenOutletComponent,
    SideMenuComponent,
    SpinnerComponent,
  ],
  templateUrl: './app-shell.component.html',
  styleUrl: './app-shell.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AppShellComponent {
  private readonly carts = inject(CartManager);
  private readonly config = inject(AppConfigService);
  private readonly offline = inject(OfflineService);
  private readonly stores = inject(MultiStoreAppService);
  protected readonly menu = inject(SideMenu);
  protected readonly merchants = inject(MerchantsService);
  protected readonly navigation = inject(ProductsNavigationService);
  protected readonly states = inject(States);

  protected readonly icons = {
    ...{ back: faArrowLeft, menu: faBars, cart: faCartShopping, search: faMagnifyingGlass, filter: faSliders },
  };

  protected readonly itemCount = computed(() => this.carts.totalNumberOfItemsInCart());
  /**
   * Starts from the cart's present state, since the cart may have become ready before the shell
   * existed. The listeners in the constructor take over from there.
   */
  protected readonly cartIsLoading = signal(!this.carts.isCartReady);
  protected readonly isOnline = computed(() => this.offline.isOnline());
  /**
   * Only a literal true counts, so a text such as "true" among the params does not show the arrow.
   * Offline there is no way back either.
   */
  protected readonly canGoBack = computed(() => this.isOnline() && this.states.current().params['canGoBack'] === true);
  protected readonly isHome = computed(() => this.states.current().name === 'core.views');
  protected readonly canChangeStore = computed(() => this.isHome() && this.stores.isMultiStoreApp());
  /** Its screens have a head of their own. */
  protected readonly isPicking = computed(() => isPickerScreen(this.states.current().name));
  protected readonly title = computed(() => {
    const title = this.states.title();
    // The banner of the home screen says it already.
    if (this.isHome()) return this.config.getConfigParam('merchant_logo') ? '' : this.config.getParam('merchantName');
    // Any title containing "search", in whatever case, is left blank: "Search results" gives an
    // empty title.
    return /search/i.test(title) ? '' : StringUtil.toTitleCase(title);
  });
  /**
   * The bottom bar needs all four conditions. The comparison with false means that a screen whose
   * row says nothing about the bar still gets it.
   */
  protected readonly shows = computed(() => ({
    search: this.config.getConfigParam('search'),
    filter: this.config.getConfigParam('filter'),
    cart: this.config.getConfigParam('cart'),
    bottomBar:
      Boolean(this.config.getConfigParamValue('bottom_menu')) &&
      this.isOnline() &&
      !this.isPicking() &&
      rowOf(this.states, this.states.current().name).bottomBar !== false,
  }));

  /** Nobody needs the menus for the first screen. */
  protected readonly menus = signal<Awaited<ReturnType<typeof loadMenus>> | undefined>(undefined);
  /**
   * Being computed, it wakes the effect only when the answer changes, not on every change of
   * screen.
   */
  private readonly needsMenus = computed(() => this.menu.isOpen() || this.shows().bottomBar);

  private readonly shell = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly screens = viewChild.required('screens', { read: ElementRef<HTMLElement> });

  constructor() {
    const { carts, cartIsLoading } = this;
    // Each registration returns the function that ends it. They are kept so that the cart does not
    // go on calling a destroyed shell.
    const ends = [
      carts.onCartLoading(() => cartIsLoading.set(true)),
      carts.onCartReady(() => cartIsLoading.set(false)),
    ];
    inject(DestroyRef).onDestroy(() => ends.forEach((end) => end()));
    this.states.onTransition(({ isUnasked }) => {
      // A move that nobody asked for leaves an open menu alone. It returns before the focus is
      // touched, too, so somebody using the menu is not torn out of it.
      if (isUnasked && this.menu.isOpen()) return;
      // A message or a link may have led here, and the menu would cover it.
      this.menu.toggle(false);
      // After a button of the frame, the focus goes on in the screen that it opened.
      const { activeElement } = document;
      const screens = this.screens().nativeElement;
      // Moves the focus only if it sits in the frame but outside the screens. Focus within a
      // screen stays, and so does that of anything outside the shell, such as the document's body.
      if (this.shell.contains(activeElement) && !screens.contains(activeElement)) {
        // The open menu kept it out until the next drawing.
        screens.inert = false;
        // Must come after `inert` is cleared, because an inert element cannot take focus. Without
        // `preventScroll` the browser might scroll the screen into view.
        screens.focus({ preventScroll: true });
      }
    });
    effect(() => {
      // The loading reads `menus` before its first wait. Untracked, that read does not make the
      // effect depend on the signal which the loading sets.
      if (this.needsMenus()) untracked(() => void this.loadMenus());
    });
  }

  private async loadMenus(): Promise<void> {
    // Once the module is there, opening the menu again loads nothing.
    if (!this.menus()) this.menus.set(await loadPatiently(loadMenus));
  }
}

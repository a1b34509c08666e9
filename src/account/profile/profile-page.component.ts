import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  type OnInit,
  type Type,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { faAngleDown } from '@fortawesome/free-solid-svg-icons/faAngleDown';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import { BrowserUtil } from '../../core/utilities/browser-util';
import { customerLabel } from '../../kit/display/customer-label';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { AccountAddress } from '../../kit/navigation/account-address';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { afterDrawing } from '../../kit/state/after-drawing';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { UnlinkedStoreComponent } from '../../kit/supply-link/unlinked-store.component';
import { NO_ANSWER } from '../../shared/error-text';
import { PageAddress } from '../../shared/page-address';
import { panelLink, panelPageOf } from '../../shared/panel-pages';
import { ProfileIconDropdownComponent } from './icon/profile-icon-dropdown.component';
import { ProfileMenu } from './menu/profile-menu';
import { ProfilePageMenuComponent } from './menu/profile-page-menu.component';
import { UserMenuItemComponent } from './menu/user-menu-item.component';
import { ProfilePageTitleComponent } from './profile-page-title.component';
import { PROFILE_SECTIONS, type ProfileSection } from './profile-sections';

interface ShownSection {
  readonly section: ProfileSection;
  readonly component: Type<unknown>;
}

/** A customer's account: its menu and the section that the page's address names. Visitors sign in here. */
@Component({
  selector: 'qz-profile-page',
  imports: [
    IconComponent,
    LateComponentDirective,
    LoadFailureComponent,
    ProfileIconDropdownComponent,
    ProfilePageMenuComponent,
    ProfilePageTitleComponent,
    SpinnerComponent,
    UnlinkedStoreComponent,
    UserMenuItemComponent,
  ],
  templateUrl: './profile-page.component.html',
  styleUrl: './profile-page.component.css',
  host: { '[class.qz-in-app]': 'isMobileApp', '(click)': 'followLink($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePageComponent implements OnInit {
  /** Leaves the account's screen in the phone app. */
  readonly goBackCallback = input<() => void>();

  /** The account stands in a panel of a page that is about something else, whose address it leaves alone. */
  readonly isInPanel = input(false, { transform: booleanAttribute });
  /**
   * What the account shows in a panel, in the phone app and on a merchant's page: the address of the account page with a
   * section, as links to it have it.
   */
  readonly address = input<URL>();
  /** Somebody has gone to another section in the phone app, or to the menu, which has no address. */
  readonly addressChange = output<URL | undefined>();

  private readonly config = inject(ConfigManagerService);
  protected readonly customers = inject(CustomerManager);
  protected readonly noAnswer = NO_ANSWER;
  protected readonly profile = inject(ProfilePageService);
  private readonly menu = inject(ProfileMenu);
  private readonly accountAddress = inject(AccountAddress);
  protected readonly terms = inject(EntityMetadataService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly injector = inject(Injector);

  protected readonly isMobileApp = this.config.isMobileApp;
  private readonly isOnPage = computed(() => !this.isInPanel() && !this.isMobileApp);
  /** The page's address is about something else. */
  private readonly isApart = computed(() => !this.isOnPage() || !this.profile.isProfilePage);
  protected readonly isNarrow = computed(() => (this.isInPanel() || BrowserUtil.isMobileView) && !this.isMobileApp);
  protected readonly isMenuOpen = signal(false);
  protected readonly icons = { down: faAngleDown, close: faXmark };

  protected readonly customer = computed(() => this.customers.getCustomer());
  protected readonly isReady = computed(() => this.customer().isReady);
  protected readonly user = computed(() => customerLabel(this.customer()));

  private readonly selected = computed(() => {
    const option = this.profile.getSelectedOption();
    return option && (this.profile.getSelectedSubOption() ?? option);
  });
  private readonly sectionKey = computed(() => {
    const key = this.selected()?.key ?? '';
    return key === 'users' && this.profile.singleUserId ? 'single_user' : key;
  });
  /** Its code comes while the server still looks who is signed in. */
  private readonly section = computed(() => {
    const { isReady, isLoggedIn } = this.customer();
    return isLoggedIn || !isReady ? PROFILE_SECTIONS.get(this.sectionKey()) : undefined;
  });
  /** An entry that only gathers others shows these: its own address leads here, too. */
  protected readonly parts = computed(() => {
    const { key } = this.selected() ?? {};
    return this.section() ? undefined : this.menu.options().find((option) => option.key === key);
  });
  protected readonly content = latestLoad<ShownSection>();
  /** Paying follows the terms that the business has with the store; some entries of the menu, too. */
  protected readonly lacksTerms = computed(() => {
    const places = [this.profile.getSelectedOption()?.key, this.profile.listOfOpenItem?.[1]];
    return this.terms.isMissing() && !this.terms.isRefused() && places.includes('payments');
  });
  /** The section before it is gone as soon as another one is chosen. */
  protected readonly shown = computed(() => {
    const content = this.content.value();
    return content?.section === this.section() ? content : undefined;
  });
  protected readonly isOnItsWay = computed(() => this.section() && !this.shown());
  protected readonly inputs = computed(() =>
    this.shown()?.section.inputs({ customer: this.customer(), isMobileApp: this.isMobileApp }),
  );

  protected readonly login = latestLoad<Type<unknown>>();
  private readonly title = viewChild(ProfilePageTitleComponent);
  /** The section whose title was read. A page that loads begins at its top, whatever it opens with. */
  private readKey = '';

  constructor() {
    inject(AnalyticsManager).trackView('profile');
    effect(() => {
      const [isApart, address] = [this.isApart(), this.address()];
      if (!isApart) return;
      untracked(() => this.profile.standApart(this.host, address));
      if (this.isOnPage() && !address) this.readKey = untracked(this.sectionKey);
    });
    effect(() => {
      const section = this.section();
      if (!section) return;
      untracked(() => void this.content.run(async () => ({ section, component: await section.load() })));
    });
    effect(() => {
      if (this.isMobileApp || !this.isReady() || this.customer().isLoggedIn) return;
      // It closes with the account of whoever opened it.
      this.isMenuOpen.set(false);
      untracked(() => void this.login.run(loadLogin));
    });
    const isLoggedIn = computed(() => this.customer().isLoggedIn);
    let wasLoggedIn = false;
    afterDrawing(isLoggedIn, (hasCome) => {
      // The form by which he has signed in is gone.
      if (hasCome && this.login.value()) this.title()?.focus();
      // The login that takes the account's place is shorter, and whoever has scrolled down would see nothing of it.
      if (wasLoggedIn && !hasCome && this.host.getBoundingClientRect().top < 0) this.host.scrollIntoView();
      wasLoggedIn = hasCome;
    });
    // The app shows one record in place of another, where a page would be loaded anew.
    const place = computed(() => this.sectionKey() + (this.isMobileApp ? (this.profile.itemId ?? '') : ''));
    afterDrawing(place, (key) => {
      if (key !== this.readKey) this.title()?.focus();
      this.readKey = key;
    });
  }

  ngOnInit(): void {
    if (this.isMobileApp) this.tellChanges();
    else if (!this.isApart()) this.followAddress();
  }

  /** On a merchant's page, links from the account to other parts of it would open a panel with a second one. */
  protected followLink(event: MouseEvent): void {
    const link = this.isOnPage() && this.isApart() && panelLink(event);
    if (!link || panelPageOf(new URL(link)) !== 'account') return;
    event.preventDefault();
    this.profile.standApart(this.host, link);
  }

  private tellChanges(): void {
    // At first it hears the present option, and from then on the key of each that is chosen.
    const tell = (chosen: unknown) =>
      typeof chosen === 'string' && this.addressChange.emit(this.accountAddress.read().url);
    this.destroyRef.onDestroy(this.profile.onChange(tell));
  }

  protected backToMenu(): void {
    this.profile.resetSelectedOption();
    this.addressChange.emit(undefined);
  }

  private followAddress(): void {
    const follow = () => this.profile.setCurrentOptionFromUrl();
    const begin = () => {
      follow();
      this.readKey = untracked(this.sectionKey);
    };
    begin();
    window.addEventListener('popstate', follow);
    this.destroyRef.onDestroy(() => window.removeEventListener('popstate', follow));
    // Some entries are there only once the terms of the business are known.
    const followLate = () => {
      const key = new PageAddress().get('sub_section');
      if (key && !this.profile.getSelectedSubOption() && this.profile.getSubOptionByKey(key)) untracked(begin);
    };
    effect(followLate, { injector: this.injector });
  }
}

const loadLogin = () => import('../login/login-selector.component').then((module) => module.LoginSelectorComponent);

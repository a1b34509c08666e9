/*
 * Lists the screens on which a store presents itself: its information, policies, pages,
 * newsletter, events and recipes, and beside them the fallbacks for an outage or an underage
 * visitor. Most rows only name a custom element; where it needs data, the factory maps the
 * screen's parameters and injected services to inputs. Events lead from the list to a single one
 * by slug alone. The two outage screens hand their buttons' work to OfflineService.
 */
import { inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier } from '../../core/models/product';
import { States, screen, elementScreen } from '../../screens';
import { leavePage } from '../../shared/leave-page';
import { nativeBridge } from '../../shared/native-bridge';
import { settings } from '../../shared/settings';
import { OfflineService } from '../shell/offline.service';
import type { AppScreen } from './app-screen';

/** What a store tells of itself and of its events, and what the app says when nothing can be shown. */
export const STORE_SCREENS: readonly AppScreen[] = [
  {
    name: 'store',
    url: '/store',
    params: { title: 'Store Info', canGoBack: true },
    screen: elementScreen('info-page'),
  },
  {
    name: 'fulfillmentPolicy',
    url: '/fulfillment-policy',
    params: { title: 'Fulfillment Policy', canGoBack: true },
    screen: elementScreen('fulfillment-policy'),
  },
  {
    name: 'about',
    parent: 'core',
    url: '/about',
    params: { title: 'About', canGoBack: true, requestedPolicy: null },
    // An opened policy has no way back to the list of them.
    cache: false,
    screen: elementScreen('mobile-about-page', ({ requestedPolicy }) => ({
      inputs: {
        // Without a native bridge, or with one that knows no device, the element gets an empty
        // object and can read its fields without a check.
        deviceInfo: () => nativeBridge()?.device ?? {},
        appVersion: () => settings.appVersion,
        // The outer arrow yields the input's value, the inner one is what the element calls with a
        // link. '_system' is the window name by which Cordova's in-app browser plugin means the
        // phone's own browser.
        openURLCallback:
          () =>
          ({ url }) =>
            void leavePage(url, { newWindow: '_system' }),
        requestedPolicy: () => requestedPolicy as string | null,
      },
    })),
  },
  {
    name: 'consumerPage',
    url: '/pages/:page_id',
    params: { page_id: null, page_slug: null, canGoBack: true, is_blog_post: false, __refresher: null },
    cache: false,
    screen: elementScreen('consumer-page', ({ page_id, page_slug, is_blog_post }) => {
      // Injected while the factory runs; merchantId below reads it again at each evaluation, so it
      // follows the configuration.
      const config = inject(ConfigManagerService);
      return {
        inputs: {
          pageId: () => page_id as Identifier,
          // The parameter defaults to null, while the input expects undefined for a slug that
          // isn't there.
          pageSlug: () => (page_slug as string | null) ?? undefined,
          isBlogPost: () => is_blog_post,
          merchantId: () => config.merchantId,
        },
      };
    }),
  },
  {
    name: 'productGroupPage',
    url: '/productGroupPage/:group_id',
    params: { title: 'Product Group', group_id: null, canGoBack: true },
    cache: false,
    screen: elementScreen('product-group-page', ({ group_id }) => ({
      inputs: { groupId: () => group_id as Identifier },
    })),
  },
  {
    name: 'newsletterSignup',
    url: '/newsletterSignup',
    params: { title: 'Join Our Newsletter', canGoBack: true },
    screen: elementScreen('newsletter-form'),
  },
  {
    name: 'events',
    url: '/events?event_type',
    params: { title: 'Events', canGoBack: true },
    keepsPlace: true,
    cache: false,
    screen: elementScreen('qz-events', () => {
      const states = inject(States);
      // Only the slug travels, not the event itself. An event with the slug spring-tasting-42
      // opens /event/spring-tasting-42, and singleEvent takes '42' from its end as the id. A slug
      // therefore has to end with a hyphen and the number.
      return { inputs: { eventClick: () => (event) => void states.go('singleEvent', { event_slug: event.slug }) } };
    }),
  },
  {
    name: 'singleEvent',
    url: '/event/:event_slug',
    params: { title: 'Event', canGoBack: true },
    hasLongForm: true,
    cache: false,
    screen: elementScreen('qz-event', ({ event_slug }) => ({
      // A slug ends with the event's number: spring-tasting-42.
      inputs: { eventId: () => String(event_slug).split('-').at(-1) },
    })),
  },
  {
    name: 'recipes',
    parent: 'core',
    url: '/recipes',
    params: { title: 'Recipes', canGoBack: true },
    screen: screen(() => import('../screens/recipes.screen').then((module) => module.RecipesScreenComponent)),
  },
  {
    name: 'singleRecipe',
    parent: 'core',
    url: '/recipe',
    params: { title: 'Recipe', canGoBack: true, recipe: null },
    cache: false,
    screen: screen(() => import('../screens/recipe.screen').then((module) => module.RecipeScreenComponent)),
  },
  {
    name: 'offline',
    parent: 'core',
    url: '/offline',
    role: 'outage',
    bottomBar: false,
    screen: elementScreen('mobile-offline-page', () => {
      // The service is called through an arrow, not handed over as a bare method, so that it keeps
      // its own this. The element also gets back what the check returns.
      const offline = inject(OfflineService);
      return { inputs: { checkConnectionCallback: () => () => offline.connectionStateCheck() } };
    }),
  },
  {
    name: 'systemDown',
    parent: 'core',
    url: '/systemDown',
    role: 'outage',
    bottomBar: false,
    screen: elementScreen('mobile-system-down-page', () => {
      // As on the offline screen, the service is taken in the factory and its method wrapped,
      // because the element calls it later and without a receiver.
      const offline = inject(OfflineService);
      return { inputs: { resetAppCallback: () => () => offline.resetApp() } };
    }),
  },
  {
    name: 'under21',
    url: '/under21',
    bottomBar: false,
    screen: elementScreen('underage-fallback-page'),
  },
];

/*
 * Turns a string of icon classes into one of the Font Awesome definitions bundled with the app.
 * The icons are imported one by one, and the lookup searches the list below alone, so a further
 * icon needs both an import and an entry there.
 */
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faBeerMugEmpty } from '@fortawesome/free-solid-svg-icons/faBeerMugEmpty';
import { faBell } from '@fortawesome/free-solid-svg-icons/faBell';
import { faCalendar } from '@fortawesome/free-solid-svg-icons/faCalendar';
import { faCamera } from '@fortawesome/free-solid-svg-icons/faCamera';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faCircleInfo } from '@fortawesome/free-solid-svg-icons/faCircleInfo';
import { faCircleUser } from '@fortawesome/free-solid-svg-icons/faCircleUser';
import { faClockRotateLeft } from '@fortawesome/free-solid-svg-icons/faClockRotateLeft';
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear';
import { faGift } from '@fortawesome/free-solid-svg-icons/faGift';
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart';
import { faHouse } from '@fortawesome/free-solid-svg-icons/faHouse';
import { faMartiniGlass } from '@fortawesome/free-solid-svg-icons/faMartiniGlass';
import { faNewspaper } from '@fortawesome/free-solid-svg-icons/faNewspaper';
import { faShare } from '@fortawesome/free-solid-svg-icons/faShare';
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle';
import { faStar } from '@fortawesome/free-solid-svg-icons/faStar';
import { faStore } from '@fortawesome/free-solid-svg-icons/faStore';
import { faTag } from '@fortawesome/free-solid-svg-icons/faTag';
import { faUser } from '@fortawesome/free-solid-svg-icons/faUser';
import { faWhiskeyGlass } from '@fortawesome/free-solid-svg-icons/faWhiskeyGlass';
import { faWifi } from '@fortawesome/free-solid-svg-icons/faWifi';
import { faWineBottle } from '@fortawesome/free-solid-svg-icons/faWineBottle';
import { faWineGlass } from '@fortawesome/free-solid-svg-icons/faWineGlass';

/**
 * The inner arrays are spread into one flat list, so their grouping has no meaning. The order
 * does: when several names match, the earlier entry wins.
 */
const ICONS: readonly IconDefinition[] = [
  ...[faBeerMugEmpty, faBell, faCalendar, faCamera, faCartShopping, faCircleInfo, faCircleUser, faClockRotateLeft],
  ...[faGear, faGift, faHeart, faHouse, faMartiniGlass, faNewspaper, faShare, faShuffle, faStar, faStore, faTag],
  ...[faUser, faWhiskeyGlass, faWifi, faWineBottle, faWineGlass],
];

/** The picture that the server names by the classes of its icon kit. One that the app lacks is a tag. */
export const menuIcon = (classes: string): IconDefinition => {
  // 'fa-solid fa-wine-glass' becomes ['solid', 'wine-glass']. Words for the style match no icon
  // here and do no harm, and an empty string matches nothing.
  const names = classes.split(/\s+/).map((name) => name.replace(/^fa-/, ''));
  // The search walks the icons and not the names, so 'fa-star fa-bell' gives the bell, which
  // stands earlier in the list. Only the main name of an icon is compared: 'fa-home', an alias of
  // 'house', ends as a tag.
  return ICONS.find(({ iconName }) => names.includes(iconName)) ?? faTag;
};

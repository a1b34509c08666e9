/*
 * Answers /wine-clubs with HTML made on the server. Without a club-id in the query the page lists
 * what clubsAt gives for the store; with one, it shows that single club, or missingPage when the
 * store has no club of that id. Both views print a club through plainClub and hand their markup to
 * liveElement together with the ids that the element takes.
 */
import { money } from '../checkout/order-total';
import { liveElement } from '../pages/elements';
import { html, rawHtml, type Html } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';
import { clubsAt, type ClubRecord } from './wine-clubs';

/**
 * The description brings its own paragraph tags, so it goes in through rawHtml. A club without a
 * cycle name, such as 1505, shows its price alone, because filter drops the missing part before
 * the comma is set.
 */
const plainClub = (club: ClubRecord): Html =>
  html`${rawHtml(club.description ?? '')}
    <p>${[money(club.amount), club.cycle_friendly_name?.toLowerCase()].filter(Boolean).join(', ')}</p>
    <p><a class="store-button" href="/checkout/?wine-club-id=${club.id}">Subscribe</a></p>`;

export const clubPages: readonly PageRoute[] = [
  {
    paths: ['/wine-clubs'],
    samples: ['/wine-clubs', '/wine-clubs?club-id=1503'],
    page: ({ query, storeId }) => {
      const clubs = clubsAt(storeId);
      const clubId = query.get('club-id');
      // An empty club-id counts as none and leads to the list too.
      if (!clubId) {
        return {
          title: 'Wine clubs',
          main: liveElement(
            'wine-clubs',
            { merchantId: storeId },
            html`<h1 class="store-heading">Wine clubs</h1>
              <ul class="store-cards">
                ${clubs.map(
                  (club) =>
                    html`<li class="store-card">
                      <h2><a href="/wine-clubs?club-id=${club.id}">${club.name}</a></h2>
                      ${plainClub(club)}
                    </li>`,
                )}
              </ul>`,
          ),
        };
      }
      const club = clubs.find(({ id }) => id === clubId);
      if (!club) return missingPage('This club is closed', 'See the others', '/wine-clubs');
      return {
        title: club.name,
        main: html`<p><a href="/wine-clubs">All clubs</a></p>
          ${liveElement(
            'club-container',
            { clubId, passedMerchantId: storeId },
            html`<h1 class="store-heading">${club.name}</h1>
              <div class="store-prose">${plainClub(club)}</div>`,
          )}`,
      };
    },
  },
];

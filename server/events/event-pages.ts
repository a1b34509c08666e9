/*
 * Renders the list of coming events and the page of a single one. Both build the line with place
 * and price and the way to a ticket through the same two helpers, so they agree about an event.
 * The events come with the visitor's own tickets already counted.
 */
import { ticketPrice } from './event-records';
import { eventsFor, findEvent, isOnSale, startText, type SampleEvent } from './events';
import { liveElement } from '../pages/elements';
import { heading, html, rawHtml, type Html } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';
import { money } from '../checkout/order-total';

const placeAndPrice = (event: SampleEvent): Html => {
  const price = ticketPrice(event);
  // Can fall below zero: with 14 taken of 12 it is -2, and no note appears. The note is for 1 to 9
  // tickets while the sale runs, so 10 taken of 12 reads "2 left".
  const left = event.event_tickets_config.available_tickets - event.tickets_count;
  return html`<p>${startText(event.start_time)}<br />${event.address}</p>
    <p>
      ${price > 0 ? html`${money(price)} a ticket` : 'Free'}${left > 0 && left < 10 && isOnSale(event) ? `, ${left} left` : ''}
    </p>`;
};

const wayIn = (event: SampleEvent): Html => {
  // Must come first. An event without tickets is never on sale, and would otherwise be announced
  // as one whose sale has ended.
  if (!event.event_tickets_config.enable) return html`<p><b>Just come by</b></p>`;
  // Asked before isOnSale, which is false for a sold-out event too and would hide the real reason.
  if (event.sold_out) return html`<p><b>Sold out</b></p>`;
  if (!isOnSale(event)) return html`<p><b>The sale of tickets has ended</b></p>`;
  return html`<p>
    <a class="store-button" href="/checkout/?event-id=${event.id}"
      >${ticketPrice(event) === 0 ? 'Save a seat' : 'Buy tickets'}<span class="store-hidden">
        for ${event.title}</span
      ></a
    >
  </p>`;
};

export const eventPages: readonly PageRoute[] = [
  {
    paths: ['/events'],
    page: ({ session, storeId }) => ({
      title: 'Tastings',
      main: html`${heading('Tastings and events')}
      ${liveElement(
        'qz-events',
        {},
        html`<ul class="store-cards">
          ${eventsFor(session, storeId).map(
            (event) =>
              html`<li class="store-card">
                <h2><a href="/events/${event.slug}">${event.title}</a></h2>
                ${placeAndPrice(event)} ${wayIn(event)}
              </li>`,
          )}
        </ul>`,
      )}`,
    }),
  },
  {
    paths: ['/events/:slug'],
    samples: ['/events/smoke-on-the-water-1201'],
    page: ({ session, params }) => {
      // Finds an event by its id as well as by its slug, and does not look at the time, so a past
      // event keeps its page. The page for a missing one appears only when nothing matches.
      const event = findEvent(session, params['slug'] ?? '');
      if (!event) return missingPage('This event is over', 'See what comes next', '/events');
      return {
        title: event.title,
        main: liveElement(
          'qz-event',
          { eventId: event.id },
          html`<div class="event-opening">
            ${event.image && html`<img src="${event.image}" alt="${event.title}" width="680" height="340" />`}
            <div>
              ${heading(event.title)}
              <div class="store-prose">${rawHtml(event.description ?? '')} ${placeAndPrice(event)} ${wayIn(event)}</div>
            </div>
          </div>`,
        ),
      };
    },
  },
];

import { EVENTS, findEvent } from './events';
import { liveElement } from '../pages/elements';
import { html, rawHtml, type Html } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';
import { money } from '../checkout/order-total';

type Event = (typeof EVENTS)[number];

const whenText = (event: Event): string =>
  new Date(event.start_time).toLocaleString('en-US', {
    weekday: 'long',
    month: 'long',
    day: 'numeric',
    hour: 'numeric',
  });

const placeAndPrice = (event: Event): Html => {
  const price = event.event_tickets_config.ticket_price;
  return html`<p>${whenText(event)}<br />${event.address}</p>
    <p>${event.sold_out ? 'Sold out' : price > 0 ? money(price) : 'Free'}</p>`;
};

export const eventPages: readonly PageRoute[] = [
  {
    paths: ['/events'],
    page: () => ({
      title: 'Tastings',
      main: html`<h1 class="store-heading">Tastings and events</h1>
        ${liveElement(
          'qz-events',
          {},
          html`<ul class="store-cards">
            ${EVENTS.map(
              (event) =>
                html`<li class="store-card">
                  <h2><a href="/events/${event.slug}">${event.title}</a></h2>
                  ${placeAndPrice(event)}
                </li>`,
            )}
          </ul>`,
        )}`,
    }),
  },
  {
    paths: ['/events/:slug'],
    samples: [`/events/${EVENTS[0]?.slug}`],
    page: (visit) => {
      const event = findEvent(visit.params['slug'] ?? '');
      if (!event) return missingPage('This event is over', 'See what comes next', '/events');
      return {
        title: event.title,
        main: html`<h1 class="store-heading">${event.title}</h1>
          ${liveElement(
            'qz-event',
            { eventId: event.id },
            html`<div class="store-prose">${rawHtml(event.description)} ${placeAndPrice(event)}</div>`,
          )}`,
      };
    },
  },
];

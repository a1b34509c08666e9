/*
 * Serves a list of the sample deliveries and a page for following a single one. Both hand their
 * data to custom elements in the page, and the single page gives its element a plain paragraph as
 * content too. Rendering only looks a delivery up; its progress is moved on by the status call of
 * the API.
 */
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';
import { STORES } from '../stores/stores';
import { lookAt, SAMPLE_DELIVERIES } from './deliveries';

const { address } = STORES[0]!;

/**
 * A finished example for the status element, with a null timestamp for the refund that has not
 * happened yet.
 */
const DECLINED_ORDER = {
  offerType: 'delivery',
  deliveryAddress: '27 Lighthouse Lane, Ellery Harbor, NY 10987',
  paymentReceiverCoordinates: address.location.coordinates,
  orderStatusLog: [
    { status: 'Order Placed', timestamp: '2026-12-30T17:02:00Z' },
    { status: 'Scheduled', timestamp: '2026-12-30T17:02:00Z' },
    { status: 'Declined', timestamp: '2026-12-30T18:40:00Z' },
    { status: 'Refund', timestamp: null },
  ],
};

export const deliveryPages: readonly PageRoute[] = [
  {
    paths: ['/deliveries'],
    page: () => ({
      title: 'Deliveries',
      main: html`${heading('Deliveries to follow')}
        <ul>
          ${Object.entries(SAMPLE_DELIVERIES).map(
            ([id, { title }]) => html`<li><a href="/deliveries/${id}">${title}</a></li>`,
          )}
        </ul>
        <h2>An order that went wrong</h2>
        ${liveElement('qz-order-status', { paymentConfirmationDetailsItem: DECLINED_ORDER })}`,
    }),
  },
  {
    paths: ['/deliveries/:deliveryId'],
    samples: ['/deliveries/sample-underway'],
    // Uses lookAt rather than trackDelivery, so that loading the page does not use up one of the
    // delivery's steps.
    page: ({ session, params }) => {
      const deliveryId = params['deliveryId'] ?? '';
      const delivery = lookAt(session, deliveryId);
      // Deliveries are looked up in the visitor's own session, so an id from another visit ends
      // here as well, unless it is one of the samples.
      if (!delivery) return missingPage('We can’t find this delivery', 'To your account', '/profile');
      return {
        title: 'Your delivery',
        main: html`${heading('Your delivery')}
        ${liveElement(
          'qz-delivery-tracking-modal',
          { deliveryId },
          html`<p>
            ${delivery.driver_name} brings order ${delivery.multiple_product_order_id} to
            ${delivery.delivery_address?.full_address}. Load this page again to see how far it is.
          </p>`,
        )}`,
      };
    },
  },
];

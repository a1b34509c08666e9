/*
 * Shows where a maker's product can be bought. The id in the path leads to the product, the
 * product to its supplier, and both ids go to the live element, around a plain link to stores near
 * the visitor.
 */
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import { missingPage, type PageRoute } from '../pages/page';
import { findProduct } from '../products/shelf';
import { SUPPLIERS } from '../stores/suppliers';

/** Pages of makers, who sell nothing themselves. */
export const showcasePages: readonly PageRoute[] = [
  {
    paths: ['/where-to-buy/:productId'],
    samples: ['/where-to-buy/6211'],
    page: ({ params }) => {
      const product = findProduct(params['productId'] ?? '');
      // An unknown product matches no supplier, and if several list the product, the first one is
      // taken. Either gap ends in the missing page below.
      const supplier = SUPPLIERS.find(({ productIds }) => product && productIds.includes(product.id));
      if (!product || !supplier) return missingPage('We don’t know this bottle', 'Our stores', '/stores');
      return {
        title: `Where to buy ${product.name}`,
        main: html`${heading(product.name)}
        ${liveElement(
          'showcase-product-offers',
          {
            productId: product.id,
            supplierId: supplier.id,
            snippetPreferences: { showDescription: true, showDetails: true, showSocialShare: true },
          },
          html`<p><a href="/stores/around/${supplier.id}">Who has it near you</a></p>`,
        )}`,
      };
    },
  },
];

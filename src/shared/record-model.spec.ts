import { expect, it } from 'vitest';
import { recordModel } from './record-model';

interface Offer {
  readonly price?: number;
  readonly state?: string;
}

class ShownOffer extends recordModel<Offer>() {
  get isOpen(): boolean {
    return this.state === 'open';
  }
}

it('shows the fields of a record as they came, and never lets one replace an answer of its own', () => {
  const record = JSON.parse('{ "price": 4, "state": "open", "isOpen": false, "toJSON": 1, "__proto__": { "x": 1 } }');
  const offer = new ShownOffer(record as Offer);
  expect([offer.price, offer.isOpen, 'x' in offer]).toEqual([4, true, false]);
  expect(JSON.parse(JSON.stringify([offer, new ShownOffer(null)]))).toEqual([{ price: 4, state: 'open' }, {}]);
});

/** What tests of elements and services stand on. Production code can't import it. */
export { openCart } from './open-cart';
export { openPage, STORE } from './open-page';
export { type Answer, type SentRequest, recordRequests, refusal, success } from './request-recorder';
export { SampleCartServer } from './sample-cart-server';
export { sampleProduct, stockUnit } from './sample-product';
export { type Bindings, type Shown, show } from './show';
export { tapTwice } from './tap-twice';

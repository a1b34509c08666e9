/** Everything that the server answers with, for those who answer in its place. */
export type * from '../../models/address';
export type * from '../../models/cart-record';
export type * from '../../models/customer-record';
export type * from '../../models/product-record';
export type * from '../../../shared/global-config';
export type * from '../../../shared/merchant-record';
export type * from '../../../shared/payment-method';
export type * from './account-answers';
export type * from './billing-answers';
export type * from './catalogue-answers';
export type * from './checkout-answers';
export type * from './club-answers';
export type * from './common';
export type * from './content-answers';
export type * from './form-answers';
export type * from './order-answers';
export type * from './store-answers';

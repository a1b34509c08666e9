/*
 * Builds the HTTP calls for stored means of payment on top of the road it is given, and keeps no
 * state of its own. The kind is fixed once, when the factory runs, and the path prefix follows
 * from it. Callers hand over either loose fields, which go out as they are, or a stored method, of
 * which only the token and the gateway are sent.
 */
import type { PaymentMethod, PaymentMethodRecord } from '../../../shared/payment-method';
import { restPath } from '../../../shared/rest-path';
import type { PaymentSessionParams } from '../answers/account-answers';
import type { RequestRoad } from '../request-road';
import type { Done, Fields, MaybeId } from './call-types';

/** The entity that is paid, as the server reads it: `<id>_<type>`. */
type Receiver = string | undefined;
type StoredMethod = Pick<PaymentMethod, 'token' | 'paymentGateway'>;

/**
 * An empty string or 0 fails like a missing key. The callers are not async, so the error is thrown
 * straight out of the call, before the road is asked for anything.
 */
function checkReceiver(params: Fields): void {
  if (!params['payment_receiver']) throw new Error('payment method params must contain a payment_receiver');
}

/** The stored means of payment of consumers or of businesses. */
export const paymentMethodCalls = (road: RequestRoad, kind: 'customers' | 'merchants') => {
  const methods = `payments/${kind}/payment_methods`;
  return {
    list: (payment_receiver?: Receiver) => road.getJSON<PaymentMethodRecord[]>(`${methods}.json`, { payment_receiver }),
    sessionParams: (fields?: Fields) => road.getJSON<PaymentSessionParams>(`${methods}/session_params.json`, fields),
    ownerVerification: (fields: Fields) => {
      checkReceiver(fields);
      return road.postJSON<Done>(`payments/${kind}/payment_method_verification/owner_verification`, fields);
    },
    store: (fields: Fields) => {
      checkReceiver(fields);
      // For 'merchants' with merchant_id 7 this gives merchants/7/payments/payment_methods.json;
      // for 'customers' it stays payments/customers/payment_methods.json. So merchant_id must be
      // among the fields in the first case.
      const path = () =>
        kind === 'merchants'
          ? restPath`merchants/${fields['merchant_id']}/payments/payment_methods.json`
          : `${methods}.json`;
      return road.postJSON<PaymentMethodRecord[]>(path, fields);
    },
    setDefault: ({ paymentGateway, token }: StoredMethod, payment_receiver: Receiver) =>
      road.postJSON<Done>(`${methods}/make_default.json`, {
        payment_gateway: paymentGateway,
        payment_method_token: token,
        payment_receiver,
      }),
    // Here the token travels as payment_method_id, while setDefault sends the same token as
    // payment_method_token. The two keys are not interchangeable.
    delete: ({ paymentGateway, token }: StoredMethod, payment_receiver: Receiver) =>
      road.deleteJSON<PaymentMethodRecord[]>(`${methods}.json`, false, {
        payment_method_id: token,
        payment_gateway: paymentGateway,
        payment_receiver,
      }),
    verifyMicroTransaction: (fields: Fields & { readonly merchant_id?: MaybeId }) =>
      road.postJSON<Done>(
        () =>
          restPath`merchants/${fields.merchant_id}/payments/payment_method_verification/owner_transaction_verification`,
        fields,
      ),
  };
};

export type PaymentMethodCalls = ReturnType<typeof paymentMethodCalls>;

/** Sales representatives see the means of payment that they may charge, and change none. */
export const distributorPaymentMethodCalls = (road: RequestRoad): Pick<PaymentMethodCalls, 'list'> => ({
  // Takes no receiver and sends none, which still fits the type of list because its parameter is
  // optional.
  list: () => road.getJSON('payments/distributors/payment_methods.json'),
});

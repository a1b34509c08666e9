/*
 * Turns a subscription, its plan and the customer into the list of choices that the edit form
 * shows. Each choice first gets the value in force, and at the end whatever was picked is laid
 * over it. What is in force may be missing among the things on offer, such as an unsaved address
 * or a retired plan, so the helpers add or keep it where they can. The functions here change
 * nothing they are given, so they can run again after every pick.
 */
import type { ConfigReader } from '../../core/configuration/config-reader';
import type { CustomerModel } from '../../core/models/customer';
import type { ClubAddon, ClubRecord, SubscriptionRecord } from '../../core/rest/answers';
import { addonPrice } from '../../kit/sold/addon-price';
import { periodText } from '../../kit/sold/period-text';
import { PaymentMethod } from '../../shared/payment-method';
import { type Picked, type SelectInputConfig, isSamePlace } from './select-field';

const OFFER_TYPES = [
  { value: 'pick_up', viewValue: 'Pick Up' },
  { value: 'shipping', viewValue: 'Shipping' },
  { value: 'delivery', viewValue: 'Delivery' },
];

/** What one can choose from, as opposed to fees. */
const isPlanChoice = ({ description, is_delivery_fee, is_selectable }: Partial<ClubAddon>): boolean =>
  !description?.includes('Fee') && is_delivery_fee !== true && is_selectable === true;

/** What it costs in each cycle that the goods come in this way. */
function feeText({ addons, cycle }: ClubRecord, offerType: unknown): string {
  // A delivery fee is known by its flag, a shipping fee by its exact description. For pick_up the
  // test is false for every addon, so there is no fee.
  const fee = addons?.find(({ is_delivery_fee, description }) =>
    offerType === 'delivery' ? is_delivery_fee : offerType === 'shipping' && description === 'Shipping Fee',
  );
  const price = fee && addonPrice(fee, cycle);
  // A fee of 5.00 on a monthly cycle reads "Costs $5.00 / month". Without a price the text is
  // empty but not undefined, so the select keeps its status paragraph on the page.
  return price ? `Costs ${price}` : '';
}

/** "Monthly" is known by its months. */
const limitText = (cycles: number, cycleName?: string | null): string =>
  cycles && cycleName?.endsWith('ly') ? `${cycles} ${cycleName.slice(0, -2)}s` : periodText(cycles, cycleName);

function addressChoice({ delivery_address: own }: SubscriptionRecord, { addresses }: CustomerModel) {
  const options = addresses.map(({ full_address }) => full_address ?? '');
  // Compares the parts of the address, since the full texts of one place may be written
  // differently. If a saved one matches, its text is used, so that it equals an option.
  const saved = own && addresses.find((address) => isSamePlace(address, own));
  const present = (saved ?? own)?.full_address ?? undefined;
  // An address that is not among the saved ones is put first, and stays selected. A subscription
  // without any address starts with the first saved one, or with undefined if there is none.
  return { current: present ?? options[0], options: present && !saved ? [present, ...options] : options };
}

/**
 * The present method's token is the current value even if the method itself is not on offer. The
 * select then shows its blank option, and a save without a new pick sends the same token.
 */
function paymentChoice({ payment_method }: SubscriptionRecord, customer: CustomerModel, config: ConfigReader) {
  const own = payment_method ? new PaymentMethod(payment_method) : undefined;
  const usable = customer.usablePaymentMethods(config, { useWalletPayments: false });
  // A wallet is offered for a purchase of the moment only, but one that pays already goes on. So does a card that can't
  // be seen among the others.
  const methods = own && (own.isDigitalWallet || !customer.creditCards) ? [own, ...usable] : usable;
  return {
    current: own?.token ?? undefined,
    options: methods.map((method) => {
      const name = method.ownName ?? `${method.typeName} ${method.last_4}`;
      const isOver = Boolean(method.isExpired);
      return { value: method.token ?? '', viewValue: isOver ? `${name} (expired)` : name, isOver };
    }),
  };
}

/** All that can be changed about a subscription: what was picked, and what is in force for the rest. */
export function subscriptionChoices(
  subscription: SubscriptionRecord,
  plan: ClubRecord,
  customer: CustomerModel,
  config: ConfigReader,
  picked: Picked,
): readonly SelectInputConfig[] {
  const address = addressChoice(subscription, customer);
  const payment = paymentChoice(subscription, customer, config);
  // Delivery fees and the like stand among the addons of a subscription too. For [Van as delivery
  // fee, Whites] the chosen plan is Whites.
  const chosen = subscription.plan_details?.addons?.find(isPlanChoice)?.description;
  // A plan that is no longer active stays listed for the one who has it, matched by description,
  // and is gone for the others.
  const plans = (plan.addons ?? []).filter(
    (addon) => isPlanChoice(addon) && (addon.active !== false || addon.description === chosen),
  );
  // The fee note takes the picked order type first, so it changes with the select before anything
  // is saved. Equal address texts are merged by the Set, because the template tracks options by
  // value.
  const choices: readonly SelectInputConfig[] = [
    {
      label: 'Order Type',
      key: 'offer_type',
      pickedOptionValue: subscription.offer_type,
      options: OFFER_TYPES,
      note: feeText(plan, picked.offer_type ?? subscription.offer_type),
    },
    {
      label: 'Delivery Address',
      key: 'full_address',
      pickedOptionValue: address.current,
      options: [...new Set(address.options)].map((text) => ({ value: text, viewValue: text })),
    },
    { label: 'Payment Method', key: 'payment_method', pickedOptionValue: payment.current, options: payment.options },
    {
      label: 'Subscription Period',
      key: 'limited_cycles',
      pickedOptionValue: subscription.limited_cycles ?? 0,
      options: [0, ...(plan.limited_cycle_options ?? [])].map((cycles) => ({
        value: cycles,
        viewValue: limitText(cycles, plan.cycle_friendly_name),
      })),
    },
    {
      label: 'Selected Plan',
      key: 'addon_ids',
      pickedOptionValue: plans.find(({ description }) => description === chosen)?.id,
      options: plans.map((addon) => ({
        value: addon.id,
        viewValue: [addon.description, addonPrice(addon, plan.cycle)].filter(Boolean).join(', '),
      })),
    },
  ];
  // The plan choice is dropped when there is nothing to choose. Picks are laid over with ??, so a
  // picked 0, which means no limit on the cycles, replaces a 3 in force instead of being passed
  // over as falsy.
  return choices
    .filter(({ key, options }) => key !== 'addon_ids' || options.length)
    .map((choice) => ({ ...choice, pickedOptionValue: picked[choice.key] ?? choice.pickedOptionValue }));
}

import { mayEmbed } from '../../shared/embedding-sites';
import {
  type PaymentData,
  WALLETS,
  type WalletPopupMessage,
  type WalletType,
  decodePaymentData,
  getTotalPrice,
  parseMessage,
  stripUnicode,
} from '../wallets/wallet-protocol';

/** The pop-up in which a wallet pays, as far as both processors share it. */
export interface WalletPage {
  readonly data: PaymentData;
  /** What is charged, as plain decimal text. */
  readonly total: string;
  /** Asks the checkout for what the processor's library needs. */
  askSession(): Promise<unknown>;
  showButton(button: HTMLElement): void;
  showError(text: string): void;
  /** Hands the payment to the checkout, which then closes this window. */
  sendResult(rawPayload: unknown, gatewayPayload: string): void;
}

/** Puts the button of a wallet on the page. Fails when there is none here. */
export type PrepareWallet = (page: WalletPage) => Promise<void>;

function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  className: string,
  ...content: readonly (string | Node)[]
): HTMLElementTagNameMap[Tag] {
  const made = document.createElement(tag);
  made.className = className;
  made.append(...content);
  return made;
}

/** Draws what is bought, all of it as plain text. */
function initPaymentData(data: PaymentData, cancel: () => void): HTMLElement {
  const title = `Complete Your Order from ${data.merchant_name ?? ''}`;
  document.title = title;
  const area = element('div', 'wallet-area', 'Loading...');
  area.setAttribute('role', 'status');
  const cancelButton = element('button', 'wallet-cancel', 'Cancel');
  cancelButton.type = 'button';
  cancelButton.addEventListener('click', cancel);
  const rows = data.price_descriptors.map(({ title: name, value }) =>
    element('div', 'wallet-row', element('dt', '', `${name}:`), element('dd', '', value)),
  );
  const terms = `By placing my order I agree to the Ostrel Inc. and ${data.site_name ?? ''} terms and conditions and the privacy policy.`;
  document.body.append(
    element('main', 'wallet-box', element('h1', '', title), element('dl', '', ...rows), area, cancelButton),
    element('footer', 'wallet-terms', terms),
  );
  return area;
}

export async function openWalletPage(wallets: Readonly<Record<WalletType, PrepareWallet>>): Promise<void> {
  const data = decodePaymentData(window.location.search);
  const opener = window.opener as Window | null;
  // Anybody could open this page with a shop and an amount of his own, and be paid.
  if (!data || !opener || !mayEmbed(data.origin)) {
    document.body.append(element('p', 'wallet-error', 'Please start your payment from the checkout of a store.'));
    return;
  }
  const send = (message: WalletPopupMessage) => opener.postMessage(JSON.stringify(message), data.origin);
  const area = initPaymentData(data, () => send({ type: 'cancel' }));
  window.addEventListener('pagehide', () => send({ type: 'closed' }));
  const showError = (text: string) => area.replaceChildren(element('p', 'wallet-error', text));

  const { wallet_type: type } = data;
  if (!Object.hasOwn(wallets, type)) return showError('Invalid wallet type was provided');
  const total = getTotalPrice(data.price_descriptors);
  if (!total) return showError('We don’t know the total of your order. Please close this window and try again.');
  try {
    await wallets[type]({
      data,
      total,
      showError,
      showButton: (button) => area.replaceChildren(button),
      askSession: () =>
        new Promise((resolve) => {
          window.addEventListener('message', ({ origin, source, data: text }) => {
            if (origin !== data.origin || source !== opener) return;
            const message = parseMessage(text);
            if (message?.type === 'gateway_client_token') resolve(message.data);
          });
          send({ type: 'ready' });
        }),
      sendResult(raw_payload, gateway_payload) {
        const nonce = btoa(stripUnicode(JSON.stringify({ type, raw_payload, gateway_payload })));
        area.replaceChildren('One moment…');
        send({ type, data: { result: { nonce } } });
      },
    });
  } catch {
    showError(`${WALLETS[type]} is not available here. Please choose another way to pay.`);
  }
}

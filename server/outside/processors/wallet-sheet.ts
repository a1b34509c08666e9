/** The sheets by which wallets ask their owners, and the buttons that open them. */
import { ask, askProcessor } from './card-frames';

/** Gives a token for exactly this payment, or nothing when the owner says no. */
export const askOwner = async (wallet: string, gateway: string, amount: string, shop: string) => {
  const isAgreed = await ask(wallet, `Pay $${amount} to ${shop} with Visa ending in 1881?`, 'Pay now', 'Not now');
  if (!isAgreed) return undefined;
  const body = { gateway, wallet: wallet.replace(' ', ''), amount: Number(amount) };
  return (await askProcessor<{ readonly token: string }>('wallets', body)).token;
};

export const walletButton = (wallet: string, act: (event: Event) => void): HTMLButtonElement => {
  const button = document.createElement('button');
  button.type = 'button';
  button.textContent = `Buy with ${wallet}`;
  button.style.cssText =
    'width:100%;min-height:48px;border:0;border-radius:8px;background:#000;color:#fff;font:500 17px system-ui;cursor:pointer';
  button.addEventListener('click', act);
  return button;
};

export const googlePayData = (token: string) => ({
  apiVersion: 2,
  apiVersionMinor: 0,
  email: 'shopper@pellworth.example',
  paymentMethodData: {
    type: 'CARD',
    description: 'Visa •••• 1881',
    info: { cardNetwork: 'VISA', cardDetails: '1881' },
    tokenizationData: { type: 'PAYMENT_GATEWAY', token },
  },
});

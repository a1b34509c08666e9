/** Stands in for Google's library by which a page signs people in. */
import { askAccount } from './social/ask-account';

interface Options {
  readonly client_id: string;
  readonly callback: (answer: { readonly credential: string }) => void;
}

let options: Options | undefined;

const signIn = async (): Promise<void> => {
  const credential = await askAccount('google', options?.client_id ?? '');
  // It says nothing about a visitor who changes his mind.
  if (credential) options?.callback({ credential });
};

const id = {
  initialize: (given: Options) => void (options = given),
  renderButton(place: HTMLElement, { width }: { readonly width: number }): void {
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = 'Continue with Google';
    button.style.cssText = `width:${width}px;max-width:100%;height:40px;border:1px solid #747775;border-radius:20px;background:#fff;color:#1f1f1f;font:500 14px system-ui;cursor:pointer`;
    button.addEventListener('click', () => void signIn());
    place.replaceChildren(button);
  },
  prompt: () => void signIn(),
};

Object.assign(window, { google: { accounts: { id } } });

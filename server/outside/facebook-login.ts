/** Stands in for Facebook's library by which a page signs people in. */
import { askAccount } from './social/ask-account';

type Answered = (answer: { status: string; authResponse?: { accessToken: string } }) => void;

let application = '';

const FB = {
  init({ appId }: { readonly appId: string }): void {
    application = appId;
  },
  login(answered: Answered): void {
    // No token still gets an answer, with status "unknown" and no authResponse, so the page isn't
    // left waiting.
    void askAccount('facebook', application).then((accessToken) =>
      answered(accessToken ? { status: 'connected', authResponse: { accessToken } } : { status: 'unknown' }),
    );
  },
};

const page = window as Window & { fbAsyncInit?: () => void };
Object.assign(page, { FB });
// FB has to be on the window first, because this hook is where pages call init.
page.fbAsyncInit?.();

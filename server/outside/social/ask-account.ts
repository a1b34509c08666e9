/** Asks the visitor who he is, in a window of the provider's own. Gives nothing when he closes it. */
export const askAccount = (provider: 'google' | 'facebook', client: string): Promise<string | undefined> =>
  new Promise((answer) => {
    const query = new URLSearchParams({ provider, client });
    const account = window.open(`/outside/social-accounts?${query}`, '_blank', 'popup,width=420,height=480');
    const listen = ({ source, origin, data }: MessageEvent<{ readonly token?: string }>): void => {
      if (source === account && origin === location.origin) end(data.token);
    };
    const watch = setInterval(() => {
      // Its last message may still be on the way.
      if (!account || account.closed) setTimeout(end, 200);
    }, 300);
    const end = (token?: string): void => {
      clearInterval(watch);
      window.removeEventListener('message', listen);
      answer(token);
    };
    window.addEventListener('message', listen);
  });

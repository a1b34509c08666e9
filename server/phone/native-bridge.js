// Stands in for the phone's plugins: it answers in a later turn, as they do, and remembers what it was asked for.
// The page's address chooses the phone, `?phone=ios`, `android` or `none`, and plugins that it lacks: `&lacks=push,share`.
(() => {
  const query = new URLSearchParams(location.search);
  const kind = query.get('phone') ?? 'android';
  // Leaves before anything is replaced, so the page has no bridge and keeps the browser's own
  // fetch.
  if (kind === 'none') return;

  const KEPT = 'sample-phone';
  /** What the phone knows while the app is closed. */
  const kept = JSON.parse(localStorage.getItem(KEPT) ?? '{}');
  // Changes go into the record in memory as well as into storage, so isCut and hasPermission see
  // them at once. A key set to undefined is dropped from the stored text, which is how a tapped
  // notification is forgotten.
  const keep = (changes) => localStorage.setItem(KEPT, JSON.stringify(Object.assign(kept, changes)));
  const calls = [];
  // A missing callback is passed over, so callers needn't check for one.
  const later = (act, ...answer) => void setTimeout(() => act?.(...answer));
  // Wraps an act so that its name is put down before it runs. Without an act the call is only put
  // down, and its values are not.
  const noted =
    (name, act) =>
    (...values) => {
      calls.push(name);
      return act?.(...values);
    };

  /** A dialog of the phone, not of the app. It answers with the place of the pressed button, and 0 without one. */
  const ask = (title, message, buttons, answer) => {
    const dialog = document.createElement('dialog');
    dialog.style.cssText = 'max-width: 280px; border: 0; border-radius: 12px; font: 16px/1.4 system-ui';
    const heading = Object.assign(document.createElement('strong'), { textContent: title });
    const text = Object.assign(document.createElement('p'), { textContent: message });
    dialog.append(heading, text);
    buttons.forEach((name, place) => {
      const button = Object.assign(document.createElement('button'), { type: 'button', textContent: name });
      button.style.cssText = 'min-height: 44px; margin-right: 8px; padding: 0 16px; font: inherit';
      button.onclick = () => dialog.close(String(place + 1));
      dialog.append(button);
    });
    // Buttons close the dialog with their place counted from 1. Escape gives no number, and a word
    // such as the scanner's “found” gives NaN; both become 0.
    dialog.onclose = () => {
      dialog.remove();
      later(answer, Number(dialog.returnValue) || 0);
    };
    document.body.append(dialog);
    dialog.showModal();
    // Handed back so that the scanner can close its camera itself.
    return dialog;
  };

  const openInBrowser = window.open.bind(window);
  /** The window of a provider in which somebody says who he is. Gives nothing when he closes it. */
  const askProvider = (provider, client) =>
    new Promise((answer) => {
      const account = openInBrowser(
        `/outside/social-accounts?${new URLSearchParams({ provider, client })}`,
        '_blank',
        'popup,width=420,height=480',
      );
      // Only a message from the window opened here counts. The promise settles once, so the
      // timer's later answer changes nothing after a token has come.
      addEventListener('message', ({ source, data }) => source === account && answer(data.token));
      // Looks every 300 ms whether the window is gone. The further 200 ms let a token arrive that
      // was sent just before closing; after that the answer is undefined. A blocked window is null
      // and ends the wait at the first look.
      const watch = setInterval(() => {
        if (account && !account.closed) return;
        clearInterval(watch);
        setTimeout(answer, 200);
      }, 300);
    });

  // The fetch used here is the browser's own, taken from window further down in this scope, so
  // being offline doesn't stop it. It can't be called before that line has run.
  const askProcessor = async (path, question) => {
    const headers = { 'content-type': 'application/json' };
    const answer = await fetch(`/outside/${path}`, { method: 'POST', headers, body: JSON.stringify(question) });
    return answer.json();
  };

  // Who is waiting for a notification, and for a barcode. A scan entry exists only while the
  // camera is open.
  const hear = { message: undefined, scan: undefined };
  // Until somebody has answered the question, Android counts as allowed and the others don't. A
  // stored false stays a no, since only a missing answer falls back.
  const hasPermission = () => kept.permission ?? kind === 'android';

  /** Without a line, only what lies on the phone can be loaded. */
  const isCut = (address) => kept.isOffline && /\/api\/v1\//.test(String(address));
  const { fetch } = window;
  // Takes a Request by its url and anything else as an address. When cut off it rejects with a
  // TypeError, as fetch does when the network fails.
  window.fetch = (request, options) =>
    isCut(request.url ?? request) ? Promise.reject(new TypeError('Failed to fetch')) : fetch(request, options);
  const { open } = XMLHttpRequest.prototype;
  // Opening can't report a lost connection, so the request is sent to a name under .invalid, which
  // is reserved and never resolves. It then fails on sending, by the usual error event.
  XMLHttpRequest.prototype.open = function (method, address, ...more) {
    return open.call(this, method, isCut(address) ? 'http://no-network.invalid/' : address, ...more);
  };

  const bridge = {
    platform: kind,
    device: { model: 'Sample 5', platform: kind === 'ios' ? 'iOS' : 'Android', version: '15', manufacturer: 'Nobody' },
    whenReady: later,
    splash: { hide: noted('splash.hide') },
    googleLogin: {
      disconnect: (success) => success('gone'),
      login: async ({ webClientId }, success, failure) => {
        const accessToken = await askProvider('google', webClientId);
        if (accessToken) success({ accessToken });
        else failure('the window was closed');
      },
    },
    facebookLogin: {
      // A closed window is still a success here, only with an undefined authResponse, so the app
      // has to look into the answer.
      login: async (_permissions, success) => {
        const accessToken = await askProvider('facebook', '100200300400500');
        success({ authResponse: accessToken && { accessToken } });
      },
    },
    exitApp: noted('exitApp', () => bridge.phone.onExit?.()),
    statusBar: {
      overlayWebView: noted('statusBar.overlayWebView'),
      setText: (shade) => calls.push(`statusBar.setText ${shade}`),
      setBackground: (colour) => calls.push(`statusBar.setBackground ${colour}`),
    },
    keyboard: { disableScroll: noted('keyboard.disableScroll'), hideAccessoryBar: noted('keyboard.hideAccessoryBar') },
    browser: {
      open(address, target, options) {
        calls.push(`browser.open ${address} ${target} ${options}`);
        // A hidden window is put down but not opened. The caller gets something to close in either
        // case.
        const opened = address && !options.includes('hidden=yes') ? openInBrowser(address, '_blank') : undefined;
        return { close: () => opened?.close() };
      },
    },
    scanner: {
      scan(_options, success) {
        // Closing the camera in any way clears the entry first. Cancel is button 1 and answers as
        // cancelled; a found barcode closes with another word, so it isn't reported as cancelled
        // too.
        const camera = ask('Camera', 'Hold a bottle before it.', ['Cancel'], () => {
          hear.scan = undefined;
          if (camera.returnValue === '1') success({ text: '', cancelled: true });
        });
        hear.scan = (text) => {
          camera.close('found');
          later(success, { text });
        };
      },
    },
    dialogs: {
      alert: (message, closed, title, button) => void ask(title, message, [button], () => closed()),
      confirm: (message, answer, title, buttons) => void ask(title, message, buttons, answer),
    },
    network: { isConnected: () => !kept.isOffline },
    push: {
      hasPermission: (answer) => later(answer, hasPermission()),
      askPermission: (answer) =>
        void ask('', 'The app would like to send you notifications.', ['Don’t allow', 'Allow'], (button) => {
          // “Allow” is the second button. Pressing the other one or leaving the dialog is stored
          // as a no.
          keep({ permission: button === 2 });
          answer(hasPermission());
        }),
      getToken: (success) => later(success, 'sample-push-token'),
      // Only the iPhone has this token; elsewhere the failure callback is called.
      getApnsToken: (success, failure) =>
        kind === 'ios' ? later(success, 'sample-apns-token') : later(failure, 'No such token'),
      onTokenRefresh: () => undefined,
      onApnsToken: () => undefined,
      // There is one listener, and a later one takes its place.
      onMessage: (success) => (hear.message = success),
      setBadgeNumber: (count) => calls.push(`push.setBadgeNumber ${count}`),
      clearAllNotifications: noted('push.clearAllNotifications'),
      unregister: (success) => later(success),
    },
    review: { open: noted('review.open', (_app, success) => later(success)) },
    cardEncryption: {
      async encryptCardFields({ cardNumber: number, expirationMonth, expirationYear, cvc: cvv }, success, failure) {
        // The year is cut to two digits: month 12 and year 2027 become 12/27.
        const card = { gateway: 'adyen', number, expiry: `${expirationMonth}/${expirationYear.slice(-2)}`, cvv };
        const { token } = await askProcessor('cards', card);
        // The token goes by the name encryptedCardNumber, under which the server looks for it with
        // this processor.
        if (token) success({ encryptedCardNumber: token });
        else failure('Please check the card number and the date.');
      },
    },
    applePay: {
      initialize: (token, success, failure) =>
        token.startsWith('sample-client-token') ? later(success) : later(failure, 'The authorization is not valid.'),
      paymentRequest({ itemName, paymentReceiver, amount, merchantIdentifier }, success, failure) {
        // The amount must be text with two decimals: “24.00” passes, “24” and “24.5” fail.
        if (!/^\d+\.\d\d$/.test(amount) || !merchantIdentifier) return later(failure, 'The request is not valid.');
        ask('Apple Pay', `${itemName} $${amount} to ${paymentReceiver}`, ['Cancel', 'Pay now'], async (button) => {
          if (button !== 2) return failure({ cancelled: true });
          // The agreed amount travels with the token, and the server compares it with the order's
          // total when it charges a wallet.
          const agreement = { gateway: 'braintree', wallet: 'ApplePay', amount: Number(amount) };
          success((await askProcessor('wallets', agreement)).token);
        });
      },
    },
    share: (message) => calls.push(`share ${message}`),
    shareBySms: (message, success) => (calls.push(`shareBySms ${message}`), later(success, 'OK')),
    shareByEmail: (message, subject) => calls.push(`shareByEmail ${subject}: ${message}`),
    navigation: { navigate: (address) => void (calls.push(`navigate ${address}`), ask('Navigation', address, ['OK'])) },
    cookies: {
      flushCookies: noted('cookies.flush', () => window.VornNet._doJSON('POST', 'sample_phone/cookies.json')),
    },
    analytics: {
      setEnabled: noted('analytics.setEnabled'),
      setUserId: noted('analytics.setUserId'),
      setCurrentScreen: noted('analytics.setCurrentScreen'),
      logEvent: noted('analytics.logEvent'),
    },
  };
  if (kind !== 'ios') delete bridge.applePay;
  // Plugins named in the address are taken away once all are built, so the app finds them
  // undefined. An unknown name does no harm.
  for (const name of query.get('lacks')?.split(',') ?? []) delete bridge[name];

  /** A tapped notification: the phone calls what the app has put into the table for the message's first action. */
  const openMessage = (message) => {
    // The actions come as JSON text or as a list, and both are accepted. A callback of
    // push.openProduct leads to the entry openProduct.
    const actions = typeof message.actions === 'string' ? JSON.parse(message.actions) : message.actions;
    const name = actions[0].callback.replace('push.', '');
    // After a start by a tap, the app may not have filled its table yet, so this looks every 50 ms
    // until the entry is there.
    const waiting = setInterval(() => {
      if (!Object.hasOwn(window.push ?? {}, name)) return;
      clearInterval(waiting);
      window.push[name]({ ...message, additionalData: { actions }, actions: undefined });
    }, 50);
  };

  const tell = (event) => document.dispatchEvent(new Event(event));
  // Adds to the same object instead of making another, which is how exitApp finds phone on it
  // later.
  window.ostrelNativeBridge = Object.assign(bridge, {
    calls,
    /** What its owner does with the phone. */
    phone: {
      onExit: undefined,
      pressBack: () => tell('backbutton'),
      setOffline(isOffline) {
        // Stored before the event goes out, so whatever the app loads in answer to it already
        // meets the new state.
        keep({ isOffline });
        tell(isOffline ? 'offline' : 'online');
      },
      // The app gets a copy, so its changes don't reach the message that the owner's page keeps
      // and may send again.
      receive: (message) => later(hear.message, structuredClone(message)),
      tap: openMessage,
      /** Says whether the camera was open. */
      scan: (barcode) => Boolean(hear.scan?.(barcode) ?? hear.scan),
    },
  });

  // The owner's page leaves a notification here when it is tapped while the app is closed. It is
  // forgotten before it is opened, so that loading the page again doesn't open it twice.
  if (kept.tapped) {
    const message = kept.tapped;
    keep({ tapped: undefined });
    openMessage(message);
  }
})();

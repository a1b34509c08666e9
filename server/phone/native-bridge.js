// The window of a provider in which somebody says who he is. Gives nothing when he closes it.
const askProvider = (provider, client) =>
  new Promise((answer) => {
    const query = new URLSearchParams({ provider, client });
    const account = open(`/outside/social-accounts?${query}`, '_blank', 'popup,width=420,height=480');
    addEventListener('message', ({ source, data }) => source === account && answer(data.token));
    const watch = setInterval(() => {
      if (account && !account.closed) return;
      clearInterval(watch);
      setTimeout(answer, 200);
    }, 300);
  });

// Stands in for the phone's plugins: it answers in a later turn, as they do, and remembers what it was asked for.
window.ostrelNativeBridge = {
  platform: 'android',
  device: { model: 'Sample 5', platform: 'Android', version: '15', manufacturer: 'Nobody' },
  calls: [],
  whenReady: (ready) => setTimeout(ready),
  splash: { hide: () => ostrelNativeBridge.calls.push('splash.hide') },
  googleLogin: {
    disconnect: (success) => success('gone'),
    login: async ({ webClientId }, success, failure) => {
      const accessToken = await askProvider('google', webClientId);
      if (accessToken) success({ accessToken });
      else failure('the window was closed');
    },
  },
  facebookLogin: {
    login: async (_permissions, success) => {
      const accessToken = await askProvider('facebook', '100200300400500');
      success({ authResponse: accessToken && { accessToken } });
    },
  },
  exitApp: () => ostrelNativeBridge.calls.push('exitApp'),
};

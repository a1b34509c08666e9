// Stands in for the phone's plugins: it answers in a later turn, as they do, and remembers what it was asked for.
window.ostrelNativeBridge = {
  platform: 'android',
  device: { model: 'Sample 5', platform: 'Android', version: '15', manufacturer: 'Nobody' },
  calls: [],
  whenReady: (ready) => setTimeout(ready),
  splash: { hide: () => ostrelNativeBridge.calls.push('splash.hide') },
  exitApp: () => ostrelNativeBridge.calls.push('exitApp'),
};

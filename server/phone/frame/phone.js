// The owner's side of the sample phone. The app runs in the frame; its plugins' stand-in does what is asked here.
const find = (selector) => document.querySelector(selector);
const frame = find('iframe');
const phone = find('.phone');
const [messages, phones, apps] = ['message', 'phone', 'app'].map((name) => find(`select[name=${name}]`));
const tray = find('ul');

const message = (title, text, params) => ({
  title,
  message: text,
  picture: '/pictures/banners/storefront.svg',
  notification_group_id: 'sample-campaign',
  actions: JSON.stringify([{ title: 'Have a look', callback: 'push.openProduct', params }]),
});
const MESSAGES = [
  message('Pinot Noir is back', 'Twelve cases, and no more this year.', { id: '6101' }),
  message('Riesling at Mill Park', 'Come and taste it on Friday.', { id: '6111', merchant_id: '4102' }),
];
messages.append(...MESSAGES.map(({ title }, place) => new Option(title, place)));

/** Nothing while the app is closed, or where a browser has no plugins. */
const inApp = () => (phone.classList.contains('closed') ? undefined : frame.contentWindow.ostrelNativeBridge?.phone);
const say = (text) => (find('[role=status]').textContent = text);
const post = (call, data = {}) =>
  fetch(`/api/v1/sample_phone/${call}.json`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ api_key: 'sample-store', ...data }),
  });

/** What the phone knows while the app is closed; the stand-in for its plugins reads it. */
const known = () => JSON.parse(localStorage.getItem('sample-phone') ?? '{}');
const keep = (changes) => localStorage.setItem('sample-phone', JSON.stringify({ ...known(), ...changes }));

function open() {
  phone.classList.remove('closed');
  frame.src = `/store_mobile.html?phone=${phones.value}`;
}

async function close() {
  phone.classList.add('closed');
  frame.src = 'about:blank';
  await post('closed');
}

async function tap(notice) {
  if (inApp()) return inApp().tap(notice);
  keep({ tapped: notice });
  open();
}

function send() {
  const notice = MESSAGES[messages.value];
  const line = document.createElement('li');
  const button = Object.assign(document.createElement('button'), { type: 'button', textContent: notice.title });
  button.onclick = () => {
    line.remove();
    void tap(notice);
  };
  line.append(button);
  tray.append(line);
  inApp()?.receive(notice);
}

function changeNetwork(button) {
  const isOffline = button.ariaPressed !== 'true';
  button.ariaPressed = String(isOffline);
  if (inApp()) inApp().setOffline(isOffline);
  else keep({ isOffline });
}

const ACTS = {
  open,
  close,
  send,
  back: () => inApp()?.pressBack(),
  network: changeNetwork,
  scan: () => say(inApp()?.scan('200000006111') ? '' : 'The camera is not open. The app’s menu has it under “Scan”.'),
};
for (const button of document.querySelectorAll('[data-do]')) {
  button.onclick = () => {
    say('');
    ACTS[button.dataset.do](button);
  };
}

// Leaving the app closes it, as far as its owner can see.
frame.onload = () => {
  if (inApp()) inApp().onExit = close;
};
phones.onchange = open;
apps.onchange = async () => {
  await post('app', { app: apps.value });
  localStorage.removeItem('current_merchant');
  open();
};
find('[data-do=network]').ariaPressed = String(Boolean(known().isOffline));
await post('app', { app: apps.value });
open();

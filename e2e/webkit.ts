/*
 * Drives a WebKit browser on a virtual screen by sending WebDriver commands over HTTP. Opening a
 * window starts the screen, then the driver, then a session, whose address every later command
 * begins with. Whatever may take a while to appear is tried again until it works or the time is
 * up. The session remembers which frame it is in, so calls have to be awaited one after another.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer, type AddressInfo } from 'node:net';

/** How the driver names an element of the page. */
type Element = Readonly<Record<string, string>>;

/** Long enough for a machine that is busy with all other journeys. */
const PATIENCE_MS = 60_000;
/**
 * Also the time over which an element must not have moved before it is used.
 */
const PAUSE_MS = 200;

/**
 * Brings the first element of that kind into view whose name begins with the pattern, in the dialog that has the focus.
 * Nobody can use what is switched off.
 */
const FIND = `const [kind, name] = arguments;
  const isShown = (element) => element.getClientRects().length > 0 && !element.matches(':disabled');
  const wordsOf = (ids) => ids && ids.split(' ').map((id) => document.getElementById(id)?.textContent).join(' ');
  const nameOf = (element) =>
    (wordsOf(element.getAttribute('aria-labelledby')) ?? element.getAttribute('aria-label') ??
      element.labels?.[0]?.textContent ?? element.textContent).replace(/\\s+/g, ' ');
  const room = document.activeElement?.closest('[role=dialog]') ?? document;
  const found = [...room.querySelectorAll(kind)].find((one) => isShown(one) && new RegExp('^' + name).test(nameOf(one).trim()));
  found?.scrollIntoView({ block: 'center', behavior: 'instant' });
  return found && { element: found, at: JSON.stringify(found.getBoundingClientRect()) }`;

/**
 * Labels count too, since a click on one reaches the control it belongs to.
 */
const CONTROLS = 'a, button, [role=button], label';

const pause = () => new Promise((resolve) => setTimeout(resolve, PAUSE_MS));

/**
 * The protocol wraps each answer in a value, which on failure holds the error and its message. A
 * POST needs a JSON object even when there is nothing to say, hence the empty ones passed in
 * below.
 */
async function command<T>(address: string, method: string, body?: object): Promise<T> {
  const signal = AbortSignal.timeout(PATIENCE_MS);
  const answer = await fetch(address, { method, body: body && JSON.stringify(body), signal });
  const { value } = (await answer.json()) as { value: T & { readonly error?: string; readonly message?: string } };
  if (!answer.ok) throw new Error(`${value.error}: ${value.message}`);
  return value;
}

/** Again until it works: what is not there yet, or moves, can't be clicked. */
async function patiently<T>(what: string, attempt: () => Promise<T | null | false>): Promise<T> {
  const end = Date.now() + PATIENCE_MS;
  for (let reason: unknown = 'it is not there'; ; await pause()) {
    // A failure is kept for the final message and counts as "not yet", like null or false. An
    // attempt therefore has to return something truthy to end the loop.
    const result = await attempt().catch((failure: unknown) => void (reason = failure));
    if (result) return result;
    if (Date.now() > end) throw new Error(`${what}: ${String(reason)}`);
  }
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  // The port must be let go before the driver can listen on it.
  server.close();
  return port;
}

/** A window of the engine that all iPhones have, driven through the plain interface that browsers share. */
export class WebKitWindow {
  private constructor(
    private readonly session: string,
    private readonly helpers: readonly ChildProcess[],
  ) {}

  static async open(): Promise<WebKitWindow> {
    const screen = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '1280x1024x24', '-nolisten', 'tcp']);
    // Xvfb picks a free display itself and writes its number once it is ready. An output of "99"
    // and a line break becomes ":99" for the driver.
    const [display] = (await once(screen.stdout, 'data')) as [Buffer];
    const port = await freePort();
    const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
      env: { ...process.env, DISPLAY: `:${display.toString().trim()}` },
      stdio: 'ignore',
    });
    const helpers = [driver, screen];
    const sessions = `http://127.0.0.1:${port}/session`;
    // The driver needs a moment before it listens, so refused connections are tried again. If it
    // never answers, no window exists that could be closed, and both processes have to be ended
    // here.
    const { sessionId } = await patiently('WebKit starts', () =>
      command<{ sessionId: string }>(sessions, 'POST', { capabilities: {} }),
    ).catch((failure: unknown) => {
      for (const helper of helpers) helper.kill();
      throw failure;
    });
    const opened = new WebKitWindow(`${sessions}/${sessionId}`, helpers);
    await command(`${opened.session}/window/rect`, 'POST', { width: 390, height: 844 });
    return opened;
  }

  goto(url: string): Promise<unknown> {
    return command(`${this.session}/url`, 'POST', { url });
  }

  find(name: string): Promise<unknown> {
    return patiently(`Find "${name}"`, () => this.run(FIND, CONTROLS, name));
  }

  click(name: string): Promise<unknown> {
    return this.use(CONTROLS, name, 'click', {});
  }

  async type(name: string, text: string): Promise<void> {
    // A frame of another host lets nobody but its visitor focus a field.
    await this.use('input', name, 'click', {});
    await this.use('input', name, 'value', { text });
  }

  see(text: string): Promise<unknown> {
    // innerText follows text-transform, so a heading styled in capitals arrives in capitals. Both
    // sides are lowered for that. The text is taken literally here, unlike the patterns of find
    // and click.
    const script = 'return document.body.innerText.toLowerCase().includes(arguments[0])';
    return patiently(`See "${text}"`, () => this.run<boolean>(script, text.toLowerCase()));
  }

  run<T>(script: string, ...args: readonly unknown[]): Promise<T> {
    return command<T>(`${this.session}/execute/sync`, 'POST', { script, args });
  }

  async picture(): Promise<Buffer> {
    return Buffer.from(await command<string>(`${this.session}/screenshot`, 'GET'), 'base64');
  }

  async close(): Promise<void> {
    // The processes must end even if the session is already gone.
    await command(this.session, 'DELETE').catch(() => undefined);
    for (const helper of this.helpers) helper.kill();
  }

  async inFrame(selector: string, act: () => Promise<unknown>): Promise<void> {
    const script = 'return document.querySelector(arguments[0])';
    const id = await patiently(`Find ${selector}`, () => this.run<Element | null>(script, selector));
    // From here until the return to the parent, every command sees the frame's document only.
    await command(`${this.session}/frame`, 'POST', { id });
    await act();
    await command(`${this.session}/frame/parent`, 'POST', {});
  }

  private use(kind: string, name: string, action: string, how: object): Promise<unknown> {
    let before: string | undefined;
    return patiently(`${action} "${name}"`, async () => {
      // An element's place is compared with that of the attempt before, so at least two are
      // needed: tops of 300, 280 and 280 lead to a click on the third. When nothing is found
      // twice, both places are undefined and equal, which is why found is checked as well.
      const found = await this.run<{ element: Element; at: string } | null>(FIND, kind, name);
      // A click on what still slides in, or is pushed aside, lands elsewhere.
      const isStill = found?.at === before;
      before = found?.at;
      if (!found || !isStill) return false;
      // The reference is an object with a single entry, whose value is the element's id.
      await command(`${this.session}/element/${Object.values(found.element)[0]}/${action}`, 'POST', how);
      return true;
    });
  }
}

import { plainData } from '../../shared/plain-data';
import type { Sender } from '../../shared/window';
import { sdkNamespace } from '../namespace';
import { error_log, generateUniqueId, log } from '../utilities/values';
import { isTrusted, knownWindow, parentOrigin, presentFrames, readerOf } from './trust';

export type MessageListener = (data: unknown, sender: Sender) => unknown;

export interface MessageBus {
  addListener(type: string, callback: MessageListener): void;
  /** Takes away all listeners of the type, whoever added them. */
  removeListener(type: string): void;
  /**
   * @param sameFrame whether the message is for this window only
   * @param target the one frame that it is for
   */
  post(type: string, data?: unknown, sameFrame?: boolean, target?: Window | null): void;
}

interface Message {
  readonly type: string;
  readonly data: unknown;
}

const PREFIX = 'ostrel:';

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;

/** In any letter case and place, as ever; nearly always in small letters at the beginning. */
const prefixIn = (type: string): number => (type.startsWith(PREFIX) ? 0 : type.toLowerCase().indexOf(PREFIX));

function copyOf(message: Message): Message {
  try {
    return structuredClone(message);
  } catch {
    return plainData(message);
  }
}

/** A call without an argument tells nothing but its name, so whoever embeds this page may hear it. */
const tellsNothing = ({ data }: Message): boolean =>
  data === undefined ||
  (isRecord(data) && Object.entries(data).every(([key, value]) => key === 'request_id' || value === undefined));

/**
 * The one channel between the windows of a merchant's page. A window that injected frames talks to those; any other one
 * talks to its parent; the phone app, all in one window, talks to itself.
 */
export function createMessageBus(): MessageBus {
  const id = `[${generateUniqueId()}] -> `;
  const listeners = new Map<string, readonly MessageListener[]>();
  const heldForParent: Message[] = [];
  const { parent } = window;

  /** Every message passes here several times, so a text is only put together when somebody reads it. */
  const trace = (text: string, type = ''): void => {
    if (sdkNamespace()['debug']) log(id + text + type);
  };

  /** The origin that may read the message; nothing when the message can't go there yet. */
  function readerIn(target: Window | null, message: Message): string | undefined {
    // The own origin, also on pages opened from local files, which have none.
    if (target === window) return '/';
    if (target === parent) {
      // Until the parent is known as a listed site, it gets no data.
      const origin = parentOrigin() ?? (tellsNothing(message) ? '*' : undefined);
      if (!origin) heldForParent.push(copyOf(message));
      return origin;
    }
    return readerOf(target);
  }

  function receive(event: MessageEvent<unknown>): void {
    const message = event.data;
    if (!isRecord(message) || typeof message['type'] !== 'string' || !message['type']) return;
    const start = prefixIn(message['type']);
    // Read once: the browser makes each of them anew.
    const sender = { source: event.source as Window, origin: event.origin };
    if (start < 0 || !isTrusted(sender)) return trace('Received suspicious message, ignoring:');
    const type = message['type'].slice(start + PREFIX.length);
    trace('Received message: ', type);

    const embedder = heldForParent.length ? knownWindow(parent) : undefined;
    if (embedder) for (const held of heldForParent.splice(0)) parent.postMessage(held, embedder.origin);

    const { data } = message;
    const callbacks = listeners.get(type);
    if (!callbacks) return trace('The message type is not registered, ignoring');
    const isOwn = sender.source === window;
    for (const callback of callbacks) {
      if (isRecord(data) && data['request_id']) data['same_frame'] = isOwn;
      callback(data, sender);
    }
  }

  window.addEventListener('message', receive);

  return {
    addListener(type, callback) {
      const others = listeners.get(type);
      listeners.set(type, others ? [...others, callback] : [callback]);
      trace('Set callback for message: ', type);
    },
    removeListener(type) {
      listeners.delete(type);
      trace('Deleted the callback for message: ', type);
    },
    /** Sends from here, because the browser notes the whole stack with each message: functions in between cost time. */
    post(type, data, sameFrame, only) {
      const message = { type: PREFIX + type, data };
      const present = sameFrame ? [] : presentFrames();
      const frames = only && !sameFrame ? [only] : present;
      for (const target of frames.length ? frames : [sameFrame ? window : parent]) {
        try {
          const origin = readerIn(target, message);
          if (!origin) continue;
          try {
            target!.postMessage(message, origin);
          } catch {
            // Values that windows can't copy, such as functions, stay behind.
            target!.postMessage(plainData(message), origin);
          }
        } catch (failure) {
          if (!frames.length) throw failure;
          error_log(`${id}Failed sending the message to the frame:`, failure);
        }
      }
      trace('Sent message: ', type);
    },
  };
}

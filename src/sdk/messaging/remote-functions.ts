import { isMainWindow } from '../../shared/page-elements';
import type { Sender } from '../../shared/window';
import { sdkNamespace } from '../namespace';
import { error_log, generateUniqueId, log } from '../utilities/values';
import { holdBack, letGo } from './held-calls';
import type { MessageBus } from './message-bus';

const REQUEST_SUFFIX = '_request';
const RESPONSE_SUFFIX = '_response';
const ERROR_SUFFIX = '_error';

interface RemoteRequest {
  readonly inner_data?: unknown;
  readonly request_id: string;
  readonly same_frame?: boolean;
}

type Spy = (data: unknown) => unknown;

/** Serves a call. A promise is awaited; its failure reaches the caller as it is, so reject with a plain record. */
export type RemoteHandler = (data: never, sender: Sender) => unknown;

export interface RemoteFunctionModule {
  readonly functions: Readonly<Record<string, { readonly name: string; call: RemoteCall }>>;
  readonly RemoteFunction: new (name: string) => { readonly name: string; call: RemoteCall };
  /**
   * @param sameFrame whether the function is served in this window instead of another one
   * @param target the one frame that is asked; without it, all of them are
   */
  call<R = unknown>(name: string, data?: unknown, sameFrame?: boolean, target?: Window | null): Promise<R>;
  /** @param sameFrame whether callers in this window get their answer within it */
  register(name: string, handler: RemoteHandler, sameFrame?: boolean): void;
  /** Answers here what all windows of the page ask, this one too, in place of passing it on. */
  serve(name: string, handler: RemoteHandler): void;
  /** Tells of every call that this window makes. */
  onCall(name: string, callback: Spy): void;
  /** A function without arguments that calls the one of another window. */
  asRemoteFunction(name: string): () => Promise<unknown>;
  /** Passes calls of this name on, to the frames of this page or to its parent, with their outcome. */
  defineForwarder(name: string): void;
}

type RemoteCall = (data?: unknown, sameFrame?: boolean, target?: Window | null) => Promise<unknown>;

/** A page on top that has no frames would only ask itself, again and again. */
const canRelay = (): boolean => !isMainWindow() || Boolean(sdkNamespace().iframes?.length);

/**
 * What a handler gives for a call that is not meant for it: the first answer counts, so an empty one would win over that
 * of whoever is meant.
 */
export const noAnswer = (): Promise<never> => new Promise(() => undefined);

/** Named operations that one window offers and every other window of the page can call. */
export function createRemoteFunctions(bus: MessageBus): RemoteFunctionModule {
  const spies = new Map<string, Spy[]>();

  class RemoteFunction {
    constructor(readonly name: string) {}

    call(data?: unknown, sameFrame?: boolean, target?: Window | null): Promise<unknown> {
      for (const spy of spies.get(this.name) ?? []) {
        try {
          spy(data);
        } catch {
          // A spy must not disturb the call that it watches.
        }
      }
      log(`Calling the function '${this.name}' with:`, data);

      const id = generateUniqueId();
      const success = `${this.name}${RESPONSE_SUFFIX}_${id}`;
      const failure = success + ERROR_SUFFIX;
      const type = this.name + REQUEST_SUFFIX;
      const request = { inner_data: data, request_id: id };
      let fail!: (reason: unknown) => void;
      const answer = new Promise((resolve, reject) => {
        const settleWith = (settle: (value: unknown) => void) => (value: unknown) => {
          settle(value);
          bus.removeListener(success);
          bus.removeListener(failure);
          letGo(pending);
        };
        fail = settleWith(reject);
        bus.addListener(success, settleWith(resolve));
        bus.addListener(failure, fail);
      });
      const pending = { name: this.name, data, send: () => bus.post(type, request), fail };
      // Only what the inner frame may have to answer waits for it.
      if (!sameFrame && !target && holdBack(pending)) return answer;
      try {
        bus.post(type, request, sameFrame, target);
      } catch (reason) {
        fail(reason);
      }
      return answer;
    }
  }

  const served = new Set<string>();
  const functions = Object.create(null) as Record<string, RemoteFunction>;

  const call: RemoteFunctionModule['call'] = <R>(
    name: string,
    data?: unknown,
    sameFrame?: boolean,
    target?: Window | null,
  ) => (functions[name] ??= new RemoteFunction(name)).call(data, sameFrame || served.has(name), target) as Promise<R>;

  /** A handler that throws answers an empty success: merchants' pages count on it. A rejected promise is a failure. */
  function register(name: string, handler: RemoteHandler, sameFrame = false): void {
    bus.addListener(name + REQUEST_SUFFIX, (data, sender) => {
      const request = data as RemoteRequest;
      const success = `${name}${RESPONSE_SUFFIX}_${request.request_id}`;
      const isLocal = sameFrame && request.same_frame;
      let result: unknown;
      try {
        result = handler(request.inner_data as never, sender);
      } catch (failure) {
        error_log(`An error was raised in '${name}':`, failure);
      }
      Promise.resolve(result).then(
        (value) => bus.post(success, value, isLocal),
        (reason) => bus.post(success + ERROR_SUFFIX, reason, isLocal),
      );
    });
  }

  return {
    functions,
    RemoteFunction,
    call,
    register,
    serve(name, handler) {
      served.add(name);
      bus.removeListener(name + REQUEST_SUFFIX);
      register(name, handler, true);
    },
    onCall(name, callback) {
      spies.set(name, [...(spies.get(name) ?? []), callback]);
    },
    asRemoteFunction: (name) => () => call(name),
    defineForwarder(name) {
      register(name, (data) => (canRelay() ? call(name, data) : noAnswer()));
    },
  };
}

/** The remote functions of this window, whichever copy of the widget layer published them last. */
export function remoteFunctions(): RemoteFunctionModule {
  const published = sdkNamespace().utils?.remote_function;
  if (!published) throw new Error('The remote functions must be installed first');
  return published;
}

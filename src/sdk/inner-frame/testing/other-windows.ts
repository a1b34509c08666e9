import type { RemoteFunctionModule, RemoteHandler } from '../../messaging';
import { sdkNamespace } from '../../namespace';

export interface OtherWindows {
  /** Calls that this window made, with their data. */
  readonly calls: (readonly [name: string, data?: unknown, sameFrame?: boolean])[];
  /** What another window gets when it calls this one. */
  ask(name: string, data?: unknown): Promise<unknown>;
}

/** Stands in for the rest of a merchant's page: answers this window's calls, and calls what it serves. */
export function otherWindows(answer: (name: string, data: unknown) => unknown = () => undefined): OtherWindows {
  const handlers = new Map<string, RemoteHandler>();
  const calls: OtherWindows['calls'] = [];
  const call = async (...request: (typeof calls)[number]) => {
    calls.push(request);
    return answer(request[0], request[1]);
  };
  const remote: Partial<RemoteFunctionModule> = {
    register: (name, handler) => void handlers.set(name, handler),
    call: call as RemoteFunctionModule['call'],
    asRemoteFunction: (name) => () => call(name),
  };
  (sdkNamespace().utils ??= {}).remote_function = remote as RemoteFunctionModule;
  return {
    calls,
    ask: async (name, data) => handlers.get(name)!(data as never, { source: window, origin: location.origin }),
  };
}

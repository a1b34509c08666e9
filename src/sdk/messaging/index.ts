import { sdkNamespace } from '../namespace';
import { Iframe } from './frames';
import { createMessageBus } from './message-bus';
import { createRemoteFunctions, type RemoteFunctionModule } from './remote-functions';

export { noAnswer, remoteFunctions, type RemoteFunctionModule, type RemoteHandler } from './remote-functions';

/** Lets this window inject frames of the widget layer. The inner frame itself has none and leaves this out. */
export function installFrames(): void {
  const namespace = sdkNamespace();
  namespace.Iframe = Iframe;
  namespace.iframes ??= [];
}

/**
 * Gives this window its bus and its remote functions. A second copy of the script makes its own; what was registered
 * with the first one goes on working.
 */
export function installMessaging(): RemoteFunctionModule {
  const utilities = (sdkNamespace().utils ??= {});
  utilities.messages = createMessageBus();
  utilities.remote_function = createRemoteFunctions(utilities.messages);
  return utilities.remote_function;
}

import { installPageLayer, publishObjectLayer, sdkNamespace } from '../sdk';
import { PaymentMethod } from '../shared/payment-method';
import { serveCustomer } from './providers/page-customer';
import { publishWidgets } from './publish';
import { startFromTag } from './start-from-tag';

// Older phone apps and the widgets refer to these while they load.
publishObjectLayer({ PaymentMethod });
installPageLayer(['__loadOuterStorageInitialized', '__loadOuterConfigInitialized']);

// Loaded twice, the first widgets stay: they know what stands on the page already.
if (!sdkNamespace()['BaseWidget']) {
  publishWidgets();
  serveCustomer();
  startFromTag();
}

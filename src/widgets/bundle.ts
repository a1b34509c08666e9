import { installPageLayer, publishObjectLayer } from '../sdk';
import { PaymentMethod } from '../shared/payment-method';
import { publishWidgets } from './publish';

// Older phone apps and the widgets refer to these while they load.
publishObjectLayer({ PaymentMethod });
installPageLayer();
publishWidgets();

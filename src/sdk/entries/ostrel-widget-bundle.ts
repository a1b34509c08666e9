import { PaymentMethod } from '../../shared/payment-method';
import { installPageLayer } from '../loader/page-layer';
import { publishObjectLayer } from '../rest-client/objects/object-layer';

// Older phone apps and the widgets refer to these while they load.
publishObjectLayer({ PaymentMethod });
installPageLayer();

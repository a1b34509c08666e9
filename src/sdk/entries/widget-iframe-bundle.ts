/*
 * Sets up the inner frame's window: utilities and messaging first, then the client with its
 * objects, and last the start that receives this client.
 */
import { PaymentMethod } from '../../shared/payment-method';
import { startInnerFrame } from '../inner-frame/start';
import { installMessaging } from '../messaging';
import { Customer } from '../rest-client/objects/customer';
import { publishObjectLayer } from '../rest-client/objects/object-layer';
import { Search } from '../rest-client/objects/search';
import { publishRestClient } from '../rest-client/vorn-net';
import { installUtilities } from '../utilities/sdk-utilities';

installUtilities();
installMessaging();
const client = publishRestClient();
// The objects add to the published client, so this has to come after it is published and before
// the frame starts with it.
publishObjectLayer({ Customer, Search, PaymentMethod });
startInnerFrame(client);

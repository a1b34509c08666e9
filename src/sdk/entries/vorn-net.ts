import { PaymentMethod } from '../../shared/payment-method';
import { installInnerFrameAccess } from '../inner-frame/access';
import { sendThroughInnerFrame } from '../inner-frame/client-roads';
import { installPositionStubs } from '../inner-frame/position-stubs';
import { installFrames, installMessaging } from '../messaging';
import { Customer } from '../rest-client/objects/customer';
import { publishObjectLayer } from '../rest-client/objects/object-layer';
import { Search } from '../rest-client/objects/search';
import { publishRestClient } from '../rest-client/vorn-net';
import { installStyle } from '../style/install-style';
import { installUtilities } from '../utilities/sdk-utilities';

// The order matters: the objects add the cart dispatcher to the client, and other modules add theirs to the utilities.
installUtilities();
installFrames();
installMessaging();
installInnerFrameAccess();
installStyle();
installPositionStubs();
sendThroughInnerFrame(publishRestClient());
publishObjectLayer({ Customer, Search, PaymentMethod });

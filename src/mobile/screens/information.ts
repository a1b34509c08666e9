/** Taken one by one: who loads a whole room gets everything that others may use of it. */
export { AboutPageComponent, SystemDownPageComponent } from '../../engagement';
export { FulfillmentPolicyComponent } from '../../locations';

/*
 * Publishes the cart's module name and starts nothing itself.
 */
import { publishModule } from '../../shared/page-modules';

publishModule('ostrelCart');

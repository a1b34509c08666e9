/*
 * Publishes the module's name first, then starts the framed page of that name without waiting for
 * it.
 */
import { publishModule } from '../../shared/page-modules';
import { startFramedPage } from '../inner-frame/start-framed-page';

publishModule('ostrelMultiStorePicker');
void startFramedPage('ostrelMultiStorePicker');

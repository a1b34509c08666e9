import { startFramedPage } from '../inner-frame/start-framed-page';

void startFramedPage('ostrelCart');

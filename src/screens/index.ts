export { elementScreen } from './element-screen';
export { screen, type Params, type State } from './state';
export { openScreens } from './open-screens';
export { States } from './states';
export { ScreenHistory } from './screen-history';
export { OPEN_SCREEN, ScreenOutletComponent } from './screen-outlet.component';
export { SideMenu, SideMenuComponent } from './side-menu.component';
export { BaseWidgetController } from './widget/base-widget-controller';
export { InitializationParamsService } from './widget/initialization-params.service';

export { BottomMenuComponent } from './bottom-menu.component';
export { SideMenuContentComponent } from './side-menu-content.component';

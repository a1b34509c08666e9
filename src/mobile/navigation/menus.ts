import { Injectable, computed, signal } from '@angular/core';

/** A line of a menu. Its name is its place in the menu and, mostly, the screen that it opens. */
export interface MenuItem {
  readonly name: string;
  readonly title: string;
  /** Classes of the icon kit, as the server names pictures. */
  readonly icon: string;
  readonly show: boolean;
  readonly active: boolean;
  readonly divider: boolean;
  readonly position: number;
  readonly params: Readonly<Record<string, unknown>>;
}
export type MenuTable = Readonly<Record<string, MenuItem>>;
/** By the names of the lines. */
type MenuChanges = Readonly<Record<string, Partial<MenuItem>>>;

/** What a menu of the app offers: the app's own lines, until the store's configuration has brought others. */
class MenuItems {
  private readonly table = signal<MenuTable>({});
  private readonly ofStore = signal<MenuChanges>({});
  private readonly shown = computed<MenuTable>(() =>
    Object.fromEntries(
      Object.entries(this.table()).map(([name, item]) => [name, { ...item, ...this.ofStore()[name] }]),
    ),
  );

  getAllSideMenus(): MenuTable {
    return this.shown();
  }

  /** What is different while the app shows a store. It goes with that store. */
  followStore(changes: MenuChanges): void {
    this.ofStore.set(changes);
  }

  updateMenuItems(table: MenuTable): void {
    this.table.set(table);
  }

  changeTabData<K extends keyof MenuItem>(name: string, key: K, value: MenuItem[K]): void {
    this.table.update((table) => {
      const item = Object.hasOwn(table, name) ? table[name] : undefined;
      return item ? { ...table, [name]: { ...item, [key]: value } } : table;
    });
  }

  showTab(name: string): void {
    this.changeTabData(name, 'show', true);
  }

  hideTab(name: string): void {
    this.changeTabData(name, 'show', false);
  }
}

@Injectable({ providedIn: 'root' })
export class SideMenuService extends MenuItems {}

@Injectable({ providedIn: 'root' })
export class BottomMenuService extends MenuItems {}

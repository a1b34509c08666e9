import { LOGIN_PAGE, onStoreSite } from '../../shared/store-pages';

/** What keeps a store from ordering that the distributor doesn't know yet. The login has the check, also once signed in. */
export const unlinkedStore = () => ({
  text: 'Your store is not linked to the distributor yet.',
  way: { text: 'Verify your store', address: onStoreSite(LOGIN_PAGE) },
});

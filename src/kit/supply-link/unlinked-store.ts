import { LOGIN_PAGE, onStoreSite } from '../../shared/store-pages';

/** What keeps a store from ordering that the distributor doesn't know yet. Who is signed in finds the check at the login. */
export const unlinkedStore = () => ({
  text: 'Your store is not linked to the distributor yet.',
  way: { text: 'Verify your store', address: onStoreSite(LOGIN_PAGE) },
});

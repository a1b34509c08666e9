import type { ListedUser } from '../../core/rest/answers';

/** What a list says of a user, whoever has asked for it. */
export const shownFields = (user: ListedUser) => ({
  name: user.user_name || user.name || '',
  email: user.user_email || user.email || '',
  phone: user.user_phone || user.phone_number || '',
  role: user.user_role_name || user.role || '',
});

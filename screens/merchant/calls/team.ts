import { count, recordOf, words } from '../../../api/fields';

export type StaffMember = ReturnType<typeof toStaff>;
export type StaffInvite = ReturnType<typeof toInvite>;

export const toStaff = recordOf({
  id: count('id'),
  name: words('name'),
  /** "owner". Anybody else is on the team. */
  role: words('role'),
  /** "invited" until they accept. */
  state: words('state'),
  phoneMasked: words('phone_masked'),
});

export const toInvite = recordOf({
  id: count('id'),
  merchant: words('merchant'),
  category: words('category'),
  invitedBy: words('invited_by'),
});

import { numberFrom, recordOf, textFrom } from '@/api/fields';

export type StaffMember = ReturnType<typeof toStaff>;
export type StaffInvite = ReturnType<typeof toInvite>;

export const toStaff = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  /** "owner". Anybody else is on the team. */
  role: textFrom('role'),
  /** "invited" until they accept. */
  state: textFrom('state'),
  phoneMasked: textFrom('phone_masked'),
});

export const toInvite = recordOf({
  id: numberFrom('id'),
  merchant: textFrom('merchant'),
  category: textFrom('category'),
  invitedBy: textFrom('invited_by'),
});

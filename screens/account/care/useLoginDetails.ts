import { useCached } from '@/member-frame/kit/useCached';
import { useAuth } from '@/services/auth';
import { readProfile } from '@/services/me';
import { text } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { emailIn } from './emailIn';

/**
 * Returns the member's email address and phone number. The address may have changed since they
 * signed in.
 */
export function useLoginDetails() {
  const { user } = useAuth();
  const { data: profile } = useCached(
    'settings-profile',
    () => readProfile().then(requireReply),
    [],
  );
  return {
    email: emailIn(profile?.email, user?.email),
    phone: text(profile?.phone) || user?.phone || '',
    /** Members who joined by phone or with another service may have no password. */
    hasPassword: profile?.has_password !== false,
  };
}

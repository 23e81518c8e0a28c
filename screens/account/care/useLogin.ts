import { useCached } from '../../../member-frame/kit/useCached';
import { useAuth } from '../../../services/auth';
import { readProfile } from '../../../services/me';
import { text } from '../../../utils/json';
import { answered } from '../../../utils/reply';
import { addressIn } from './addressIn';

/** Where the member is reached: a link in a mail may have changed that since they came in. */
export function useLogin() {
  const { user } = useAuth();
  const { data: profile } = useCached('settings-profile', () => readProfile().then(answered), []);
  return {
    email: addressIn(profile?.email, user?.email),
    phone: text(profile?.phone) || user?.phone || '',
    /** Members who joined by phone or by another service may have none. */
    hasPassword: profile?.has_password !== false,
  };
}

/*
 * Holds what the payout form collects, checks it, and turns it into a withdrawal request. Both
 * functions branch on the method and treat anything other than bank or PayPal, even an unset one,
 * as mobile money.
 */
import type { CashSource } from '@/member-frame/data/cash';
import { isEmail } from '@/utils/typed';
import type { WithdrawalRequest } from './useWithdrawal';

/** Where the money goes. What the member typed for one method is kept if they switch to another. */
export interface Details {
  method?: 'mobile' | 'bank' | 'paypal';
  /** Undefined until the member types a number. */
  phone?: string;
  bank: string;
  account: string;
  routing: string;
  holder: string;
  email: string;
}

export const NO_DETAILS: Details = { bank: '', account: '', routing: '', holder: '', email: '' };

/**
 * Returns the message to show, or undefined if the details will do. The phone is passed in
 * separately and needs at least 9 characters: '0712345678' has 10 and passes, '07123456' has 8 and
 * fails.
 */
export function problemOf(details: Details, phone: string): string | undefined {
  const { method, bank, account, holder, email } = details;
  if (method === 'bank') return bank && account && holder ? undefined : 'Fill in all bank details';
  if (method === 'paypal') return isEmail(email.trim()) ? undefined : 'Enter valid PayPal email';
  return phone.length >= 9 ? undefined : 'Enter valid phone number';
}

export function toRequest(
  amount: number,
  source: CashSource | '',
  phone: string,
  { method, bank, account, holder, email }: Details,
): WithdrawalRequest {
  const request = { amount, source, phone };
  if (method === 'bank') {
    const bankDetails = { bank_name: bank, bank_account: account, bank_holder: holder };
    return { ...request, details: { method, ...bankDetails } };
  }
  // Trimmed just as in problemOf, so the address sent is the one that was checked.
  if (method === 'paypal') return { ...request, details: { method, paypal_email: email.trim() } };
  return { ...request, details: { method: 'mobile' } };
}

import type { ReactNode } from 'react';
import { Async } from '@/member-frame/kit/Async';
import { Button } from '@/member-frame/kit/Button';
import { EmptyState } from '@/member-frame/kit/states';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import type { Navigate } from '@/utils/routes';
import { WorkspaceError } from './calls';

/** What a load returns if the member may not see the page. */
export const NOT_MERCHANT = 'not_merchant';

type Reason = typeof NOT_MERCHANT | 'owner_only';

/** Why the latest load returned `NOT_MERCHANT`. */
let latestReason: Reason = NOT_MERCHANT;

const isReason = (code: string): code is Reason => code === NOT_MERCHANT || code === 'owner_only';

/** Returns `NOT_MERCHANT` if the server says that the member may not see the page. */
export async function orNotMerchant<T>(reply: Promise<T>): Promise<T | typeof NOT_MERCHANT> {
  try {
    const result = await reply;
    latestReason = NOT_MERCHANT;
    return result;
  } catch (error) {
    if (!(error instanceof WorkspaceError) || !isReason(error.code)) throw error;
    latestReason = error.code;
    return NOT_MERCHANT;
  }
}

/** Tells the member why they can't see a page, and where to go instead. */
export function NotMerchant({ onNavigate }: { onNavigate: Navigate }) {
  if (latestReason === 'owner_only') {
    return (
      <EmptyState
        icon="lock-closed-outline"
        title="This is for the shop owner"
        hint="Staff run orders and listings. Money, offers and store settings stay with the owner."
        action={
          <Button title="Back to dashboard" onPress={() => onNavigate('merchant-dashboard')} />
        }
      />
    );
  }
  return (
    <EmptyState
      icon="storefront-outline"
      title="This is for Brivano merchants"
      hint="Apply to sell on Brivano. Once your shop is approved, you manage it here."
      action={<Button title="Sell on Brivano" onPress={() => onNavigate('merchant-apply-intro')} />}
    />
  );
}

interface WorkspaceAsyncProps<T> {
  load: AsyncState<T | typeof NOT_MERCHANT>;
  onNavigate: Navigate;
  children: (data: NonNullable<T>) => ReactNode;
}

/** `Async` for data that was loaded with `orNotMerchant`. */
export function WorkspaceAsync<T>({ load, onNavigate, children }: WorkspaceAsyncProps<T>) {
  return (
    <Async load={load}>
      {(data) => (data === NOT_MERCHANT ? <NotMerchant onNavigate={onNavigate} /> : children(data))}
    </Async>
  );
}

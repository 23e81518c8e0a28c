import { type ReactNode, useRef } from 'react';
import { Screen } from '@/member-frame/kit';
import { leavePage } from '@/member-frame/kit/forms/useLeave';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { type StoreProfile, WorkspaceError, workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import type { ScreenProps } from '@/utils/routes';
import { sameContent } from '@/utils/same';

interface StorePageProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  title: string;
  sub: string;
  /** Renders the form. `refresh` loads the shop again. */
  children: (store: StoreProfile, refresh: () => void) => ReactNode;
}

/** A page on which the owner changes the shop. Its form starts again when the shop has changed. */
export function StorePage({ title, sub, onNavigate, onBack, children }: StorePageProps) {
  const latest = useRef<{ store: StoreProfile; version: number }>(undefined);
  const loadStore = async () => {
    const store = await orNotMerchant(loadOwnStore());
    if (store === NOT_MERCHANT) return store;
    const { version = 0 } = latest.current ?? {};
    const isSame = sameContent(latest.current?.store, store);
    latest.current = { store, version: isSame ? version : version + 1 };
    return latest.current;
  };
  const load = useAsync(loadStore, [], { isForm: true });
  return (
    <Screen
      title={title}
      sub={sub}
      onBack={() => leavePage(onBack, true)}
      refresh={pullToRefresh(load)}
    >
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(data) => <Form key={data.version}>{children(data.store, load.refresh)}</Form>}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * Throws for the shop's staff. They can load the shop, but the server would refuse their changes.
 */
async function loadOwnStore(): Promise<StoreProfile> {
  const { store, role } = await workspaceApi.store();
  if (role === 'staff') throw new WorkspaceError('owner_only', '');
  return store;
}

const Form = ({ children }: { children: ReactNode }) => children;

import { type ReactNode, useRef } from 'react';
import { Screen } from '../../../member-frame/kit';
import { leavePage } from '../../../member-frame/kit/forms/useLeave';
import { pullToRefresh, useAsync } from '../../../member-frame/kit/useAsync';
import type { ScreenProps } from '../../../utils/routes';
import { sameContent } from '../../../utils/same';
import { type StoreProfile, WorkspaceError, workspaceApi } from '../calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '../gate';

interface StorePageProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  title: string;
  sub: string;
  /** Renders the form. `refresh` loads the shop again. */
  children: (store: StoreProfile, refresh: () => void) => ReactNode;
}

/** A page on which the owner changes the shop. Its form starts again when the shop has changed. */
export function StorePage({ title, sub, onNavigate, onBack, children }: StorePageProps) {
  const last = useRef<{ store: StoreProfile; version: number }>(undefined);
  const read = async () => {
    const store = await orNotMerchant(ownStore());
    if (store === NOT_MERCHANT) return store;
    const { version = 0 } = last.current ?? {};
    const isSame = sameContent(last.current?.store, store);
    last.current = { store, version: isSame ? version : version + 1 };
    return last.current;
  };
  const load = useAsync(read, [], { isForm: true });
  return (
    <Screen
      title={title}
      sub={sub}
      onBack={() => leavePage(onBack, true)}
      refresh={pullToRefresh(load)}
    >
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(found) => <Form key={found.version}>{children(found.store, load.refresh)}</Form>}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * Throws for the shop's staff. They can load the shop, but the server would refuse their changes.
 */
async function ownStore(): Promise<StoreProfile> {
  const { store, role } = await workspaceApi.store();
  if (role === 'staff') throw new WorkspaceError('owner_only', '');
  return store;
}

const Form = ({ children }: { children: ReactNode }) => children;

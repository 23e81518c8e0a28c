import { type ReactNode, useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Screen } from '../../../member-frame/kit';
import { pulling, useAsync } from '../../../member-frame/kit/useAsync';
import { type } from '../../../theme/tokens';
import type { ScreenProps } from '../../../utils/routes';
import { type StoreProfile, WorkspaceError, workspaceApi } from '../calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '../gate';

interface StorePageProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  title: string;
  sub: string;
  /** The form, and how to read the shop again. */
  children: (store: StoreProfile, refresh: () => void) => ReactNode;
}

/** A page on which the owner changes the shop. Its form starts anew with each read of the shop. */
export function StorePage({ title, sub, onNavigate, onBack, children }: StorePageProps) {
  const reads = useRef(0);
  const load = useAsync(
    async () => {
      const store = await orNotMerchant(ownStore());
      reads.current += 1;
      return store === NOT_MERCHANT ? store : { store, read: reads.current };
    },
    [],
    { once: true },
  );
  return (
    <Screen title={title} onBack={onBack} refresh={pulling(load)}>
      <Text style={styles.sub}>{sub}</Text>
      <WorkspaceAsync state={load} onNavigate={onNavigate}>
        {(found) => <Form key={found.read}>{children(found.store, load.refresh)}</Form>}
      </WorkspaceAsync>
    </Screen>
  );
}

/** Helpers may read the shop, and would fill in a form that the server refuses. */
async function ownStore(): Promise<StoreProfile> {
  const { store, role } = await workspaceApi.store();
  if (role === 'staff') throw new WorkspaceError('owner_only', '');
  return store;
}

const Form = ({ children }: { children: ReactNode }) => children;

const styles = StyleSheet.create({ sub: { ...type.small, marginBottom: 12 } });

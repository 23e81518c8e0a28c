import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { socialRepository } from '../../member-frame/data/social';
import { Async, Button, Screen, SearchField } from '../../member-frame/kit';
import { Tabs } from '../../member-frame/kit/Tabs';
import { pulling } from '../../member-frame/kit/useAsync';
import { useCached } from '../../member-frame/kit/useCached';
import { c, radius, space, type } from '../../theme/tokens';
import type { ScreenProps } from '../../utils/routes';
import { RoundButton } from './parts/RoundButton';
import { toCards } from './saved/cards';
import { ItemsSection, ShopsSection } from './saved/sections';
import { useRemovals } from './saved/useRemovals';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;
type Tab = 'all' | 'items' | 'merchants';

/** The items, offers and shops that the member wants to find again. */
export default function V1Saved({ onNavigate: go, onBack }: Props) {
  const [tab, setTab] = useState<Tab>('all');
  const [typed, setTyped] = useState<string>();
  const saved = useCached('saved', socialRepository.saved, []);
  const removals = useRemovals();

  const filter = typed?.trim().toLowerCase() ?? '';
  const matches = (...texts: string[]) => texts.some((text) => text.toLowerCase().includes(filter));
  const items = toCards(saved.data)
    .filter(({ key }) => !removals.removed.has(key))
    .filter(({ name, merchantName }) => matches(name, merchantName));
  const shops = (saved.data?.merchants ?? [])
    .filter(({ id }) => !removals.removed.has(`merchant:${id}`))
    .filter(({ name, category }) => matches(name, category));

  const count = (figure: number) => (saved.data ? ` ${figure}` : '');
  const pull = pulling(saved);
  return (
    <Screen
      title="Saved"
      sub="Your favourite items and local businesses."
      step={tab}
      onBack={onBack}
      right={
        <RoundButton
          icon={typed === undefined ? 'search' : 'close'}
          label={typed === undefined ? 'Search saved' : 'Close search'}
          onPress={() => setTyped(typed === undefined ? '' : undefined)}
        />
      }
      refresh={{
        ...pull,
        onRefresh: () => {
          removals.forget();
          pull.onRefresh();
        },
      }}
      footer={
        removals.last && (
          <View style={styles.undo}>
            <Text numberOfLines={1} style={styles.removed}>
              Removed {removals.last.label}
            </Text>
            <Button title="Undo" variant="secondary" onPress={() => void removals.undo()} />
          </View>
        )
      }
    >
      {typed !== undefined && (
        <View style={styles.search}>
          <SearchField
            value={typed}
            onChange={setTyped}
            placeholder="Search saved items and shops"
          />
        </View>
      )}
      <Tabs
        value={tab}
        onChange={setTab}
        options={[
          { key: 'all', label: `All${count(items.length + shops.length)}` },
          { key: 'items', label: `Items${count(items.length)}` },
          { key: 'merchants', label: `Merchants${count(shops.length)}` },
        ]}
      />
      <Async load={saved}>
        {() => (
          <>
            {tab !== 'merchants' && (
              <ItemsSection
                items={items}
                isWhole={tab === 'items'}
                isSearch={filter !== ''}
                go={go}
                onAll={() => setTab('items')}
                onUnsave={({ key, saves, name }) =>
                  void removals.remove({ key, saves, label: name })
                }
              />
            )}
            {tab !== 'items' && (
              <ShopsSection
                shops={shops}
                isWhole={tab === 'merchants'}
                isSearch={filter !== ''}
                go={go}
                onAll={() => setTab('merchants')}
                onUnsave={({ id, name: label }) => {
                  const saves = [{ kind: 'merchant', id } as const];
                  void removals.remove({ key: `merchant:${id}`, saves, label });
                }}
              />
            )}
          </>
        )}
      </Async>
      <View style={styles.more}>
        <Text style={type.h3}>🧭 Find more nearby deals</Text>
        <Text style={type.small}>Discover offers from local businesses.</Text>
        <Button title="Explore" variant="secondary" onPress={() => go('community-merchants')} />
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  search: { marginBottom: space.md },
  undo: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  removed: { flex: 1, fontSize: 14, color: c.text },
  more: {
    gap: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
});

/*
 * Shows a searchable catalogue of apps with the agent's earnings on each, or a coming-soon page
 * while the feature flag is off. The search text and the chosen category are state in Catalogue,
 * and the visible apps are worked out from them and the loaded list on each render. No filtered
 * list is stored, so nothing has to be kept in step when the data or a filter changes.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { agentRepository, type BusinessApp } from '@/member-frame/data/agents';
import { Async, Button, Card, EmptyState, Screen, SearchField } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { V1_BAZELO_APPS_ENABLED } from '@/theme/flags';
import { c, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { TextCard } from './TextCard';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** The apps that agents recommend to merchants. */
export default function V1Apps(props: Props) {
  // The choice is made between two components, not inside Catalogue, so that Catalogue's hooks,
  // and with them the loading of the apps, don't run while the flag is off.
  return V1_BAZELO_APPS_ENABLED ? <Catalogue {...props} /> : <ComingSoonPage {...props} />;
}

function ComingSoonPage({ onNavigate: go, onBack }: Props) {
  return (
    <Screen title="Bazelo Apps" onBack={onBack}>
      <EmptyState
        icon="apps-outline"
        title="Coming soon"
        hint="The Bazelo app catalogue for certified agents is being finished. Check back shortly."
        action={
          <Button
            title="Agent certification"
            variant="secondary"
            onPress={() => go('community-certification')}
          />
        }
      />
    </Screen>
  );
}

/**
 * The key of the chip that turns the category filter off. It shares the state with real category
 * names, so it must not be the same as one of them.
 */
const ALL = '';

function Catalogue({ onNavigate: go, onBack }: Props) {
  const load = useAsync(agentRepository.apps, []);
  const [search, setSearch] = useState('');
  const [category, setCategory] = useState(ALL);
  // The Set removes duplicates and keeps the order of first appearance: POS, CRM, POS gives POS,
  // CRM. Before the data is there it is built from undefined, which gives an empty list. The chips
  // appear from two categories on, since one alone leaves nothing to choose.
  const categories = [...new Set(load.data?.map((app) => app.category))];
  // A search of nothing but spaces counts as no search. The lower case here goes with the one in
  // isMatch, so "Pos" also finds "POS".
  const query = search.trim() ? search.toLowerCase() : '';
  // Both conditions must hold: with CRM chosen, a search for "salon" finds only CRM apps that have
  // "salon" in their name or description.
  const isMatch = (app: BusinessApp) =>
    (category === ALL || app.category === category) &&
    [app.name, app.description].some((words) => words.toLowerCase().includes(query));
  // Tapping the chosen chip again goes back to all categories, so the filter can be cleared
  // without scrolling to the first chip.
  return (
    <Screen title="Bazelo Apps" onBack={onBack} refresh={pullToRefresh(load)}>
      <TextCard
        tone="good"
        title="Affordable software for local businesses."
        text="Certified agents recommend, set up and support the right app for each merchant."
      />
      <SearchField value={search} onChange={setSearch} placeholder="Search apps or business type" />
      <View style={styles.chips}>
        {categories.length > 1 && (
          <Chips
            value={category}
            options={[ALL, ...categories].map((key) => ({ key, label: key || 'All' }))}
            onChange={(key) => setCategory(key === category ? ALL : key)}
          />
        )}
      </View>
      <Async
        load={load}
        empty={{
          icon: 'apps-outline',
          title: 'No apps in the catalogue',
          hint: 'The app catalogue is being published.',
        }}
      >
        {(apps) => {
          // Filters inside Async, where the apps are loaded. The message for no matches is
          // separate from the empty text given to Async, which speaks of a catalogue without apps;
          // here there are apps, but the search or the category leaves none.
          const matches = apps.filter(isMatch);
          if (matches.length === 0) return <TextCard text="Nothing matched that search." />;
          return (
            <View style={styles.grid}>
              {matches.map((app) => (
                <AppCard key={app.id} app={app} />
              ))}
            </View>
          );
        }}
      </Async>
      <TextCard
        tone="good"
        title="Certified agent?"
        text="You earn half of whatever a merchant pays, every month, for as long as they stay subscribed. The same rate on every app and every merchant."
      >
        <Button
          title="See your certification"
          variant="diamond"
          onPress={() => go('community-certification')}
        />
      </TextCard>
    </Screen>
  );
}

/**
 * Looked up by the exact category text, capitals included. A category without an entry gets the
 * puzzle piece in AppCard, so a new one works without a change here.
 */
const EMOJIS = new Map([
  ['POS', '🧾'],
  ['Inventory', '📦'],
  ['Salon', '💇'],
  ['CRM', '👥'],
  ['Appointments', '📅'],
  ['Accounting', '📊'],
]);

/** The agent's share of the monthly price. */
const SHARE = 0.5;

/**
 * A monthly price of 19 shows "$19/mo" and "you earn $9.50/mo": 19 * 0.5 is 9.5, and toFixed(2)
 * adds the second decimal. The emoji is hidden from screen readers because the category follows as
 * text.
 */
function AppCard({ app }: { app: BusinessApp }) {
  return (
    <Card style={styles.app}>
      <Text aria-hidden allowFontScaling={false} style={styles.sign}>
        {EMOJIS.get(app.category) ?? '🧩'}
      </Text>
      <Text numberOfLines={2} style={type.h3}>
        {app.name}
      </Text>
      <Text style={styles.category}>{app.category}</Text>
      <Text numberOfLines={2} style={type.small}>
        {app.description}
      </Text>
      <Text style={styles.price}>{`$${app.monthlyPriceUsd}/mo`}</Text>
      <Text style={styles.category}>
        {`you earn $${(app.monthlyPriceUsd * SHARE).toFixed(2)}/mo`}
      </Text>
    </Card>
  );
}

/**
 * Cards start at a width of 160 and grow, so the number in a row follows from the screen's width,
 * and a card alone in the last row fills it.
 */
const styles = StyleSheet.create({
  chips: { marginTop: space.md },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  app: { flexGrow: 1, flexBasis: 160, gap: 4 },
  sign: { fontSize: 26 },
  category: { fontSize: 13, fontWeight: '600', color: c.greenDark },
  price: { marginTop: space.xs, fontSize: 15, fontWeight: '700', color: c.text },
});

/*
 * Shows a player's figures under a banner, with tabs that each present one part of them. One
 * request loads everything, and the chosen tab gets the same figures as the banner, so switching
 * tabs fetches nothing here. The signed-in account fills in a name or login that the figures lack.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { readDashboard } from '@/member-frame/data/dashboard';
import { Async, Button, Heading, Row } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { toMemberText } from '@/member-frame/kit/errorText';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Achievements } from './dashboard/Achievements';
import { Activity } from './dashboard/Activity';
import { Overview } from './dashboard/Overview';
import type { TabProps } from './dashboard/tab';
import { Wallet } from './dashboard/Wallet';
import { Welcome } from './dashboard/Welcome';

/**
 * The order here is the order of the chips, and the first entry is also the fallback. The const
 * assertion keeps the keys as literal types, from which the type of the tab state is derived. Each
 * component must accept figures and onNavigate, as they are all rendered by the same line.
 */
const TABS = [
  { key: 'overview', label: 'Overview', Tab: Overview },
  { key: 'wallet', label: 'Wallet', Tab: Wallet },
  { key: 'activity', label: 'Activity', Tab: Activity },
  { key: 'achievements', label: 'Achievements', Tab: Achievements },
] as const;

/** A player's summary of the quiz games. */
export default function DashboardScreen({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  const load = useAsync(readDashboard, [], { staysShown: true });
  const { user } = useAuth();
  // Plain component state, so a newly mounted dashboard starts on the overview.
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('overview');
  // Needed outside Async as well: the name is worked out before the data arrives, and Welcome is
  // rendered beside the loading area as soon as there is data.
  const { data } = load;
  // Uses || and not ??, so an empty name also moves on to the next source. With no name in the
  // figures or the account, the member is greeted as Member.
  const name = data?.name || user?.name || 'Member';
  return (
    <MintPage refresh={pullToRefresh(load)}>
      <Async
        load={load}
        loadingText="Loading dashboard..."
        failure={{
          title: 'Could not load',
          text: toMemberText(load.error, 'Failed to load dashboard'),
          retryTitle: 'Retry',
        }}
      >
        {(figures) => {
          // Taken under the capitalised name Tab because JSX treats a lower-case tag as a built-in
          // element. The fallback covers the undefined that find may return.
          const { Tab } = TABS.find(({ key }) => key === tab) ?? TABS[0];
          return (
            <>
              <Banner
                figures={figures}
                name={name}
                login={figures.login || user?.email || ''}
                onNavigate={go}
              />
              <Chips value={tab} options={TABS} onChange={setTab} />
              <Tab figures={figures} onNavigate={go} />
            </>
          );
        }}
      </Async>
      {data && <Welcome figures={data} name={name} />}
    </MintPage>
  );
}

/**
 * Name and login come ready-made from the screen, which has already chosen between the figures and
 * the account.
 */
interface BannerProps extends TabProps {
  name: string;
  login: string;
}

/**
 * A rank of 0 counts as no rank and shows as #--, the same as a missing one. The login gets its @
 * here, so it has to be passed without one.
 */
function Banner({ figures, name, login, onNavigate: go }: BannerProps) {
  return (
    <View style={styles.banner}>
      <Row style={styles.person}>
        <Initials name={name} size={60} strong />
        <View style={styles.words}>
          <Heading level={1} style={styles.name}>
            {name}
          </Heading>
          <Text style={styles.level}>{figures.level}</Text>
          <Text style={styles.login}>{`@${login} · Rank #${figures.rank || '--'}`}</Text>
        </View>
      </Row>
      <Row style={styles.buttons}>
        <Button
          title="Profile"
          variant="secondary"
          onPress={() => go('profile')}
          style={styles.button}
        />
        <Button
          title="Settings"
          variant="secondary"
          onPress={() => go('settings')}
          style={styles.button}
        />
      </Row>
    </View>
  );
}

/**
 * In words, minWidth 0 lets the column become narrower than its text, so a long name wraps beside
 * the initials instead of widening the row.
 */
const styles = StyleSheet.create({
  banner: { gap: space.md, marginBottom: space.lg },
  person: { gap: space.md },
  words: { flex: 1, minWidth: 0 },
  name: { fontSize: 21, fontWeight: '800', color: colors.text1 },
  level: { fontSize: 15, fontWeight: '700', color: colors.greenVal },
  login: { ...mintType.small, marginTop: 2 },
  buttons: { gap: 10 },
  button: { flex: 1 },
});

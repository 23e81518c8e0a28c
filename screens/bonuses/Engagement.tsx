/*
 * Leads a member through earning from posts: find the accounts, save usernames, send a link with a
 * screenshot, then follow what became of it. One load supplies all sections. The username and
 * proof hooks both get its refresh function, so that a change they make can be followed by fresh
 * data. An unverified phone does not hide any step; it adds a warning and stops the proof form
 * from sending.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type EarnClaim, type EarnState, earnApi } from '@/member-frame/data/earn';
import { Async, Button, Card, Progress, Row, Screen, Section } from '@/member-frame/kit';
import { openOutside } from '@/member-frame/kit/openOutside';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import { kes, ksh } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';
import { Head } from './Head';
import { Logo } from './Logo';
import { ProofForm } from './ProofForm';
import { shareOf } from './shareOf';
import { Usernames } from './Usernames';
import { useProof } from './useProof';
import { useUsername } from './useUsername';

/** Pays for each Brivano post that a member likes, comments on and shares. */
export default function EngagementPage({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useAsync(earnApi.get, []);
  const username = useUsername(load.refresh);
  // Hooks must run in the same order on every render, so both are called here and not inside
  // Async, where data is sure to exist. That is why the amount needs a fallback: it is 0 until the
  // first load is in, and perPostKes from then on. Keeping the state at this level also means that
  // it does not depend on the sections below staying mounted.
  const proof = useProof(load.data?.engagement.perPostKes ?? 0, load.refresh);
  return (
    <Screen onBack={onBack} refresh={pullToRefresh(load)}>
      <Async load={load}>
        {({ engagement, phoneVerified, accounts, handles, claims }) => (
          <>
            <Head
              icon="heart"
              title="Engagement Bonus"
              text={`${kes(engagement.perPostKes)} for each Brivano post you like, comment on and share`}
            />
            <MonthProgress {...engagement} />
            {!phoneVerified && (
              <Card tone="warn" style={styles.card}>
                <Text style={type.h3}>Verify your phone first</Text>
                <Text style={styles.text}>
                  The Engagement Bonus is paid only to members with a verified phone number.
                </Text>
                <Text style={styles.text}>
                  No phone number on your account? Ask Brivano support to add one: go to Settings,
                  then “Support”.
                </Text>
                <Button
                  title="Verify phone"
                  variant="secondary"
                  onPress={() => onNavigate('settings')}
                />
              </Card>
            )}
            <Section title="1. Find Brivano's posts" cards>
              <Card>
                {accounts.map((account) => (
                  <Account key={`${account.platform} ${account.url}`} {...account} />
                ))}
              </Card>
            </Section>
            <Section title="2. Your usernames" cards>
              <Usernames handles={handles} username={username} />
            </Section>
            <Section title="3. Send your proof" cards>
              <ProofForm proof={proof} maySend={phoneVerified} />
            </Section>
            <Section title="Your posts">
              {claims.length === 0 && (
                <Card>
                  <Text style={styles.text}>Nothing sent yet.</Text>
                </Card>
              )}
              {claims.map((claim) => (
                <Post key={claim.id} {...claim} />
              ))}
            </Section>
          </>
        )}
      </Async>
    </Screen>
  );
}

/**
 * Progress takes a percentage, so the share is multiplied by 100: a share of 0.25 fills a quarter
 * of the bar. The same label is used for the text and for screen readers, which keeps the two from
 * drifting apart.
 */
function MonthProgress({ usedKes, capKes }: EarnState['engagement']) {
  const label = `${ksh(usedKes)} of ${capKes}`;
  return (
    <Card style={styles.card}>
      <Row style={styles.month}>
        <Text style={type.h3}>{label}</Text>
        <Text style={type.small}>this month</Text>
      </Row>
      <Progress pct={shareOf(usedKes, capKes) * 100} accessibilityLabel={`${label} this month`} />
      <Text style={type.small}>Posts waiting for review count towards the month's limit.</Text>
    </Card>
  );
}

/**
 * Builds the logo and label once, then wraps them either in a plain row or in a link, depending on
 * whether the account has an address.
 */
function Account({ platform, label, url }: EarnState['accounts'][number]) {
  const name = (
    <>
      <Logo platform={platform} color={c.text} />
      <Text style={[type.body, styles.words]}>{label}</Text>
    </>
  );
  // An empty address takes this path. The row gets no link role and can't be pressed, and the
  // member is told what to search for instead.
  if (!url) {
    return (
      <Row style={styles.row}>
        {name}
        <Text style={type.small}>Search "Brivano"</Text>
      </Row>
    );
  }
  return (
    <Touch
      role="link"
      aria-label={`Open ${label}`}
      onPress={() => void openOutside(url)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      {name}
      <Text style={styles.link}>Open</Text>
      <Icon name="open-outline" size={16} color={c.green} />
    </Touch>
  );
}

/**
 * Keyed by plain string, so a state that the server adds later still compiles and has to be
 * handled where it is looked up. Each look must be the name of a style below.
 */
const STATES: Readonly<Record<string, { label: string; look: 'muted' | 'good' | 'bad' }>> = {
  submitted: { label: 'Waiting for review', look: 'muted' },
  approved: { label: 'Paid', look: 'good' },
  rejected: { label: 'Not approved', look: 'bad' },
  reversed: { label: 'Reversed', look: 'bad' },
};

function Post({ platform, postUrl, state, amount, reason }: EarnClaim) {
  // A state that is not in the table gives an empty label in the muted look, so the post still
  // shows with its link.
  const { label = '', look = 'muted' } = lookUp(STATES, state) ?? {};
  // This is false unless the post is approved, so an amount never appears beside a post that is
  // waiting or was turned down. The filter below drops false and empty parts before joining: a
  // rejected post with the reason 'Wrong link' reads 'Not approved · Wrong link', with no stray
  // separator.
  const paidText = state === 'approved' && kes(amount);
  return (
    <View accessible style={styles.post}>
      <Logo platform={platform} color={c.muted} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={type.body}>
          {postUrl}
        </Text>
        <Text style={[type.small, styles[look]]}>
          {[label, paidText, reason].filter(Boolean).join(' · ')}
        </Text>
      </View>
    </View>
  );
}

/**
 * The names muted, good and bad are picked through the look in STATES, so renaming one means
 * changing both places.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  text: { ...type.body, lineHeight: 20, color: c.textSoft },
  month: { flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  words: { flex: 1, minWidth: 0 },
  link: { fontSize: 14, fontWeight: '700', color: c.green },
  pressed: { opacity: 0.7 },
  post: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  muted: { color: c.muted },
  good: { fontWeight: '700', color: c.greenDark },
  bad: { color: c.red },
});

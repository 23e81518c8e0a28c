/*
 * Shows how the kit's components look inside `MintPage`, next to those made for the mint pages
 * alone. Four pages are drawn: a tall one with nearly everything on it, one whose load fails, a
 * centred one with a headline, and one with an empty state. Only the tabs, tiers and search text
 * hold state; figures and amounts are fixed text, and most buttons have no handler because only
 * their looks matter here.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  Async,
  Button,
  Card,
  Chip,
  EmptyState,
  Progress,
  Row,
  SearchField,
  Section,
} from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { Field } from '@/member-frame/kit/forms/Field';
import { ListRow, ValueRow } from '@/member-frame/kit/ListRow';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { c, space } from '@/theme/tokens';
import { LONG } from './examples';
import { Frame } from './Pages';

/** The same components on a page in mint green. */
export function MintKit() {
  // The first page has a box of its own because `Frame` is 380 high and clips the rest, while this
  // page has to show a long column of components together with its footer. The other pages are
  // short enough for a `Frame`, and they vary the header: a long title with a back label, no
  // header props at all, and a back label without a title.
  return (
    <Section title="Mint palette">
      <View style={styles.tall}>
        <MintPage
          title="Community tasks"
          subtitle="Help other members and earn coins."
          onBack={() => {}}
          right={<Button title="+ Post Task" />}
          footer={<Button title="Apply — 20 diamonds" />}
        >
          <MintComponents />
        </MintPage>
      </View>
      <Frame>
        <MintPage title={LONG} backLabel="‹ Back" onBack={() => {}}>
          <FailedLoad />
        </MintPage>
      </Frame>
      <Frame>
        <MintPage centred>
          <Headline
            symbol="👥"
            title="Refer & Earn"
            text="Invite friends and earn when they play"
          />
          <Button title="Share" />
        </MintPage>
      </Frame>
      <Frame>
        <MintPage backLabel="‹ Create a team" onBack={() => {}}>
          <EmptyState
            emoji="📋"
            title="No tasks yet"
            hint="Be the first to post a task!"
            action={<Button title="Post a Task" variant="secondary" />}
          />
        </MintPage>
      </Frame>
    </Section>
  );
}

function MintComponents() {
  // Moves the highlight between the tabs and nothing else, as the content below is the same for
  // each of them. The start value has to be one of the option keys for a tab to be selected at
  // first.
  const [tab, setTab] = useState('browse');
  // Shared by the two single chips and the `Chips` row, so a press in one place shows in the
  // other. L1 selects Starter in both. The key 'all' exists only in the row, so choosing it leaves
  // both single chips unselected.
  const [tier, setTier] = useState('L1');
  const [search, setSearch] = useState('');
  // The subtotal and the total are separate texts, so changing one does not change the other.
  // `StatusPill` is shown with a named tone, with a colour in place of the tone, and with no tone.
  // The Elite option has a count of 0 to show how a choice with nothing behind it looks.
  return (
    <>
      <Tabs
        value={tab}
        onChange={setTab}
        options={[
          { key: 'browse', label: 'Browse' },
          { key: 'posted', label: 'Posted' },
          { key: 'applied', label: 'Applied' },
        ]}
      />
      <SearchField value={search} onChange={setSearch} placeholder="Search roles" />
      <Row style={styles.chips}>
        <Chip label="Starter" selected={tier === 'L1'} onPress={() => setTier('L1')} />
        <Chip
          label="Elite"
          color={colors.goldVal}
          selected={tier === 'L3'}
          onPress={() => setTier('L3')}
        />
      </Row>
      <Chips
        value={tier}
        onChange={setTier}
        options={[
          { key: 'all', label: 'All tiers', count: 12 },
          { key: 'L1', label: 'Starter', count: 9 },
          { key: 'L3', label: 'Elite', count: 0 },
        ]}
      />
      <Card>
        <ListRow icon="briefcase-outline" title={LONG} text="Data entry" onPress={() => {}} />
        <ListRow
          emoji="🔥"
          title="Daily streak"
          right={<StatusPill tone={colors.orange} label="In progress" dot={false} />}
        />
        <ValueRow label="Subtotal" value="$1150.00" />
        <ValueRow label="Total escrow hold" value="$1322.50" strong color={colors.greenVal} />
      </Card>
      <Row style={styles.figures}>
        <Figure label="STAGES PASSED" value="0 of 3" note="Not started yet" />
        <Figure label="PAID SO FAR" value="$ 1,204,500.00" color={colors.goldVal} />
      </Row>
      <Figures
        figures={[
          { label: 'PAID TODAY', value: '$0.70', color: colors.greenVal },
          { label: 'PENDING', value: '$0.10', color: colors.goldVal },
          { label: 'CAP LEFT', value: '$ 1,204,500.00' },
        ]}
      />
      <Progress pct={40} accessibilityLabel="Stage finished" />
      <Card tone="warn" style={styles.tinted}>
        <ValueRow label="Your diamonds" value="12,500" strong />
      </Card>
      <Row style={styles.pills}>
        <StatusPill tone="good" label="Open" />
        <StatusPill tone="warn" label="In review" />
        <StatusPill tone="bad" label="Declined" />
        <StatusPill label="Draft" />
        <StatusPill tone="off" label="Expired" />
        <StatusPill tone={colors.cyan} label="Accepted" />
      </Row>
      <Field label="Task Title *" placeholder="e.g. Write a blog post" error="Give it a title." />
      <View style={styles.buttons}>
        <Button title="Continue" />
        <Button title="Go Back" variant="secondary" />
        <Button title="Revoke" variant="danger" />
        <Button title="Pay with M-Pesa" color={colors.mpesa} />
        <Button title="Earn diamonds to apply" color={colors.gold} />
        <Button title="Posting" busy />
        <Button title="Post Task" disabled />
      </View>
    </>
  );
}

function FailedLoad() {
  // An async function that throws gives a rejected promise, so the error reaches `useAsync` and
  // does not break the render. The loader has no way to succeed, so trying again ends in the same
  // failure.
  const load = useAsync(async () => {
    throw new Error('Could not connect');
  }, []);
  // The failure takes its text from the load and not from a fixed string, so it follows the error
  // thrown above. No data ever arrives, which is why the child function has nothing to draw.
  return (
    <Async
      load={load}
      loadingText="Loading courses..."
      failure={{ icon: 'cloud-offline-outline', text: load.error, retryTitle: 'Try Again' }}
    >
      {() => null}
    </Async>
  );
}

/**
 * `stretch` gives figures on the same line equal height, which matters because only one of the two
 * has a note beneath its value.
 */
const styles = StyleSheet.create({
  tall: { height: 1520, marginBottom: space.md, borderWidth: 1, borderColor: c.border },
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: space.sm, marginBottom: space.md },
  tinted: { marginTop: space.md },
  chips: { flexWrap: 'wrap', marginTop: space.md },
  pills: { flexWrap: 'wrap', gap: space.xs },
  buttons: { gap: space.sm, marginTop: space.md },
});

/*
 * Gathers the actions with lasting effects: a break from paid play, deleting the account and
 * logging out. Before a break, it loads what the member stands to lose, namely places in open
 * pools and money that needs a paid quiz, and shows these as notices above the form. The chosen
 * period passes through a confirmation to the backend, and success reloads the pools. Deletion
 * opens a panel in place and tells the page to scroll when that panel grows.
 */
import { useRef, useState } from 'react';
import { type ScrollView, StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { readWithdrawalInfo, type SubWallet, toSubWallets } from '@/member-frame/data/cash';
import { type QuizPool, readPools } from '@/member-frame/data/pools';
import { Button, Card, Heading } from '@/member-frame/kit';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useNewHeading } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { askToLogOut } from '@/services/askToLogOut';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { text } from '@/utils/json';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { AccountPage } from './AccountPage';
import { DeletePanel } from './care/DeletePanel';
import { Outcome } from './Outcome';

/**
 * The keys are the day counts themselves, so the chosen key can go to the backend without
 * conversion. The starting value of days has to be one of them for a pill to be selected at first.
 */
const PERIODS = [7, 14, 30, 90, 180].map((days) => ({
  key: days,
  label: `${days} days`,
  color: colors.red,
}));

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function DangerZone({ onNavigate, onBack }: Props) {
  // AccountPage hands this ref on to its screen. It is null until the page is mounted, hence the
  // optional call in onGrown.
  const page = useRef<ScrollView>(null);
  return (
    <AccountPage
      title="Danger Zone"
      lead="Actions here have serious consequences"
      danger
      onBack={onBack}
      backLabel="Back"
      scrollRef={page}
    >
      <Exclusion onNavigate={onNavigate} />
      <Card style={styles.link}>
        <ListRow
          emoji="🎮"
          title="Responsible Gaming"
          text="Learn about playing responsibly"
          last
          onPress={() => onNavigate('responsible-gaming')}
        />
      </Card>
      <Deletion onGrown={() => page.current?.scrollToEnd()} />
      <Button
        title="Log Out"
        variant="secondary"
        onPress={() => askToLogOut('Are you sure?', 'Logout')}
      />
    </AccountPage>
  );
}

/** Returns the pools that the member has paid for. They start even if the member can't play. */
const readBookedPools = async (): Promise<QuizPool[]> =>
  (await readPools()).filter(({ isJoined, state }) => isJoined && state === 'open');

/** Returns the wallets whose money the member can only withdraw after a paid quiz. */
const readHeldWallets = async (): Promise<SubWallet[]> =>
  toSubWallets(await readWithdrawalInfo()).filter(
    ({ needsPaidQuiz, amount }) => needsPaidQuiz && amount > 0,
  );

function Exclusion({ onNavigate: go }: Pick<Props, 'onNavigate'>) {
  const { fmtWalletUSD } = useMoney();
  // Both lists load separately, so one can show its notices while the other is still on its way.
  // Until data arrives there are no notices, and the form can be used already.
  const heldWallets = useAsync(readHeldWallets, [], { staysShown: true });
  const bookedPools = useAsync(readBookedPools, [], { staysShown: true });
  const [days, setDays] = useState(30);
  const [success, setSuccess] = useState('');
  // The period comes in as an argument and isn't read from days. The pills can still be changed
  // during the request, and this way the description and the result name the period that was sent.
  const exclude = useAction(
    async (period: number) =>
      requireSuccess(await api.selfExclude(period), 'Could not self-exclude.'),
    {
      failure: 'Something went wrong.',
      once: {
        name: 'break',
        describe: (period) => [`your break of ${period} days`, 'started'],
        isHarmless: true,
      },
      onDone: ({ message }, [period]) => {
        // Prefers the backend's own message. If that gives no text, a period of 30 reads "Excluded
        // for 30 days."
        setSuccess(text(message) || `Excluded for ${period} days.`);
        // Reads the pools again, so that the notices match what the backend holds once the break
        // has started.
        bookedPools.reload();
      },
    },
  );
  // A new choice clears the last success and problem, which were about another period.
  const choose = (period: number) => {
    setDays(period);
    setSuccess('');
    exclude.clear();
  };
  const startExclusion = () => {
    setSuccess('');
    void exclude.run(days);
  };
  // The question and startExclusion come from the same draw, so both use the same days: a member
  // who agrees to 90 days sends 90. Only Confirm starts the request.
  const askToExclude = () =>
    bvAlert(
      'Self-Exclude',
      `Are you sure you want to block paid play for ${days} days? This cannot be undone early.`,
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Confirm', style: 'destructive', onPress: startExclusion },
      ],
    );
  // Each pool notice leads to the pools page, where the place can be cancelled. The wallet notices
  // have no onPress, since they only explain why the money stays locked.
  return (
    <>
      {bookedPools.data?.map(({ id, name, startTime }) => (
        <Notice
          key={id}
          tone="orange"
          title={`You have a place in ${name || 'a quiz pool'}`}
          text={`${startTime && `Start: ${startTime}. `}Cancel it before it starts to get your entry back.`}
          onPress={() => go('pools')}
        />
      ))}
      {heldWallets.data?.map(({ key, label, amount }) => (
        <Notice
          key={key}
          tone="orange"
          text={`Your ${fmtWalletUSD(amount)} in ${label} will stay locked. You can only withdraw prizes after a paid quiz, and you can't play one during the break.`}
        />
      ))}
      <Card>
        <Heading style={styles.section}>Self-Exclusion</Heading>
        <Text style={styles.text}>
          Temporarily block yourself from paid challenges. Free features remain available. This
          cannot be reversed early.
        </Text>
        <PillSelector label="Exclusion period" options={PERIODS} value={days} onChange={choose} />
        <Button
          title={`Self-Exclude for ${days} Days`}
          variant="danger"
          busy={exclude.busy}
          onPress={askToExclude}
        />
        <Outcome problem={exclude.problem} success={success} />
      </Card>
    </>
  );
}

/**
 * Used for the visible heading and for useNewHeading, so that the two can't drift apart.
 */
const DELETE_TITLE = 'Delete Account';

function Deletion({ onGrown }: { onGrown: () => void }) {
  const [isOpen, setOpen] = useState(false);
  // Passes a title only while the panel is open, and undefined again once it closes.
  useNewHeading(isOpen ? DELETE_TITLE : undefined);
  // DeletePanel stays mounted and is told through isOpen whether to show itself. The button that
  // opens it disappears meanwhile and returns when onClose sets the state back.
  return (
    <Card style={styles.danger}>
      <Heading style={[styles.section, styles.red]}>{DELETE_TITLE}</Heading>
      <Text style={styles.text}>
        Permanently delete your account and all data — Diamonds, Gold, badges, and progress. This
        action cannot be undone.
      </Text>
      <DeletePanel isOpen={isOpen} onClose={() => setOpen(false)} onGrown={onGrown} />
      {!isOpen && (
        <Button
          title="Delete My Account"
          variant="danger"
          onPress={() => setOpen(true)}
          style={styles.button}
        />
      )}
    </Card>
  );
}

/**
 * The link card drops its vertical padding because its single ListRow fills it.
 */
const styles = StyleSheet.create({
  section: mintType.h3,
  text: { ...mintType.body, marginTop: 4 },
  link: { paddingVertical: 0 },
  danger: { borderWidth: 1, borderColor: colors.red },
  red: { color: colors.red },
  button: { marginTop: 14 },
});

/*
 * Sells the entry to one badge assessment and leads on to the test. The badge and the wallet are
 * loaded together, and from price, balance and standing the page chooses between starting, a
 * closed label and paying. Paying runs `buyAssessment`; if its outcome is unclear, `checkPurchase`
 * can tell from the member's standing whether it went through. A purchase made here is remembered
 * in `isBought`, because the loaded data may still describe the time before it.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Async, Button, Card, ErrorState, Heading } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { messageOf, Unconfirmed } from '@/utils/failure';
import { number } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { badgeFrom, CLOSED_LABELS, readBadgeDetail, type SkillBadge } from './badge';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack' | 'onBalanceChange'>;

/**
 * In percent, for a badge whose own pass mark is 0 or missing.
 */
const PASS_MARK = 80;

/** Pays for one assessment with diamonds. If it is already paid for, the test can start. */
export default function BadgePurchaseScreen(props: Props) {
  const { params, onNavigate: go, onBack, onBalanceChange } = props;
  const { badgeId, badgeName } = badgeFrom(params);
  // If either request fails, the whole load fails. The page therefore never compares a price with
  // a balance that it could not read.
  const load = useAsync(async () => {
    const [detail, wallet] = await Promise.all([
      readBadgeDetail(badgeId),
      api.getCoinWallet().then(requireReply),
    ]);
    return { ...detail, balance: number(wallet.balance) };
  }, [badgeId]);
  // Lets the start button replace the pay button right after the purchase, without loading the
  // page again.
  const [isBought, setBought] = useState(false);
  const openTest = () => go('badge-test', { badgeId, badgeName });

  const paying = useAction(buyAssessment, {
    alert: 'Error',
    // `setBought` makes the page behind the alert offer the start button too, so a member who
    // closes the alert can't be asked to pay again. `onBalanceChange` tells the surrounding app
    // that its balance is out of date.
    onDone: () => {
      setBought(true);
      onBalanceChange();
      // The data may be missing at this point, which also leads to the default of 80.
      const passMark = load.data?.badge?.passMark || PASS_MARK;
      bvAlert(
        'Assessment Unlocked',
        `You can now take the ${badgeName} assessment.\n\n40 questions · ${passMark}% to pass · No power-ups allowed.`,
        [{ text: 'Start Assessment', onPress: openTest }],
      );
    },
    once: {
      name: `assessment of ${badgeId}`,
      describe: () => [`your ${badgeName} assessment`, 'unlocked'],
      check: checkPurchase,
      awayButton: { title: 'Start Assessment', openPage: openTest },
    },
  });

  return (
    <MintPage backLabel={`Take ${badgeName} Assessment`} onBack={onBack}>
      <Async load={load}>
        {({ badge, standing, balance }) => {
          if (!badge) return <ErrorState title="Badge not found" text=" " />;
          // Positive only if coins are missing. A price of 50 with a balance of 30 gives 20: the
          // button reads "Need 20 more coins" and is disabled, and the link to the quizzes
          // appears. With exactly 50 the result is 0, and the member can pay.
          const shortBy = badge.price - balance;
          // Takes precedence over the closed label and the price below, so a bought assessment can
          // be started whatever the loaded standing says.
          const isReady = isBought || standing === 'ready';
          const closedLabel = CLOSED_LABELS[standing];
          // If this data was loaded before the purchase, its balance still includes the fee.
          const isOutdated = isBought && standing !== 'ready';
          // With a price of 50 and a balance of 120 loaded before the purchase, the offer shows
          // 70. Once the data has been loaded again with the standing `ready`, its 70 already
          // lacks the fee, and taking it off again would show 20.
          return (
            <>
              <Offer badge={badge} balance={isOutdated ? balance - badge.price : balance} />
              {isReady ? (
                <Button title="Start Assessment" onPress={openTest} />
              ) : closedLabel ? (
                <Button title={closedLabel} disabled />
              ) : (
                <Button
                  title={
                    shortBy > 0
                      ? `Need ${shortBy} more coins`
                      : `Pay ${badge.price} Coins & Start Assessment`
                  }
                  busy={paying.busy}
                  disabled={shortBy > 0}
                  onPress={() => void paying.run(badgeId)}
                />
              )}
              {!isReady && !closedLabel && shortBy > 0 && (
                <TextLink title="Play Quizzes to Earn Coins" onPress={() => go('explore')} />
              )}
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

/**
 * Keeps two kinds of failure apart. A call that rejects leaves open whether the server took the
 * payment, so it becomes `Unconfirmed`. A reply that reports a failure is a definite answer and
 * stays an ordinary error.
 */
async function buyAssessment(badgeId: number): Promise<'bought'> {
  const reply = await api.purchaseBadge(badgeId).catch((error: unknown) => {
    // Whatever the error was, the diamonds may have been taken.
    throw new Unconfirmed(messageOf(error));
  });
  requireSuccess(reply, 'Could not unlock assessment');
  // The same value that `checkPurchase` returns, so a purchase that is confirmed later counts like
  // one that succeeded directly.
  return 'bought';
}

/**
 * Works out from the standing what became of a payment. `none` and `failed` mean that it did not
 * take effect, since a paid assessment would be `ready`; a failed one has to be paid for again.
 * Any other standing gives `undefined`, which leaves the question open.
 */
async function checkPurchase(badgeId: number) {
  const { badge, standing } = await readBadgeDetail(badgeId);
  // Without the badge, the reply doesn't say whether it was bought.
  if (!badge) throw new Error();
  if (standing === 'none' || standing === 'failed') return NOTHING_DONE;
  return standing === 'ready' ? 'bought' : undefined;
}

/**
 * Shows the balance it is given, so the caller must have taken off the fee where needed. The
 * balance turns green from the exact price upwards, in step with the pay button.
 */
function Offer({ badge, balance }: { badge: SkillBadge; balance: number }) {
  const { name, price } = badge;
  const details = [
    '📝 40 questions, timed',
    `✅ Pass with ${badge.passMark || PASS_MARK}% or higher`,
    '🔒 Clean-room: no power-ups, no hints',
    `🏅 Earn the ${name} skill credential`,
    '📊 Badge appears on your Skill Passport',
    '💼 Unlocks badge-gated client tasks',
  ];
  return (
    <>
      <Headline symbol="🏅" title={name} text={`${badge.category} · ${badge.level}`} />
      {badge.assessmentName !== '' && <Text style={styles.centre}>{badge.assessmentName}</Text>}
      <Card>
        <ValueRow label="Assessment Entry Fee" value={`${price} Diamonds`} color={colors.goldVal} />
        <ValueRow
          label="Your Balance"
          value={`${balance} coins`}
          color={balance >= price ? colors.greenVal : colors.red}
        />
      </Card>
      <Card>
        <Heading style={styles.title}>Assessment Details</Heading>
        {details.map((line) => (
          <Text key={line} style={styles.line}>
            {line}
          </Text>
        ))}
      </Card>
      <Text style={styles.note}>
        The entry fee is proof-of-reps — you've played enough to be ready for the real assessment.
        The badge can only be earned by passing, never bought.
      </Text>
    </>
  );
}

/**
 * The negative margin of `centre` draws the assessment's name up towards the headline. In `title`,
 * `marginBottom` has to follow the spread, or a margin in `mintType.name` would win.
 */
const styles = StyleSheet.create({
  centre: {
    marginTop: -space.md,
    marginBottom: space.md,
    textAlign: 'center',
    color: colors.text2,
  },
  title: { ...mintType.name, marginBottom: 4 },
  line: { fontSize: 14, lineHeight: 24, color: colors.text1 },
  note: { marginBottom: space.md, fontSize: 13, lineHeight: 19, color: colors.text2 },
});

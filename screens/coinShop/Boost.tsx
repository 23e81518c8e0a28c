/*
 * Shows the price of a profile boost and lets the member buy one, or shows the running boost and
 * lets them cancel it. The screen loads the quote, the profile and the current boost separately,
 * and the boost decides between `RunningBoost` and `Summary` with `Offer`. Both actions report
 * back to `applyChange`, which updates the local copy, reloads everything and tells the parent
 * that the balance may have changed. Purchases and cancellations go through `useAction` with a
 * check that looks up whether the call took effect.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Async, Button, Card, Heading, Screen } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Notice } from '@/member-frame/kit/Notice';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { bvAlert } from '@/services/alert';
import { c, space, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { throwIfRefused } from '@/utils/reply';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';
import {
  type Boost,
  type BoostQuote,
  buyBoost,
  findBoost,
  formatTimeLeft,
  type OwnProfile,
  readBoost,
  readOwnProfile,
  readQuote,
} from './boost/boosts';
import { Confirm } from './boost/Confirm';
import { Effects, Face, Hero } from './boost/parts';

const HOUR = 3_600_000;

/** Sells a boost, which features the member's profile for some hours. It costs Gold or Diamonds. */
export default function BoostScreen({
  onNavigate: go,
  onBack,
  onBalanceChange,
}: Pick<ScreenProps, 'onNavigate' | 'onBack' | 'onBalanceChange'>) {
  // The quote also carries the member's balances and whether they may buy, so it has to be loaded
  // again after a purchase.
  const quoteLoad = useAsync(readQuote, []);
  const profile = useAsync(readOwnProfile, []);
  const boostLoad = useAsync(readBoost, []);
  // Keeps a bought or cancelled boost as it is until the server's list has loaded again.
  const [boost, changeBoost] = useLocalCopy(boostLoad.data);
  const pull = pullToRefresh(quoteLoad, profile, boostLoad);
  // Takes the new boost, or null after a cancellation. The local copy changes first, so the screen
  // switches at once instead of waiting for the reload.
  const applyChange = (latest: Boost | null) => {
    changeBoost(() => latest);
    pull.onRefresh();
    onBalanceChange();
  };
  // The content waits for all three loads. With the quote alone, the offer could appear before it
  // is known that a boost is already running.
  const isFirstLoad = quoteLoad.loading || profile.loading || boostLoad.loading;
  // Pulling to refresh is only offered once there is a quote without an error. After a purchase
  // the screen fills in a boost itself, with id 0, no views or opens, and an end time counted from
  // the server's clock: 24 hours would add 24 × 3,600,000 = 86,400,000 ms.
  return (
    <Screen
      title="Boost your profile"
      sub="Get discovered by more players and communities."
      onBack={onBack}
      refresh={quoteLoad.data && !quoteLoad.error ? pull : undefined}
    >
      <Async
        load={{ ...quoteLoad, loading: isFirstLoad }}
        failure={{ text: 'Could not read the boost price.' }}
      >
        {(quote) => (
          <>
            <Hero avatar={profile.data?.avatar} isBoosted={Boolean(boost)} />
            <AvailableCoins quote={quote} onActivity={() => go('community-history')} />
            <Effects quote={quote} />
            {boost ? (
              <RunningBoost boost={boost} onCancelled={() => applyChange(null)} />
            ) : (
              <>
                <Summary quote={quote} profile={profile.data} />
                <Offer
                  quote={quote}
                  onNavigate={go}
                  onBoosted={(hours) =>
                    applyChange({ id: 0, views: 0, opens: 0, endsAt: serverNow() + hours * HOUR })
                  }
                />
              </>
            )}
          </>
        )}
      </Async>
    </Screen>
  );
}

/**
 * The balances come from the quote, so they change only when that is loaded again.
 */
function AvailableCoins({ quote, onActivity }: { quote: BoostQuote; onActivity: () => void }) {
  return (
    <Card style={styles.held}>
      <Gem size={20} />
      <View style={styles.fill}>
        <Text style={type.small}>Available to boost with</Text>
        <Text style={styles.sums}>
          {`${formatCount(quote.gold)} Gold  ·  ${formatCount(quote.diamonds)} Diamonds`}
        </Text>
      </View>
      <Touch role="link" aria-label="View your coin activity" hitSlop={12} onPress={onActivity}>
        <Text style={styles.link}>Activity →</Text>
      </Touch>
    </Card>
  );
}

/**
 * Shows the time left and the figures of a boost. The cancel button needs an id above 0: a boost
 * that was just bought has the placeholder id 0, which the server doesn't know, until the reload
 * brings the real one.
 */
function RunningBoost({ boost, onCancelled }: { boost: Boost; onCancelled: () => void }) {
  const cancelling = useAction(async (id: number) => throwIfRefused(await api.cancelBoost(id)), {
    alert: 'Error',
    failure: 'Could not cancel the boost.',
    once: {
      name: `cancelled boost ${boost.id}`,
      describe: () => ['your boost', 'cancelled'],
      // Looks at the boost that is running now. If boost 7 was to be cancelled and 7 is still
      // returned, nothing was done; no boost, or one with another id, means that the cancellation
      // went through.
      check: async (id) => ((await readBoost())?.id === id ? NOTHING_DONE : {}),
    },
    onDone: () => {
      bvAlert('Cancelled', 'Boost cancelled. No refund issued.');
      // Comes last because it clears the boost, and the screen then replaces this card with the
      // offer.
      onCancelled();
    },
  });
  // Only the destructive button starts the cancellation; keeping the boost just closes the
  // question.
  const askToCancel = () =>
    bvAlert('Cancel boost', 'Are you sure? No refund will be issued.', [
      { text: 'Keep boost', style: 'cancel' },
      {
        text: 'Cancel (no refund)',
        style: 'destructive',
        onPress: () => cancelling.run(boost.id),
      },
    ]);
  return (
    <Card>
      <View style={styles.row}>
        <View style={styles.dot} />
        <Text style={type.h3}>Your profile is boosted</Text>
      </View>
      <Text style={styles.left}>{formatTimeLeft(boost.endsAt)}</Text>
      <View style={styles.row}>
        {(['views', 'opens'] as const).map((figure) => (
          <View key={figure} style={styles.figure}>
            <Text style={type.h1}>{formatCount(boost[figure])}</Text>
            <Text style={type.small}>{figure === 'views' ? 'Views' : 'Opens'}</Text>
          </View>
        ))}
      </View>
      {boost.id > 0 && (
        <Button
          title="Cancel boost (no refund)"
          variant="danger"
          busy={cancelling.busy}
          onPress={askToCancel}
        />
      )}
    </Card>
  );
}

/**
 * The profile may be undefined, as the screen doesn't wait for it to succeed, so the name has a
 * fallback. The handle and the skills use a conditional with null because React Native doesn't
 * accept a bare string outside `Text`, which an empty one would be with `&&`.
 */
function Summary({ quote, profile }: { quote: BoostQuote; profile: OwnProfile | undefined }) {
  return (
    <Card>
      <Heading>Profile Boost</Heading>
      <View style={[styles.row, styles.self]}>
        <Face avatar={profile?.avatar} size={48} />
        <View style={styles.fill}>
          <View style={styles.row}>
            <Text numberOfLines={2} style={styles.name}>
              {profile?.name || 'Your profile'}
            </Text>
            {profile?.isVerified && <Icon name="checkmark-circle" size={17} color={c.green} />}
          </View>
          {profile?.handle ? <Text style={type.small}>{profile.handle}</Text> : null}
          {profile?.skills ? <Text style={type.small}>{profile.skills}</Text> : null}
        </View>
      </View>
      <ValueRow label="Placement" value={quote.placement} />
      <ValueRow label="Duration" value={`${quote.hours} hours`} />
      <ValueRow label="Cost" value={`${quote.cost} ◆`} />
      <Text style={styles.note}>
        Gold is spent before Diamonds, and Gold expires 30 days after you earn it.
      </Text>
    </Card>
  );
}

interface OfferProps {
  quote: BoostQuote;
  onNavigate: Navigate;
  /**
   * Gets the hours that were bought, from which the screen works out when the boost ends.
   */
  onBoosted: (hours: number) => void;
}

/**
 * Shows one of three things: why the member can't boost, how much they are short, or the button
 * that opens the confirmation. The hooks stand before the early returns, since React needs them to
 * run in the same order on each render.
 */
function Offer({ quote, onNavigate: go, onBoosted }: OfferProps) {
  const [isOpen, setOpen] = useState(false);
  const activating = useAction(buyBoost, {
    alert: { refused: 'Not activated', failed: 'Error' },
    failure: 'Could not activate boost.',
    once: { name: 'boost', describe: () => ['your profile boost', 'activated'], check: findBoost },
    // These figures come from the result of the purchase, not from the quote, which still holds
    // the balances from before it.
    onDone: ({ hours, cost, gold, diamonds }) => {
      setOpen(false);
      bvAlert(
        'Boost active',
        `Featured for ${hours} hours. It cost ${cost}. You now hold ${gold} Gold and ${diamonds} Diamonds.`,
      );
      // Makes the screen show the running boost in place of this offer, so the dialog is closed
      // and the member told beforehand.
      onBoosted(hours);
    },
  });
  const { cost, hours, payable, shortBy, reason } = quote;
  // Eligibility is checked before the balance: a member who may not boost anyway isn't sent off to
  // earn more Diamonds.
  if (!quote.isEligible) {
    return <Notice tone="orange" text={reason || 'Boosting is unavailable.'} />;
  }
  // `shortBy` is taken from the quote and not worked out here. With a cost of 500 and 320 in hand,
  // the quote would have to say 180.
  if (!quote.isAffordable) {
    return (
      <>
        <Notice
          tone="orange"
          text={`A boost costs ${cost}. You hold ${payable}, so you are ${shortBy} short.`}
        />
        <Button title="Earn more Diamonds" onPress={() => go('community-quizzes')} />
      </>
    );
  }
  // The first button only opens `Confirm`. The purchase starts from its `onActivate`, with the
  // same quote that the dialog shows, and `busy` tells the dialog that it is under way.
  return (
    <>
      <Button
        title="Review boost  →"
        accessibilityLabel={`Review boost. Costs ${cost} for ${hours} hours. Nothing is spent yet.`}
        onPress={() => setOpen(true)}
      />
      <Text style={[styles.note, styles.centred]}>
        You'll confirm the cost before anything is spent.
      </Text>
      <Confirm
        open={isOpen}
        quote={quote}
        busy={activating.busy}
        onActivate={() => activating.run(quote)}
        onClose={() => setOpen(false)}
      />
    </>
  );
}

/**
 * `fill` takes the remaining width, and its `minWidth` of 0 lets long text shrink instead of
 * pushing its neighbours out of the row.
 */
const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  held: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  sums: { fontSize: 15, fontWeight: '700', color: c.text },
  link: { paddingVertical: 6, fontSize: 13, fontWeight: '700', color: c.greenDark },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: c.green },
  left: { ...type.body, marginTop: 4, color: c.muted },
  figure: { flex: 1, alignItems: 'center', marginVertical: space.md },
  self: { marginVertical: space.md },
  name: { flexShrink: 1, fontSize: 16, fontWeight: '700', color: c.text },
  note: { ...type.small, marginTop: space.sm, lineHeight: 18 },
  centred: { textAlign: 'center' },
});

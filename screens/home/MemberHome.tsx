/*
 * Assembles the member's home page from diamonds, offers, events and redemptions, each loaded by
 * its own hook, so the page doesn't wait for all of them. The redemptions serve two parts, the
 * savings in the strip and the activity card. The sections below the events are rendered later, to
 * keep the first display light. Presses lead to other screens through the one navigation function,
 * `go`.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import banner from '@/assets/brand/hero-banner.webp';
import { EVENT_RAIL_HEIGHT, EventCard, OFFER_RAIL_HEIGHT, OfferCard } from '@/member-frame/cards';
import { CreatorChallengeCard } from '@/member-frame/cards/CreatorChallengeCard';
import { UnfinishedNotices } from '@/member-frame/cards/UnfinishedNotices';
import { diamondRepository } from '@/member-frame/data/diamonds';
import { type FeaturedOffer, useFeatured } from '@/member-frame/data/featured';
import { useUpcoming } from '@/member-frame/data/upcoming';
import { useV1Diamonds } from '@/member-frame/data/useV1Diamonds';
import { Heading, Rail, Section, SeeAll } from '@/member-frame/kit';
import { PageScroll } from '@/member-frame/kit/PageScroll';
import { useCached } from '@/member-frame/kit/useCached';
import { useIsReturning } from '@/member-frame/kit/useScrollPosition';
import { useIdle } from '@/platform/idle';
import { authStore } from '@/services/auth';
import { meStore } from '@/services/me';
import { c, space, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { Activity } from './Activity';
import { DiamondStrip } from './DiamondStrip';
import { savingsThisMonth } from './savings';
import { Shortcuts, WaysToEarn } from './Tiles';

/** The first screen for members. Each part appears when it has loaded. */
export default function V1MemberHome({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  // `earned` is what can pay for offers, and `total` includes bonus diamonds, for example 30 and
  // 40. Neither should be relied on while `isKnown` is false.
  const diamonds = useV1Diamonds();
  const offers = useFeatured();
  const events = useUpcoming(4);
  // Read here and not in the activity card, because the strip at the top needs the savings before
  // the lower part exists.
  const redemptions = useCached('redemptions', diamondRepository.redemptions, []);
  // Called on a line of its own: after the `||` below it would be skipped whenever
  // `useIsReturning` gives true, and React needs the same hooks to run in every render.
  const isIdle = useIdle();
  // A returning member gets the lower part at once, without waiting for the idle moment.
  const isLowerPartVisible = useIsReturning() || isIdle;

  /** Opens the offer's shop, or the list of shops for a sample offer. */
  const openOffer = ({ isDemo, merchantId }: FeaturedOffer) =>
    isDemo ? go('community-merchants') : go('community-merchant', { merchantId });

  /**
   * Whether the offer costs more than the member's earned diamonds. Bonus diamonds can't pay for
   * offers.
   */
  const isTooExpensive = ({ diamondCost }: FeaturedOffer) =>
    diamonds.isKnown && diamonds.earned < diamondCost;

  // The strip gets a shop balance only if it differs from the total: 30 of 40 is passed on, 40 of
  // 40 is not. Until the redemptions arrive, savings are computed from an empty list. The events
  // section, heading included, goes away once loading ends without events, while the offers keep
  // their heading. `isTooExpensive` only informs the card, and the press handler is the same
  // either way.
  return (
    <PageScroll style={styles.page} contentContainerStyle={styles.content}>
      <Greeting />
      <UnfinishedNotices go={go} />
      <Image
        source={banner}
        resizeMode="cover"
        accessible
        accessibilityLabel="Good choices. Brighter days. Save at local businesses and be part of a stronger community."
        style={styles.banner}
      />
      <DiamondStrip
        balance={diamonds.isKnown ? diamonds.total : undefined}
        shopBalance={diamonds.earned === diamonds.total ? undefined : diamonds.earned}
        savings={savingsThisMonth(redemptions.data ?? [])}
        onPress={() => go('community-merchants')}
      />
      <Section
        title="Recommended offers"
        action={<SeeAll listName="offers" onPress={() => go('community-merchants')} />}
      >
        <Rail load={offers} list={offers.data?.offers} height={OFFER_RAIL_HEIGHT}>
          {(offer) => (
            <OfferCard
              key={offer.id}
              offer={offer}
              onPress={openOffer}
              isTooExpensive={isTooExpensive(offer)}
            />
          )}
        </Rail>
      </Section>
      {(events.loading || Boolean(events.data?.length)) && (
        <Section
          title="Upcoming events"
          action={<SeeAll listName="events" onPress={() => go('community-upcoming-events')} />}
        >
          <Rail load={events} list={events.data} height={EVENT_RAIL_HEIGHT}>
            {(event) => (
              <EventCard
                key={event.id}
                event={event}
                onPress={({ id }) => go('community-event', { id })}
              />
            )}
          </Rail>
        </Section>
      )}
      {isLowerPartVisible && (
        <>
          <Section title="Quick shortcuts">
            <Shortcuts go={go} />
            <CreatorChallengeCard go={go} style={styles.challenge} />
          </Section>
          <Section
            title="Ways to earn more Diamonds"
            action={<SeeAll listName="ways to earn" onPress={() => go('community-quizzes')} />}
          >
            <WaysToEarn go={go} />
          </Section>
          <Section
            title="My activity"
            action={<SeeAll listName="activity" onPress={() => go('community-history')} />}
          >
            <Activity redemptions={redemptions} onPress={() => go('community-history')} />
          </Section>
        </>
      )}
    </PageScroll>
  );
}

/**
 * Prefers the first name from the profile, then the first word of the account's name, then
 * "there".
 */
function Greeting() {
  const firstName = useStore(meStore, (me) => me?.firstName);
  const fullName = useStore(authStore, ({ user }) => user?.name);
  // Trimming comes first, because splitting " Achieng  Atieno" directly would give an empty first
  // word. An empty name still splits into one empty string, which is why the heading falls back
  // with `||` and not `??`.
  const [name] = firstName ? [firstName] : (fullName ?? '').trim().split(' ');
  return (
    <View style={styles.greeting}>
      <Heading level={1} numberOfLines={1} style={type.h1}>
        Hi {name || 'there'} <Text style={styles.wave}>👋</Text>
      </Heading>
      <Text numberOfLines={1} style={type.small}>
        Here is what is happening near you.
      </Text>
    </View>
  );
}

/**
 * The automatic width and height override the picture's own size, so `aspectRatio` decides: a
 * banner 390 wide is 130 high.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: c.white },
  content: { paddingHorizontal: space.lg, paddingBottom: space.lg },
  greeting: { gap: 2, paddingVertical: space.md },
  banner: {
    alignSelf: 'stretch',
    width: 'auto',
    height: 'auto',
    aspectRatio: 3,
    marginHorizontal: -space.lg,
  },
  wave: { fontSize: 19 },
  challenge: { marginHorizontal: 0, marginTop: space.md },
});

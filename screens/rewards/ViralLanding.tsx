/*
 * Greets someone who opened a gift link: who sent it, the note, the coins and one main button. Two
 * independent loads feed it, the offer behind the token and the visitor's standing, and either may
 * finish first, so the page has to make sense with only one of them. Together they decide the
 * button and the hint: a gift that is gone, a visitor without an account, a member whose gift this
 * is, or a member it isn't meant for.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { pendingReferral } from '@/api/referral';
import { NO_OFFER, readGiftOffer } from '@/member-frame/data/giftLinks';
import { Button, Card, Heading, LoadingState } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Eased } from '@/platform/Eased';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import { text } from '@/utils/json';
import type { Navigate, RouteKey, ScreenProps } from '@/utils/routes';

/**
 * `Sender` picks by remainder over the length, so adding or reordering colours changes the tint
 * that existing names get.
 */
const TINTS = [colors.purple, colors.blueVal, colors.orange, colors.green, colors.cyan] as const;

/** Asks the server, because only it knows whether the session is still valid. */
async function readVisitor(token: string) {
  // A failed request counts as having no account, so the visitor still gets the way into a quiz
  // instead of an error.
  const user = await api.getUser().catch(() => undefined);
  // Needs the user's `uid`, so it can't run beside the first request. Without a user it stays
  // undefined.
  const hasJoined = user && (await pendingReferral.hasJoinedWith(user.uid, token));
  return { isMember: user !== undefined, hasJoined };
}

/** The page behind someone's gift link. Without an account, it leads to a free quiz. */
export default function ViralLandingScreen({
  onNavigate: go,
  params,
}: Pick<ScreenProps, 'onNavigate' | 'params'>) {
  const token = text(params.token);
  // Without a token there is nothing to look up, so the empty offer is used and no request is
  // made.
  const offer = useAsync(async () => (token ? readGiftOffer(token) : NO_OFFER), [token]);
  // Until the visitor is known both values are undefined, which makes `isMember` three-valued. The
  // footer treats undefined like a visitor without an account, but the hint for such visitors
  // waits for an explicit `false`.
  const { isMember, hasJoined } = useAsync(() => readVisitor(token), [token]).data ?? {};
  // The same empty offer stands in while loading and after a failure, so the lines below need no
  // case for missing data.
  const { coins, ...details } = offer.data ?? NO_OFFER;
  const isGone = coins === 0;
  // The offer's own answer wins, even when it is `false`; the joined check counts only if the
  // offer doesn't say.
  const isYours = details.isYours ?? hasJoined;
  // The offer comes before the link's parameters. `||` rather than `??` makes an empty name fall
  // through too, so `Sender` gets at least "A friend".
  const sender = details.sender || text(params.sender_name) || 'A friend';
  const note = details.note || text(params.note);
  const openQuiz = () => {
    // The token travels on as `ref`, which keeps the quiz tied to this gift link.
    if (token) go('guest-challenge', { ref: token });
    // The sign-up by phone. The app has no page for it yet.
    else go('otp-phone' as RouteKey);
  };
  // The conditions let at most one hint through: gone rules out the other three, and those split
  // on `isMember` and `isYours`. The card for new players also waits for the offer, otherwise a
  // member whose gift this is could briefly be told that it isn't for them. The loading indicator
  // needs a token as well, since without one no offer is on its way.
  return (
    <MintPage
      footer={
        <>
          {isMember ? (
            <Button title="Browse Challenges" onPress={() => go('explore')} />
          ) : (
            <Button title={isGone ? 'Play a Free Quiz' : 'Play to Unlock'} onPress={openQuiz} />
          )}
          <Text style={[styles.small, styles.terms]}>
            One gift per phone number · Expires in 7 days
          </Text>
        </>
      }
    >
      <Eased
        from={{ opacity: 0, y: 24 }}
        to={{}}
        ms={400}
        spring={{ tension: 60, friction: 7 }}
        style={styles.content}
      >
        <View aria-hidden style={styles.glow} />
        <View accessible aria-label="Brivano" style={styles.brand}>
          <Text allowFontScaling={false} style={styles.tile}>
            B
          </Text>
          <Text style={styles.product}>Brivano</Text>
        </View>
        <Sender name={sender} />
        <Heading level={1} style={styles.title}>
          {`${sender} sent you\na gift on Brivano!`}
        </Heading>
        {note !== '' && <Text style={styles.note}>{`“${withoutGaps(note)}”`}</Text>}
        <Card style={styles.gift}>
          {offer.loading && token ? <LoadingState height={120} /> : <Gift coins={coins} />}
        </Card>
        <Text style={styles.small}>Brivano · Earn. Play. Win. · 50,000+ players</Text>
        {isGone && (
          <Text style={styles.hint}>
            This gift is no longer available. Someone else may have claimed it, or its 7 days are
            over.
          </Text>
        )}
        {isMember === false && !isGone && (
          <Text style={styles.hint}>Play a free quiz to unlock this gift!</Text>
        )}
        {isMember && isYours && !isGone && (
          <Text style={styles.hint}>Your first finished quiz unlocks this gift</Text>
        )}
        {isMember && !isYours && !isGone && !offer.loading && <ForNewPlayers onNavigate={go} />}
      </Eased>
    </MintPage>
  );
}

function Sender({ name }: { name: string }) {
  // The same name gets the same tint: "A" has code 65, and 65 % 5 = 0 picks purple, while "B"
  // picks the next one. An empty name would give NaN and no colour, so callers must pass some
  // text.
  const tint = TINTS[name.charCodeAt(0) % TINTS.length];
  // Spreading the name splits it by code points, so a name that starts with an emoji isn't cut in
  // half as `name[0]` would do.
  return (
    <View aria-hidden style={[styles.avatar, { backgroundColor: tint }]}>
      <Text allowFontScaling={false} style={styles.initial}>
        {[...name][0]?.toUpperCase()}
      </Text>
      <Text allowFontScaling={false} style={styles.bubble}>
        🎁
      </Text>
    </View>
  );
}

/**
 * Only the coin line depends on the offer; the rest is fixed text, with each line doubling as its
 * key. The caller shows a loading state first, so the amount isn't drawn before the offer is in.
 */
function Gift({ coins }: { coins: number }) {
  return (
    <>
      <Text aria-hidden style={styles.coin}>
        🪙
      </Text>
      <Text style={styles.coins}>{`${coins} free coins`}</Text>
      <Text style={styles.small}>Plus play your first quiz free</Text>
      <View style={styles.rule} />
      {['Earn up to 1,000 coins', 'Unlock rewards and power-ups', 'No subscription needed'].map(
        (line) => (
          <Text key={line} style={styles.line}>
            <Text style={styles.tick}>✓ </Text>
            {line}
          </Text>
        ),
      )}
    </>
  );
}

/**
 * Shown to members who can't use the gift, so both ways out suit an existing account: sharing a
 * link of their own or browsing challenges.
 */
function ForNewPlayers({ onNavigate: go }: { onNavigate: Navigate }) {
  return (
    <Card tone="warn" style={styles.gift}>
      <Text aria-hidden style={styles.coin}>
        🚫
      </Text>
      <Text style={styles.strong}>This gift is for new players only</Text>
      <Text style={styles.small}>
        You already have an account. Share your own gift link instead!
      </Text>
      <Button title="Share a Gift" onPress={() => go('share-gift')} style={styles.wide} />
      <TextLink title="Browse Challenges" onPress={() => go('explore')} />
    </Card>
  );
}

/**
 * Some numbers depend on each other: `glow` and `avatar` are circles only while the radius is half
 * the side (140 of 280, 46 of 92), and `tile` is square because its line height equals its width
 * of 34. `glow` and `bubble` are positioned absolutely, so they take no room in the layout. Items
 * that need the full width ask for it with `alignSelf: 'stretch'`, as `content` centres its
 * children.
 */
const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: space.md },
  glow: {
    position: 'absolute',
    top: 10,
    width: 280,
    height: 280,
    borderRadius: 140,
    backgroundColor: colors.greenBg,
  },
  brand: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  tile: {
    width: 34,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 20,
    fontWeight: '800',
    lineHeight: 34,
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  product: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  avatar: {
    width: 92,
    height: 92,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 46,
  },
  initial: { fontSize: 40, fontWeight: '800', color: colors.btnInk },
  bubble: {
    position: 'absolute',
    right: -6,
    bottom: -4,
    padding: 5,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 18,
    backgroundColor: colors.bg1,
  },
  title: { fontSize: 25, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  note: {
    fontSize: 16,
    fontStyle: 'italic',
    lineHeight: 23,
    textAlign: 'center',
    color: colors.text2,
  },
  gift: { alignSelf: 'stretch', alignItems: 'center', gap: 6, marginBottom: 0, padding: space.lg },
  coin: { fontSize: 36 },
  coins: { fontSize: 24, fontWeight: '800', color: colors.goldVal },
  small: { fontSize: 13, lineHeight: 19, textAlign: 'center', color: colors.text2 },
  rule: {
    alignSelf: 'stretch',
    height: StyleSheet.hairlineWidth,
    marginVertical: space.sm,
    backgroundColor: colors.border,
  },
  line: { alignSelf: 'flex-start', fontSize: 15, lineHeight: 23, color: colors.text1 },
  tick: { fontWeight: '800', color: colors.greenVal },
  terms: { marginTop: space.sm },
  hint: { fontSize: 15, fontWeight: '700', textAlign: 'center', color: colors.greenVal },
  strong: { ...mintType.h3, textAlign: 'center' },
  wide: { alignSelf: 'stretch', marginTop: space.sm },
});

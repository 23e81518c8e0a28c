/*
 * Shows the progress towards a one-time bonus for invited friends and lets the member claim it.
 * The bonus is loaded with the time of its request, and a successful claim stores its own result
 * with a time as well. The page compares the two times and shows the claimed bonus until newer
 * data arrives. The chosen bonus then drives both the content and the footer, whose button claims,
 * invites or is left out according to the state.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type ChatBonus, claimChatBonus, getChatBonus } from '@/member-frame/data/earn';
import { Async, Button, Card, Progress, Row, Screen, Section } from '@/member-frame/kit';
import { copyText } from '@/member-frame/kit/copy';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, radius, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { Head } from './Head';
import { shareOf } from './shareOf';

/** The bonus, and when it was requested. */
interface LoadedBonus {
  bonus: ChatBonus;
  at: number;
}

async function readBonus(): Promise<LoadedBonus> {
  // Taken before the request, not after the reply. A request sent at 10 and answered at 13 may
  // still hold the state from before a claim that finished at 12; its time of 10 marks it as
  // outdated.
  const at = Date.now();
  return { bonus: await getChatBonus(), at };
}

/** Pays once for friends who join through the member's link and chat with them. */
export default function ChatBonusPage(
  props: Pick<ScreenProps, 'onNavigate' | 'onBack' | 'onBalanceChange'>,
) {
  const { onNavigate, onBack, onBalanceChange } = props;
  const load = useAsync(readBonus, []);
  // Remains set after a claim. Whether it is shown depends on the comparison of times below.
  const [claimedBonus, setClaimedBonus] = useState<LoadedBonus>();
  const claiming = useAction(claimChatBonus, {
    alert: 'Not claimed yet',
    once: {
      name: 'chat bonus',
      describe: () => ['your chat bonus', 'claimed'],
      // If the claim's reply is lost, the bonus itself tells whether it went through. When paid,
      // it is returned as the result of the claim, so `onDone` can use it like a normal reply.
      async check() {
        const bonus = await getChatBonus();
        return bonus.state === 'paid' ? bonus : NOTHING_DONE;
      },
    },
    // Stores the paid bonus at once, so the claim button disappears without waiting for a reload,
    // and tells the app that the balance has changed.
    onDone(bonus) {
      setClaimedBonus({ bonus, at: Date.now() });
      onBalanceChange();
    },
  });
  // Data that was requested before the claim would offer the bonus again.
  const isOutdated = claimedBonus && load.data && load.data.at <= claimedBonus.at;
  // Replaces the data alone; the loading state, the error and the reload function still come from
  // the real load.
  const currentLoad = isOutdated ? { ...load, data: claimedBonus } : load;
  // After a failed load there is no footer, even if older data or a claimed bonus is at hand, so
  // nobody claims from beneath an error.
  const bonus = load.error ? undefined : currentLoad.data?.bonus;
  return (
    <Screen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      footer={bonus && footerFor(bonus, claiming.busy, () => void claiming.run())}
    >
      <Async load={currentLoad}>
        {(latest) => <Bonus {...latest.bonus} onWallet={() => onNavigate('wallet')} />}
      </Async>
    </Screen>
  );
}

/**
 * The order of the checks matters. A paid bonus has no button, a ready one can be claimed even if
 * there is no invite link, and in any other state the button invites, provided that a link exists.
 */
function footerFor({ state, amountUsd, inviteUrl }: ChatBonus, busy: boolean, claim: () => void) {
  if (state === 'paid') return undefined;
  if (state === 'ready') {
    // The title changes along with `busy`, so the member sees that the claim is being checked.
    const title = busy ? 'Checking…' : `Claim $${amountUsd}`;
    return <Button title={title} icon="gift" busy={busy} onPress={claim} />;
  }
  if (!inviteUrl) return undefined;
  return <Button title="Invite a friend" icon="share-social" onPress={() => invite(inviteUrl)} />;
}

function invite(url: string): void {
  const message = `Join me on Brivano and let's chat: ${url}`;
  offerToShare({ title: 'Join me on Brivano', message, url });
}

/**
 * `onWallet` is split off so that the rest is a plain `ChatBonus`, which can be spread into
 * `BonusProgress` unchanged.
 */
function Bonus({ onWallet, ...bonus }: ChatBonus & { onWallet: () => void }) {
  const { state, required, eachWay, amountUsd, inviteUrl, friends, friendsInvited } = bonus;
  // Formatted once, because the heading, the paid card and the steps all name the same local
  // amount.
  const inKsh = ksh(bonus.amountLocal);
  return (
    <>
      <Head icon="gift" title="Chat Bonus" text={`$${amountUsd} (${inKsh}) to your wallet, once`} />
      {state === 'paid' ? (
        <Card tone="good" style={styles.card}>
          <Text style={[type.h2, styles.good]}>Paid</Text>
          <Text style={styles.text}>
            {`${inKsh} was added to your wallet. Thank you for bringing your friends.`}
          </Text>
          <Button title="View wallet" variant="secondary" onPress={onWallet} />
        </Card>
      ) : (
        <BonusProgress {...bonus} />
      )}
      <Section title="How it works" cards>
        <Card style={styles.card}>
          {[
            'Invite friends with your link. A friend counts once they have joined Brivano.',
            `Chat with each of them: at least ${eachWay} messages from you and ${eachWay} from them.`,
            `When ${required} friends count, claim $${amountUsd} (${inKsh}). It goes to your wallet, once.`,
          ].map((step, index) => (
            <Row key={step} style={styles.step}>
              <Text style={styles.number}>{index + 1}</Text>
              <Text style={[styles.text, styles.words]}>{step}</Text>
            </Row>
          ))}
        </Card>
      </Section>
      {inviteUrl !== '' && state !== 'paid' && <InviteLink url={inviteUrl} />}
      <Section title={`Friends you invited (${friendsInvited})`}>
        {friends.length === 0 ? (
          <Card>
            <Row style={styles.step}>
              <Icon name="people-outline" size={24} color={c.muted} />
              <Text style={[styles.text, styles.words]}>Invite a friend to get started.</Text>
            </Row>
          </Card>
        ) : (
          friends.map((friend, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: friends have no id, and two may share a name
            <Friend key={index} {...friend} eachWay={eachWay} />
          ))
        )}
      </Section>
    </>
  );
}

/**
 * The claim text depends on `state` and not on the count, so a full bar alone doesn't promise that
 * the bonus can be claimed. The bar takes a percentage, hence the share times 100. When `upToDate`
 * is false, a note explains why a recent message or friend may not be counted yet.
 */
function BonusProgress({ state, required, friendsQualified, amountUsd, upToDate }: ChatBonus) {
  const label = `${friendsQualified} of ${required} friends`;
  return (
    <Card style={styles.card}>
      <Text style={type.h3}>{label}</Text>
      <Progress pct={shareOf(friendsQualified, required) * 100} accessibilityLabel={label} />
      {state === 'ready' && (
        <Text style={[styles.text, styles.good]}>
          {`You completed the challenge. Claim your $${amountUsd} below.`}
        </Text>
      )}
      {!upToDate && <Text style={type.small}>Counts may be a few minutes old.</Text>}
    </Card>
  );
}

/**
 * The whole row is one button with its own label, so a screen reader doesn't spell out the
 * address. The text is cut to one line, but the full address is copied.
 */
const InviteLink = ({ url }: { url: string }) => (
  <Touch
    role="button"
    aria-label="Copy your invite link"
    onPress={() => void copyText(url, 'Copied', 'Your invite link is copied.')}
    style={({ pressed }) => [styles.link, pressed && styles.pressed]}
  >
    <Icon name="link" size={20} color={c.green} />
    <Text numberOfLines={1} style={[type.body, styles.words]}>
      {url}
    </Text>
    <Icon name="copy-outline" size={20} color={c.green} />
  </Touch>
);

/**
 * `accessible` joins the icon, name and counts into one element, and its label says in words what
 * the icon shows by shape and colour. Whether a friend counts comes from `qualified`; it isn't
 * worked out from the messages here.
 */
function Friend(props: ChatBonus['friends'][number] & { eachWay: number }) {
  const { name, qualified, sent, received, eachWay } = props;
  // Counts stop at the required number, so that no row reads "12 of 5". With 5 each way, 12 sent
  // and 3 received become "You sent 5 of 5 · they sent 3 of 5".
  const [ownCount, otherCount] = [sent, received].map((count) => Math.min(count, eachWay));
  const messages = `You sent ${ownCount} of ${eachWay} · they sent ${otherCount} of ${eachWay}`;
  return (
    <View
      accessible
      aria-label={`${name}, ${qualified ? 'counts' : 'doesn’t count yet'}. ${messages}`}
      style={styles.friend}
    >
      <Icon
        name={qualified ? 'checkmark-circle' : 'ellipse-outline'}
        size={24}
        color={qualified ? c.green : c.muted}
      />
      <View style={styles.words}>
        <Text numberOfLines={1} style={type.h3}>
          {name}
        </Text>
        <Text style={type.small}>{messages}</Text>
      </View>
    </View>
  );
}

/**
 * The step number is a circle because its line height equals its width of 24 and the radius is
 * half of that; change the three together. In `text`, the line height and colour come after the
 * spread so that they override those of the body type.
 */
const styles = StyleSheet.create({
  card: { gap: 12 },
  text: { ...type.body, lineHeight: 20, color: c.textSoft },
  good: { fontWeight: '700', color: c.greenDark },
  step: { alignItems: 'flex-start', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  number: {
    width: 24,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 24,
    fontWeight: '800',
    textAlign: 'center',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
  link: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 50,
    marginBottom: space.md,
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  pressed: { opacity: 0.75 },
  friend: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
});

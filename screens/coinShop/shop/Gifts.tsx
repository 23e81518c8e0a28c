import { StyleSheet, Text, View } from 'react-native';
import { claimGift, type GiftSend, receivedGifts } from '../../../member-frame/data/gifts';
import { Async, Button, Card, Heading } from '../../../member-frame/kit';
import { NOTHING_DONE } from '../../../member-frame/kit/once';
import { useAction } from '../../../member-frame/kit/useAction';
import { useAsync } from '../../../member-frame/kit/useAsync';
import { Icon } from '../../../platform/Icon';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';

interface GiftsProps {
  onBrowse: () => void;
  onClaimed: () => void;
}

/** The gifts that other members sent in a chat. */
export function Gifts({ onBrowse, onClaimed }: GiftsProps) {
  const load = useAsync(receivedGifts, []);
  const claiming = useAction(async (id: number) => claimGift(id), {
    alert: 'Could not claim',
    failure: 'Please try again.',
    once: {
      name: 'claimed gift',
      told: () => ['your gift', 'claimed'],
      ask: async (id) => {
        const gift = (await receivedGifts()).gifts.find(({ sendId }) => sendId === id);
        return gift?.state === 'claimed' ? gift : gift && NOTHING_DONE;
      },
    },
    done: () => {
      load.reload();
      onClaimed();
    },
  });
  const unclaimed = load.data?.unclaimed ?? 0;
  return (
    <>
      <Card>
        <Heading style={styles.title}>Send a gift</Heading>
        <Text style={styles.text}>
          Gifts move diamonds between members. Cash never moves this way — a gift cannot be used to
          pay someone off-platform.
        </Text>
        <Text style={styles.note}>
          You send a gift from a conversation, so it reaches the right person and they can claim it
          in the chat.
        </Text>
        <Button
          title="Browse gifts"
          accessibilityLabel="Browse the gift catalogue"
          variant="secondary"
          onPress={onBrowse}
        />
      </Card>
      <Heading style={styles.heading}>
        {unclaimed > 0 ? `Gifts received · ${unclaimed} to claim` : 'Gifts received'}
      </Heading>
      <Async load={load} failed={{ text: load.error }}>
        {({ gifts }) =>
          gifts.length === 0 ? (
            <Text style={[styles.text, styles.none]}>
              No gifts yet. When somebody sends you one it appears here, and you can claim it from
              this page or from the chat it arrived in.
            </Text>
          ) : (
            gifts.map((gift) => (
              <GiftRow
                key={gift.sendId}
                gift={gift}
                isClaiming={claiming.sending?.[0] === gift.sendId}
                onClaim={() => void claiming.run(gift.sendId)}
              />
            ))
          )
        }
      </Async>
    </>
  );
}

interface GiftRowProps {
  gift: GiftSend;
  isClaiming: boolean;
  onClaim: () => void;
}

const STATES: Readonly<Record<string, string | undefined>> = {
  claimed: 'Claimed',
  expired: 'Expired',
};

function GiftRow({ gift, isClaiming, onClaim }: GiftRowProps) {
  const { from = 'a friend', message, name, quantity = 1, state = '', canClaim } = gift;
  const isClaimed = state === 'claimed';
  return (
    <Card style={styles.gift}>
      <Icon
        name={isClaimed ? 'gift' : 'gift-outline'}
        size={24}
        color={isClaimed ? colors.text3 : colors.greenVal}
      />
      <View style={styles.words}>
        <Text style={styles.from}>{`From ${from}`}</Text>
        {message ? (
          <Text numberOfLines={2} style={styles.text}>
            {message}
          </Text>
        ) : null}
        <Text style={styles.name}>{quantity > 1 ? `${name} ×${quantity}` : name}</Text>
      </View>
      {canClaim ? (
        <Button
          title={isClaiming ? 'Claiming…' : 'Claim'}
          accessibilityLabel={`Claim the gift from ${from}`}
          disabled={isClaiming}
          onPress={onClaim}
        />
      ) : (
        <Text style={styles.text}>{STATES[state]}</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { marginBottom: 4, fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { fontSize: 14, lineHeight: 20, color: colors.text2 },
  none: { marginBottom: space.lg },
  note: { marginVertical: space.md, fontSize: 13, lineHeight: 19, color: colors.text3 },
  heading: {
    marginTop: space.sm,
    marginBottom: space.md,
    fontSize: 19,
    fontWeight: '800',
    color: colors.text1,
  },
  gift: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  from: { fontSize: 15, fontWeight: '700', color: colors.text1 },
  name: { fontSize: 14, fontWeight: '700', color: colors.goldVal },
});

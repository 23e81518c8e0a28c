/*
 * Renders one row for each gift it is given and claims a gift when its button is pressed. The list
 * itself belongs to the parent, so a successful claim is remembered here by id and laid over the
 * parent's data, and then the parent is told. Only one shared action does the claiming. Its
 * running arguments tell which row is busy.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { claimGift, type GiftSend, getReceivedGifts } from '@/member-frame/data/gifts';
import { Button, Card } from '@/member-frame/kit';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { lookUp } from '@/utils/lookUp';

/** If the server doesn't send the name. */
const A_FRIEND = 'a friend';

interface ReceivedGiftsProps {
  gifts: readonly GiftSend[];
  onClaimed: () => void;
}

/**
 * Lists the gifts that other members sent in a chat. A gift that is claimed here stays in the list
 * as “Claimed”.
 */
export function ReceivedGifts({ gifts, onClaimed }: ReceivedGiftsProps) {
  // Ids claimed since this list was mounted. They keep a row on “Claimed” even while `gifts` still
  // holds the old state.
  const [claimedIds, setClaimedIds] = useState<readonly number[]>([]);
  // The request needs only the id. The name travels along as a second argument so that `describe`
  // can put it into words.
  const claiming = useAction(async (id: number, _from: string) => claimGift(id), {
    alert: 'Could not claim',
    failure: 'Please try again.',
    once: {
      name: 'gift from a friend',
      describe: (_, from) => [`the gift from ${from}`, 'claimed'],
      // Finds out from a fresh list what became of a claim. There are three results: the gift if
      // it is claimed, `NOTHING_DONE` if it is listed in another state, and undefined if it isn't
      // listed, which leaves the question open.
      check: async (id) => {
        const gift = (await getReceivedGifts()).gifts.find(({ sendId }) => sendId === id);
        return gift?.state === 'claimed' ? gift : gift && NOTHING_DONE;
      },
    },
    onDone: (_, [id]) => {
      // Adds to the previous array, not to the one from the render that started the claim, so
      // claims that finish close together are all kept.
      setClaimedIds((previous) => [...previous, id]);
      onClaimed();
    },
  });
  return gifts.map((gift) => {
    // The copy changes both fields, because `state` picks the icon and the label while `canClaim`
    // alone decides whether the button is there.
    const isClaimed = claimedIds.includes(gift.sendId);
    return (
      <GiftRow
        key={gift.sendId}
        gift={isClaimed ? { ...gift, state: 'claimed', canClaim: false } : gift}
        isClaiming={claiming.runningArgs?.[0] === gift.sendId}
        onClaim={() => void claiming.run(gift.sendId, gift.from ?? A_FRIEND)}
      />
    );
  });
}

interface GiftRowProps {
  gift: GiftSend;
  isClaiming: boolean;
  onClaim: () => void;
}

const STATE_LABELS: Readonly<Record<string, string | undefined>> = {
  claimed: 'Claimed',
  expired: 'Expired',
};

function GiftRow({ gift, isClaiming, onClaim }: GiftRowProps) {
  // A missing quantity counts as 1, and the multiplier appears only above 1: 3 gives “×3” after
  // the name, 1 gives the name alone.
  const { from = A_FRIEND, message, name, quantity = 1, state = '', canClaim } = gift;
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
        <Text style={styles.text}>{lookUp(STATE_LABELS, state)}</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  gift: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  text: mintType.body,
  from: mintType.label,
  name: { fontSize: 14, fontWeight: '700', color: colors.goldVal },
});

/*
 * Explains how gifts are sent and lists the ones the member has received, with the number still to
 * claim in the heading. Sending isn't possible here: the button only calls `onBrowse`. A claim
 * made in the list reloads it and is passed on to the parent.
 */
import { StyleSheet, Text } from 'react-native';
import { ReceivedGifts } from '@/member-frame/cards/ReceivedGifts';
import { getReceivedGifts } from '@/member-frame/data/gifts';
import { Async, Button, Card, Heading } from '@/member-frame/kit';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface GiftsProps {
  /**
   * The parent decides where browsing leads and what else a claim has to update, such as a balance
   * shown outside this tab.
   */
  onBrowse: () => void;
  onClaimed: () => void;
}

/** Shows the gifts that other members have sent in a chat. */
export function Gifts({ onBrowse, onClaimed }: GiftsProps) {
  const load = useAsync(getReceivedGifts, []);
  // Stays 0 until the gifts have loaded, and also if the first load fails, so the heading then
  // makes no claim about how many are waiting.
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
      <Async load={load} failure={{ text: load.error }}>
        {({ gifts }) =>
          gifts.length === 0 ? (
            <Text style={[styles.text, styles.none]}>
              No gifts yet. When somebody sends you one it appears here, and you can claim it from
              this page or from the chat it arrived in.
            </Text>
          ) : (
            <ReceivedGifts
              gifts={gifts}
              onClaimed={() => {
                // The reload updates both the list and the count in the heading, as they come from
                // the same reply. The parent has to be told separately, because it can't see this
                // load.
                load.reload();
                onClaimed();
              }}
            />
          )
        }
      </Async>
    </>
  );
}

const styles = StyleSheet.create({
  title: { marginBottom: 4, fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: mintType.body,
  none: { marginBottom: space.lg },
  note: { marginVertical: space.md, fontSize: 13, lineHeight: 19, color: colors.text3 },
  heading: {
    marginTop: space.sm,
    marginBottom: space.md,
    fontSize: 19,
    fontWeight: '800',
    color: colors.text1,
  },
});

/*
 * Draws a gift inside a chat message: who sent it, its picture, name, diamonds and note, and what
 * has become of it. GiftCard shows what the message itself carries and hands the remaining props
 * to Status, which picks a claim button, a line drawn by Outcome, or nothing. The components keep
 * no state: a press reports the gift through onClaim, and the result shows once new giftState and
 * isClaiming props come in.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { GiftSend } from '@/member-frame/data/gifts';
import { Icon, type IconName } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import type { GiftMeta } from '@/services/chat/threadMessage';
import { c } from '@/theme/tokens';
import { dayAndMonth } from '@/utils/dates';
import { withoutGaps } from '@/utils/gaps';
import { serverTime } from '@/utils/time';

export interface GiftCardProps {
  gift: GiftMeta;
  isMine: boolean;
  /** The sender's message. */
  note: string;
  /** The status of the gift. `undefined` until the server has sent it. */
  giftState?: GiftSend;
  /**
   * While this is true, the claim button is dimmed, can't be pressed and reads “Claiming…”, so a
   * second tap doesn't claim again.
   */
  isClaiming?: boolean;
  /**
   * Gets the sendId of giftState, so it can't be called before the status has arrived.
   */
  onClaim: (sendId: number) => void;
}

/**
 * The rest props hold giftState, isClaiming and onClaim. Because isMine is taken out for the
 * colours here, it has to be passed on to Status by name.
 */
export function GiftCard({ gift, isMine, note, ...status }: GiftCardProps) {
  // The quantity is shown from 2 upwards: three of “Rose” read “Rose x3”, a single one just
  // “Rose”.
  const { name, quantity, image, diamonds } = gift;
  // This is `false` on the other member's card, which React Native skips in a style array.
  const textStyle = isMine && styles.inkOnMine;
  return (
    <View style={[styles.card, isMine && styles.mine]}>
      <View style={styles.line}>
        <Icon name="gift" size={15} color={isMine ? c.white : c.green} />
        <Text style={[styles.kicker, textStyle]}>
          {isMine ? 'You sent a gift' : 'Sent you a gift'}
        </Text>
      </View>
      {image ? <Picture source={mediaSource(image)} style={styles.picture} /> : null}
      <Text numberOfLines={2} style={[styles.name, textStyle]}>
        {quantity > 1 ? `${name} x${quantity}` : name}
      </Text>
      <View style={styles.line}>
        <Icon name="diamond" size={14} color={isMine ? c.white : c.green} />
        <Text style={[styles.diamonds, textStyle]}>{diamonds}</Text>
      </View>
      {note ? <Text style={[styles.note, textStyle]}>{withoutGaps(note)}</Text> : null}
      <Status isMine={isMine} {...status} />
    </View>
  );
}

type StatusProps = Pick<GiftCardProps, 'isMine' | 'giftState' | 'isClaiming' | 'onClaim'>;

function Status({ isMine, giftState, isClaiming, onClaim }: StatusProps) {
  if (!giftState) return null;
  const { sendId, name, canClaim, state, claimBy } = giftState;
  // Without a claimBy, this stays falsy, and the lines that mention a deadline are left out.
  const deadline = claimBy && dayAndMonth(serverTime(claimBy));
  // Checked before the state, so a gift that can be claimed gets the button whatever its state
  // says.
  if (canClaim) {
    return (
      <>
        <Pressable
          role="button"
          aria-label={`Claim ${name}`}
          aria-busy={isClaiming}
          disabled={isClaiming}
          onPress={() => onClaim(sendId)}
          style={[styles.claim, isClaiming && styles.off]}
        >
          <Icon name="gift" size={16} color={c.white} />
          <Text style={styles.claimText}>{isClaiming ? 'Claiming…' : 'Claim'}</Text>
        </Pressable>
        {deadline && <Text style={styles.outcome}>{`Claim by ${deadline}`}</Text>}
      </>
    );
  }
  if (state === 'claimed')
    return <Outcome isMine={isMine} icon="checkmark-circle" text="Claimed" />;
  // Neither claimed nor expired, and this member can't claim it. Without a deadline there is
  // nothing to tell.
  if (state !== 'expired') {
    return deadline ? (
      <Outcome isMine={isMine} icon="time-outline" text={`Can be claimed until ${deadline}`} />
    ) : null;
  }
  // Only expired gifts get here, and the two sides read different texts.
  const text = isMine ? 'Not claimed · returned to you' : 'Not claimed in time';
  return <Outcome isMine={isMine} icon="time-outline" text={text} />;
}

function Outcome({ isMine, icon, text }: { isMine: boolean; icon: IconName; text: string }) {
  return (
    <View style={styles.line}>
      <Icon name={icon} size={15} color={isMine ? c.white : c.muted} />
      <Text style={[styles.outcome, isMine && styles.inkOnMine]}>{text}</Text>
    </View>
  );
}

/**
 * In the style arrays, `mine` and `inkOnMine` come after the base styles, so that their colours
 * win.
 */
const styles = StyleSheet.create({
  card: {
    minWidth: 190,
    gap: 7,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 18,
    backgroundColor: c.card,
  },
  mine: { borderColor: c.greenDark, backgroundColor: c.greenDark },
  inkOnMine: { color: c.white },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  kicker: { fontSize: 12.5, fontWeight: '700', color: c.green },
  picture: { width: '100%', height: 120, borderRadius: 12, backgroundColor: c.tintPink },
  name: { fontSize: 16, fontWeight: '700', color: c.text },
  diamonds: { fontSize: 14, fontWeight: '700', color: c.text },
  note: { fontSize: 14.5, lineHeight: 20, color: c.text },
  claim: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    minHeight: 44,
    borderRadius: 12,
    backgroundColor: c.green,
  },
  off: { opacity: 0.6 },
  claimText: { fontSize: 15, fontWeight: '700', color: c.white },
  outcome: { flexShrink: 1, fontSize: 13, color: c.muted },
});

/*
 * Compares the price of an offer in diamonds with the member's earned balance and words the
 * result. The shortfall drives everything: above 0 it turns the status icon into an alert, names
 * the missing amount and adds a second card that converts it into quiz answers. At 0 that second
 * card is gone, and the status line depends on whether places are left.
 */
import type { RefObject } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { stillToPay } from '@/member-frame/data/merchants';
import { Button, Card } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { type OfferInfo, placesLeft, shortfallOf } from './info';

interface DiamondCostProps {
  info: OfferInfo;
  /** The section that tells how to earn more diamonds. */
  earningView: RefObject<View | null>;
  /**
   * Called by the quiz button, which is only there while diamonds are missing.
   */
  onQuiz: () => void;
}

/** Shows what the offer costs, and how many diamonds the member has. */
export function DiamondCost({ info, earningView, onQuiz }: DiamondCostProps) {
  const { offer, merchant, wallet, rate } = info;
  // Never negative, so 0 means that the member has enough. The section with `earningView` is
  // mounted only above 0, so the ref holds null otherwise and its users must check for that.
  const shortfall = shortfallOf(info);
  const paymentPlace = merchant.isOnlineOnly ? 'to the seller' : 'at the counter';
  const diamondsPerAnswer = rate.diamondsPerCorrectAnswer;
  // Rounded up, because part of an answer earns nothing. An offer for 50 with 32 earned leaves 18
  // missing, and at 5 per answer 18 / 5 = 3.6 becomes 4 answers.
  const answerCount = Math.ceil(shortfall / diamondsPerAnswer);
  return (
    <>
      <Card tone="good">
        <View style={styles.line}>
          <Gem size={20} />
          <Text style={type.h3}>Use {offer.diamondCost} diamonds to unlock</Text>
        </View>
        {offer.item.priceKes > 0 && (
          <Text style={styles.text}>
            You still pay {stillToPay(offer)} {paymentPlace}.
          </Text>
        )}
        <Text style={styles.text}>
          You can spend: <Text style={styles.strong}>{wallet.earned} diamonds</Text>
        </Text>
        <View style={styles.line}>
          <Icon
            name={shortfall > 0 ? 'alert-circle' : 'checkmark-circle'}
            size={18}
            color={shortfall > 0 ? c.goldDark : c.green}
          />
          <Text style={styles.strong}>{standingText(shortfall, placesLeft(offer) === 0)}</Text>
        </View>
      </Card>
      {shortfall > 0 && (
        <View ref={earningView}>
          <Card>
            <Text style={[type.body, styles.quiz]}>
              That is {answerCount} more correct quiz {answerCount === 1 ? 'answer' : 'answers'} —
              one correct answer earns {pluralize(diamondsPerAnswer, 'diamond')}.
            </Text>
            <Button title="Play a quiz" variant="secondary" onPress={onQuiz} />
          </Card>
        </View>
      )}
    </>
  );
}

/**
 * Missing diamonds are reported first, so a member who is short sees the amount even if all places
 * are claimed. An offer without a limit has `undefined` places, which isn't 0, so it doesn't count
 * as claimed.
 */
function standingText(shortfall: number, isAllClaimed: boolean): string {
  if (shortfall > 0) return `${pluralize(shortfall, 'more diamond')} needed`;
  return isAllClaimed ? 'All claimed' : 'You can use this offer';
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { marginVertical: 4, fontSize: 14, color: c.textSoft },
  strong: { fontSize: 14, fontWeight: '700', color: c.text },
  quiz: { marginBottom: space.md, lineHeight: 20 },
});

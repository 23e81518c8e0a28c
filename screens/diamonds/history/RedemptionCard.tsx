/*
 * Shows one redemption as a card: what was bought and where, when, its state, and what it saved
 * and cost. The state decides most of the look: a confirmed one gets the green colours, the saving
 * and a row for reporting the merchant, while a reversed one keeps just the cost. The card doesn't
 * send the report itself, but leaves that to `onReport`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Redemption } from '@/member-frame/data/diamonds';
import { Badge, Card, Diamonds } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { c, radius, type } from '@/theme/tokens';
import { shortDateWithYear, timeOfDay } from '@/utils/dates';
import { serverTime } from '@/utils/time';

interface RedemptionCardProps {
  redemption: Redemption;
  /**
   * Gets no arguments, so the caller must bind the redemption that this card shows.
   */
  onReport: () => void;
}

export function RedemptionCard({ redemption, onReport }: RedemptionCardProps) {
  const { itemName, merchantName, itemPhotoUrl, shillingsSaved, diamondsSpent } = redemption;
  // Everything below tests this one flag, so a state other than 'confirmed' is labelled "Reversed"
  // and can't be reported.
  const isConfirmed = redemption.state === 'confirmed';
  // May be NaN. The date line is then left out, since the formatters would have no real time to
  // work with.
  const at = serverTime(redemption.redeemedAt);
  return (
    <Card>
      <View style={styles.row}>
        <Picture
          source={mediaSource(itemPhotoUrl)}
          style={[styles.photo, isConfirmed && styles.good]}
          fallback={
            <Icon
              name={isConfirmed ? 'checkmark-circle-outline' : 'return-down-back'}
              size={24}
              color={isConfirmed ? c.green : c.muted}
            />
          }
        />
        <View style={styles.words}>
          <Text style={type.h3}>{itemName}</Text>
          <Text style={type.small}>{merchantName}</Text>
          {!Number.isNaN(at) && (
            <Text style={type.small}>{`${shortDateWithYear(at)}, ${timeOfDay(at)}`}</Text>
          )}
          <Badge
            label={isConfirmed ? 'Confirmed' : 'Reversed'}
            tone={isConfirmed ? 'green' : 'grey'}
          />
        </View>
        <View style={styles.right}>
          {isConfirmed && (
            <>
              <Text style={styles.saved}>{`KSh ${shillingsSaved}`}</Text>
              <Text style={type.tiny}>saved</Text>
            </>
          )}
          <Diamonds amount={diamondsSpent} size="sm" />
        </View>
      </View>
      {isConfirmed && (
        <View style={styles.report}>
          <Icon name="alert-circle-outline" size={17} color={c.muted} />
          <Text style={[type.small, styles.words]}>Merchant did not honour this?</Text>
          <Touch role="button" aria-label={`Report ${itemName}`} hitSlop={14} onPress={onReport}>
            <Text style={styles.link}>Report</Text>
          </Touch>
        </View>
      )}
    </Card>
  );
}

/**
 * `words` serves both the middle column and the report question. Its `flex: 1` takes the spare
 * width, which pushes the amounts and the Report link to the right edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  photo: { width: 52, height: 52, borderRadius: radius.sm, backgroundColor: c.surface2 },
  good: { backgroundColor: c.greenSoft },
  words: { flex: 1, gap: 3 },
  right: { alignItems: 'flex-end', gap: 2 },
  saved: { fontSize: 15, fontWeight: '800', color: c.green },
  report: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginTop: 12,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  link: { fontSize: 14, fontWeight: '700', color: c.red },
});

import { ScrollView, StyleSheet, View } from 'react-native';
import { Button, Card } from '../../../member-frame/kit';
import { ValueRow } from '../../../member-frame/kit/ListRow';
import { Notice } from '../../../member-frame/kit/Notice';
import { Headline } from '../../../member-frame/kit/older/Headline';
import { Icon } from '../../../platform/Icon';
import { colors } from '../../../theme/colors';
import { radius } from '../../../theme/tokens';
import { useMoney } from '../../../utils/currency';
import { Stakes } from '../round/Stakes';

interface ConfirmEntryProps {
  categoryName: string;
  /** In US dollars, as is the cash. */
  fee: number;
  cash: number;
  busy: boolean;
  onConfirm: () => void;
  onCancel: () => void;
}

/** What the entry costs, what it leaves and what it can pay. */
export function ConfirmEntry(props: ConfirmEntryProps) {
  const { categoryName, fee, cash, busy, onConfirm, onCancel } = props;
  const { fmtWalletUSD } = useMoney();
  const isEnough = cash >= fee;
  return (
    <ScrollView style={styles.sheet}>
      <Headline
        sign={
          <View style={styles.sign}>
            <Icon name="diamond-outline" size={26} color={colors.greenVal} />
          </View>
        }
        title="Confirm Entry"
        text={categoryName}
      />
      <Card>
        <ValueRow label="Entry fee" value={fmtWalletUSD(fee)} />
        <ValueRow label="Current balance" value={fmtWalletUSD(cash)} />
        <View style={styles.rule} />
        <ValueRow
          strong
          label="Balance after"
          value={fmtWalletUSD(cash - fee)}
          color={isEnough ? colors.greenVal : colors.red}
        />
      </Card>
      <Card tone="good">
        <Stakes fee={fee} />
      </Card>
      {!isEnough && (
        <Notice
          tone="red"
          icon="warning-outline"
          text={`Insufficient balance. Top up ${fmtWalletUSD(fee - cash)} to play.`}
        />
      )}
      <View style={styles.buttons}>
        <Button
          title="Cancel"
          variant="secondary"
          disabled={busy}
          onPress={onCancel}
          style={styles.button}
        />
        <Button
          title={`Pay ${fmtWalletUSD(fee)}`}
          disabled={!isEnough}
          busy={busy}
          onPress={onConfirm}
          style={styles.button}
        />
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  sheet: { flexGrow: 0 },
  sign: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: colors.greenBg,
  },
  rule: { height: 1, marginVertical: 4, backgroundColor: colors.border },
  buttons: { flexDirection: 'row', gap: 10 },
  button: { flex: 1 },
});

/*
 * Turns a transfer policy into short icon-and-text rules inside one blue notice, followed by a
 * button that opens the transfer list through go. The policy's numbers go straight into the
 * sentences, so the wording follows its limits.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TransferPolicy } from '@/member-frame/data/diamonds';
import { Button } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

/** Shows the rules for sending diamonds to other members. */
export function Rules({ policy, go }: { policy: TransferPolicy; go: Navigate }) {
  // The two day counts are treated differently: maxExpiryDays is always quoted, while archiveDays
  // of 0 or less drops the archiving rule.
  const { enabled, maxExpiryDays, archiveDays } = policy;
  // With sending switched off, the button disappears along with the rules.
  if (!enabled) return null;
  return (
    <Notice tone="blue" title="Sending and receiving">
      <Rule
        icon="paper-plane-outline"
        text="Send earned diamonds to any member by email or phone. They leave your wallet straight away."
      />
      <Rule
        icon="time-outline"
        text={`The person you send to has to claim within the window you pick — up to ${maxExpiryDays} days. If they do not, every diamond comes back to you.`}
      />
      {archiveDays > 0 && (
        <Rule
          icon="archive-outline"
          text={`Diamonds you claim from someone else must be used within ${archiveDays} days. After that they are archived — still shown here, but no longer spendable.`}
        />
      )}
      <Button
        title="Diamonds sent and received"
        variant="secondary"
        onPress={() => go('community-transfers')}
        style={styles.button}
      />
    </Notice>
  );
}

/**
 * The text style's flex: 1 makes long sentences wrap beside the icon.
 */
function Rule({ icon, text }: { icon: IconName; text: string }) {
  return (
    <View style={styles.rule}>
      <Icon name={icon} size={16} color={c.blue} style={styles.icon} />
      <Text style={styles.text}>{text}</Text>
    </View>
  );
}

/**
 * The 2-point icon margin centres a 16-point icon on the first 20-point text line: (20 - 16) / 2 =
 * 2.
 */
const styles = StyleSheet.create({
  rule: { flexDirection: 'row', gap: 8, marginTop: 4 },
  icon: { marginTop: 2 },
  text: { flex: 1, fontSize: 14, lineHeight: 20, color: c.textSoft },
  button: { marginTop: 10 },
});

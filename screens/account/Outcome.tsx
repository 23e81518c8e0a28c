import { StyleSheet, Text } from 'react-native';
import { InSight } from '@/member-frame/kit/InSight';
import { LiveRegion } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';

interface OutcomeProps {
  problem?: string;
  success?: string | false;
  centred?: boolean;
  /** Scrolls the page to the text, for pages where it may be out of sight. */
  isFar?: boolean;
}

/** Says how the last save ended. A screen reader reads it out when it changes. */
export function Outcome({ problem, success, centred, isFar }: OutcomeProps) {
  const text = [styles.text, centred && styles.centred];
  const words = (
    <>
      {problem && <Text style={[text, styles.bad]}>{problem}</Text>}
      {success && <Text style={[text, styles.good]}>{success}</Text>}
    </>
  );
  return (
    <LiveRegion>{isFar && (problem || success) ? <InSight>{words}</InSight> : words}</LiveRegion>
  );
}

const styles = StyleSheet.create({
  text: { marginVertical: 12, fontSize: 14, lineHeight: 20, fontWeight: '600' },
  centred: { marginTop: 0, textAlign: 'center' },
  bad: { color: colors.red },
  good: { color: colors.greenVal },
});

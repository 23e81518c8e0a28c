/*
 * Draws a meter, a label and three requirements for the password being typed. Each render passes
 * the whole password to scorePassword, and all that is shown follows from the result, so no state
 * is kept here. Length is the one firm requirement; the other two are worded as suggestions.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';
import { MIN_LENGTH, scorePassword } from './score';

const SEGMENTS = [1, 2, 3, 4];
/**
 * Keyed by the labels that scorePassword returns, so the lookup needs no default. The empty label
 * stands for no rating yet.
 */
const INKS = { '': colors.text3, Weak: colors.red, Fair: colors.goldVal, Strong: colors.greenVal };

/** Rates a new password while it is typed. */
export function Strength({ password }: { password: string }) {
  const { score, label, isLongEnough, isMixed, isUncommon } = scorePassword(password);
  // A score of 3 fills all four segments, while 1 and 2 light as many as they say. The meter
  // therefore never stops at three.
  const litCount = score === 3 ? 4 : score;
  const ink = INKS[label];
  // LiveRegion is rendered even without a label, since screen readers announce changes inside a
  // region that already exists. The meter is hidden from them because the label says the same.
  return (
    <View style={styles.all}>
      <View aria-hidden style={styles.meter}>
        {SEGMENTS.map((part) => (
          <View key={part} style={[styles.part, part <= litCount && { backgroundColor: ink }]} />
        ))}
      </View>
      <LiveRegion>
        {label && (
          <Text style={[styles.label, { color: ink }]}>{`Password strength: ${label}`}</Text>
        )}
      </LiveRegion>
      <Requirement isMet={isLongEnough} text={`At least ${MIN_LENGTH} characters`} />
      <Requirement isMet={isMixed} text="Use a mix of letters and numbers (suggested)" />
      <Requirement isMet={isUncommon} text="Avoid names and common phrases (suggested)" />
    </View>
  );
}

/**
 * Joins icon and text into one accessible element, whose label puts into words what the icon shows
 * by shape and colour.
 */
function Requirement({ isMet, text }: { isMet: boolean; text: string }) {
  return (
    <View accessible aria-label={`${text}: ${isMet ? 'met' : 'not met'}`} style={styles.wish}>
      <Icon
        name={isMet ? 'checkmark-circle' : 'ellipse-outline'}
        size={18}
        color={isMet ? colors.greenVal : colors.text3}
      />
      <Text style={[styles.text, isMet && styles.met]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  all: { marginTop: 10, gap: 6 },
  meter: { flexDirection: 'row', gap: 6 },
  part: { flex: 1, height: 5, borderRadius: 3, backgroundColor: colors.border },
  label: { fontSize: 13, fontWeight: '700' },
  wish: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { flex: 1, fontSize: 13, lineHeight: 18, color: colors.text3 },
  met: { color: colors.text1 },
});

/*
 * Lets the member choose between pickup and delivery as a pair of radio buttons. The parent owns
 * the selected mode: a press only reports the new one through `onChange`, and the highlight moves
 * when `value` comes back changed. ModeChoice works out from `options` whether each way is offered
 * and what its second line says, and ModeOption draws the result.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FulfilmentOptions, FulfilmentWay } from '@/member-frame/data/orders';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

interface ModeChoiceProps {
  value: FulfilmentWay['mode'];
  options: FulfilmentOptions | undefined;
  onChange: (mode: FulfilmentWay['mode']) => void;
}

/**
 * Missing options affect the two ways differently: pickup stays open unless the options rule it
 * out, whereas delivery can be chosen only once they say it is available.
 */
export function ModeChoice({ value, options, onChange }: ModeChoiceProps) {
  return (
    <View role="radiogroup" style={styles.ways}>
      <ModeOption
        icon="bag-handle-outline"
        title="Pickup"
        sub="Free"
        selected={value === 'pickup'}
        disabledSub={options && !options.pickupAvailable ? 'Not offered' : undefined}
        onPress={() => onChange('pickup')}
      />
      <ModeOption
        icon="bicycle-outline"
        title="Delivery"
        sub={options ? feeText(options) : ''}
        selected={value === 'delivery'}
        disabledSub={options?.available ? undefined : 'This shop does not deliver'}
        onPress={() => onChange('delivery')}
      />
    </View>
  );
}

/**
 * Any mode besides free and flat is priced as a base fee plus distance. A base of 100 and 20 per
 * km gives "From", the formatted 100, then "+" and the formatted 20 with "/km"; a `perKm` of 0
 * leaves only the "From" part.
 */
function feeText({ feeMode, flatFee, baseFee, perKm }: FulfilmentOptions): string {
  if (feeMode === 'free') return 'Free delivery';
  if (feeMode === 'flat') return ksh(flatFee);
  return `From ${ksh(baseFee)}${perKm ? ` + ${ksh(perKm)}/km` : ''}`;
}

interface ModeOptionProps {
  icon: IconName;
  title: string;
  sub: string;
  selected: boolean;
  /** Why this option can't be chosen. */
  disabledSub?: string;
  onPress: () => void;
}

function ModeOption({ icon, title, sub, selected, disabledSub, onPress }: ModeOptionProps) {
  // The reason doubles as the switch: any string, even an empty one, disables the option and
  // replaces `sub`, both on screen and in the label for screen readers.
  const isOff = disabledSub !== undefined;
  const text = disabledSub ?? sub;
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-disabled={isOff}
      aria-label={`${title}, ${text}`}
      disabled={isOff}
      onPress={onPress}
      style={[styles.method, selected && styles.on, isOff && styles.off]}
    >
      <Icon name={icon} size={24} color={isOff ? c.muted : c.green} />
      <Text style={[styles.title, isOff && styles.muted]}>{title}</Text>
      <Text style={[type.small, styles.sub]}>{text}</Text>
    </Pressable>
  );
}

/**
 * `on` trims the padding to 11 because its border is 2 wide: 11 + 2 equals the usual 12 + 1, so
 * the content doesn't shift on selection. Change these numbers together.
 */
const styles = StyleSheet.create({
  ways: { flexDirection: 'row', gap: 12, marginBottom: space.md },
  method: {
    flex: 1,
    alignItems: 'center',
    gap: 3,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  on: { padding: 11, borderWidth: 2, borderColor: c.green, backgroundColor: c.greenSoft },
  off: { opacity: 0.55 },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  muted: { color: c.muted },
  sub: { textAlign: 'center' },
});

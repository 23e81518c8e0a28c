/*
 * Shows one alert as a modal, with a box that fades and scales over a backdrop. The parent owns
 * the state: a tap only calls back, and the alert stays until the props change or the parent stops
 * rendering it. The box lays out the buttons, and each button's role, taken from its style and
 * position, selects its text colour and fill.
 */
import {
  Modal,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import { Eased } from '@/platform/Eased';
import { isBlindTap, useLayer } from '@/platform/tapRule';
import type { AlertButton, AlertRequest } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';

const SMALL_SCALE = 0.9;

interface AlertLayerProps {
  alert: AlertRequest;
  /** Different for each alert, so that each one fades in. */
  alertNumber: number;
  /**
   * Reverses the entrance: the page fades out within 100 ms and the box shrinks to 0.9 without a
   * spring.
   */
  isLeaving: boolean;
  onChoose: (button: AlertButton) => void;
  /**
   * Called for a tap on the backdrop and for Android's back button. Only the tap is checked with
   * isBlindTap first.
   */
  onDismiss: () => void;
  /**
   * Passed to the outer fade as onRest. The modal has no visible prop, so it stays open until the
   * parent stops rendering it.
   */
  onGone: () => void;
}

export default function AlertLayer(props: AlertLayerProps) {
  const { alert, alertNumber, isLeaving, onChoose, onDismiss, onGone } = props;
  // Both arguments are false while the alert leaves. Before that, the first is the alert's number,
  // so it changes when another alert takes over, and the second is true only if there are at least
  // two buttons.
  useLayer(!isLeaving && alertNumber, !isLeaving && alert.buttons.length > 1);
  return (
    <Modal transparent statusBarTranslucent animationType="none" onRequestClose={onDismiss}>
      <Eased
        key={alertNumber}
        from={{ opacity: 0 }}
        to={{ opacity: isLeaving ? 0 : 1 }}
        ms={isLeaving ? 100 : 150}
        onRest={onGone}
        style={styles.page}
      >
        <Pressable
          style={[StyleSheet.absoluteFill, styles.backdrop]}
          onPress={() => !isBlindTap() && onDismiss()}
          accessible={false}
          importantForAccessibility="no"
          tabIndex={-1}
          testID="alert-backdrop"
        />
        <Eased
          from={{ scale: SMALL_SCALE }}
          to={{ scale: isLeaving ? SMALL_SCALE : 1 }}
          ms={100}
          spring={!isLeaving}
        >
          <AlertBox alert={alert} onChoose={onChoose} />
        </Eased>
      </Eased>
    </Modal>
  );
}

interface AlertBoxProps {
  alert: AlertRequest;
  onChoose: (button: AlertButton) => void;
}

function AlertBox({ alert, onChoose }: AlertBoxProps) {
  const { width, height } = useWindowDimensions();
  // An alert without buttons still gets one. onChoose then receives this substitute, which isn't
  // in alert.buttons.
  const buttons = alert.buttons.length > 0 ? alert.buttons : [{ text: 'OK' }];
  // Two buttons fit side by side; three or more go below each other.
  const isStacked = buttons.length > 2;
  // Built once but placed in one of two spots: stacked buttons scroll with the text, so a long
  // list stays reachable on a low screen, while a row stays below the scroll view, visible under a
  // long message.
  const choices = (
    <View style={isStacked ? styles.column : styles.row}>
      {buttons.map((button, index) => {
        const text = button.text || 'OK';
        const role = roleOf(button, index === buttons.length - 1, isStacked);
        // In a row, the primary button takes the spare width. A lone button does too, even if its
        // style is cancel. With a cancel and a destructive button, neither grows.
        const isGrowing = !isStacked && (role === 'primary' || buttons.length === 1);
        return (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of an alert never move
            key={index}
            onPress={() => onChoose(button)}
            role="button"
            style={({ pressed }) => [
              styles.button,
              fills[role],
              isGrowing && styles.grows,
              text.includes(' ') && styles.shrinks,
              pressed && styles.pressed,
            ]}
          >
            <Text style={[styles.label, { color: inks[role] }]}>{text}</Text>
          </Pressable>
        );
      })}
    </View>
  );
  // The box takes 88% of the window's width up to 360: a window of 400 gives 352, one of 800 gives
  // 360.
  return (
    <View
      style={[styles.box, { width: Math.min(width * 0.88, 360), maxHeight: height * 0.88 }]}
      role="alert"
      aria-modal
    >
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        alwaysBounceVertical={false}
      >
        <Text style={styles.title}>{alert.title}</Text>
        {alert.message !== '' && <Text style={styles.message}>{alert.message}</Text>}
        {isStacked && choices}
      </ScrollView>
      {!isStacked && choices}
    </View>
  );
}

/**
 * Used as the key of both inks and fills, so a new role needs an entry in each.
 */
type Role = 'cancel' | 'destructive' | 'primary' | 'outline' | 'plain';

/**
 * An explicit style wins over the position, so an alert that ends with a cancel button has no
 * primary one. Three buttons without a style become outline, outline, primary; two become plain,
 * primary.
 */
function roleOf(button: AlertButton, isLast: boolean, isStacked: boolean): Role {
  if (button.style === 'cancel' || button.style === 'destructive') return button.style;
  if (isLast) return 'primary';
  return isStacked ? 'outline' : 'plain';
}

const inks: Record<Role, string> = {
  cancel: colors.text2,
  destructive: '#FFFFFF',
  primary: '#FFFFFF',
  outline: colors.text1,
  plain: colors.text1,
};

/**
 * These come after styles.button in the style list, so their border colour replaces its
 * transparent one. Each button has that border, so the role doesn't change its size.
 */
const fills = StyleSheet.create({
  cancel: { backgroundColor: colors.bg2, borderColor: colors.border },
  destructive: { backgroundColor: colors.red },
  primary: { backgroundColor: colors.greenVal },
  outline: { borderColor: colors.green },
  plain: {},
});

/**
 * The scroll view is only as high as its content and shrinks once the box reaches its maximum
 * height, which leaves room for a row of buttons.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  backdrop: { backgroundColor: 'rgba(0,0,0,0.28)' },
  box: {
    padding: 20,
    borderRadius: 20,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.bg1,
    boxShadow: '0 8px 24px rgba(11,31,22,0.18)',
  },
  scroll: { flexGrow: 0, flexShrink: 1 },
  title: { color: colors.text1, fontSize: 19, fontWeight: '800', textAlign: 'center' },
  message: { ...mintType.body, marginTop: 8, textAlign: 'center' },
  row: { flexDirection: 'row', justifyContent: 'center', gap: 10, marginTop: 20 },
  // Without a margin, the scroll view would cut off a border that isn't at a whole pixel.
  column: { gap: 8, marginTop: 20, marginHorizontal: 1 },
  button: {
    minWidth: 80,
    minHeight: 46,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 12,
  },
  grows: { flexGrow: 1 },
  // A single word would break.
  shrinks: { flexShrink: 1 },
  pressed: { opacity: 0.7 },
  label: { fontSize: 15, fontWeight: '700', textAlign: 'center' },
});

import { useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Animated,
  Modal,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import { type AlertButton, type AlertRequest, onAlert } from '../services/alert';
import { colors } from '../theme/colors';

const SMALL = 0.9;

/** Shows what `bvAlert` asks for, above everything else; one alert at a time. */
export function BvAlertProvider() {
  const [alert, setAlert] = useState<AlertRequest>();
  const [scale] = useState(() => new Animated.Value(SMALL));
  const [opacity] = useState(() => new Animated.Value(0));
  /** What is left to do of an alert that was answered and is fading away. */
  const leaving = useRef<(() => void) | undefined>(undefined);

  const open = useEffectEvent((request: AlertRequest) => {
    leaving.current?.();
    setAlert(request);
    scale.setValue(SMALL);
    opacity.setValue(0);
    Animated.parallel([
      Animated.spring(scale, { toValue: 1, tension: 80, friction: 10, useNativeDriver: true }),
      Animated.timing(opacity, { toValue: 1, duration: 150, useNativeDriver: true }),
    ]).start();
  });
  useEffect(() => onAlert((request) => open(request)), []);

  function close(chosen: AlertButton | undefined) {
    if (leaving.current) return;
    const leave = () => {
      if (leaving.current !== leave) return;
      leaving.current = undefined;
      setAlert(undefined);
      chosen?.onPress?.();
    };
    leaving.current = leave;
    Animated.parallel([
      Animated.timing(scale, { toValue: SMALL, duration: 100, useNativeDriver: true }),
      Animated.timing(opacity, { toValue: 0, duration: 100, useNativeDriver: true }),
    ]).start(leave);
  }

  if (!alert) return null;
  const dismiss = () => close(alert.buttons.find((button) => button.style === 'cancel'));
  return (
    <Modal transparent statusBarTranslucent animationType="none" onRequestClose={dismiss}>
      <Animated.View style={[styles.page, { opacity }]}>
        <Pressable
          style={[StyleSheet.absoluteFill, styles.backdrop]}
          onPress={dismiss}
          accessible={false}
          importantForAccessibility="no"
          tabIndex={-1}
          testID="alert-backdrop"
        />
        <Animated.View style={{ transform: [{ scale }] }}>
          <AlertBox alert={alert} onChoose={close} />
        </Animated.View>
      </Animated.View>
    </Modal>
  );
}

interface AlertBoxProps {
  alert: AlertRequest;
  onChoose: (button: AlertButton) => void;
}

function AlertBox({ alert, onChoose }: AlertBoxProps) {
  const { width, height } = useWindowDimensions();
  const buttons = alert.buttons.length > 0 ? alert.buttons : [{ text: 'OK' }];
  const stacked = buttons.length > 2;
  return (
    <View
      style={[styles.box, { width: Math.min(width * 0.88, 360), maxHeight: height * 0.88 }]}
      role="alert"
      aria-modal
    >
      <ScrollView style={styles.words} alwaysBounceVertical={false}>
        <Text style={styles.title}>{alert.title}</Text>
        {alert.message !== '' && <Text style={styles.message}>{alert.message}</Text>}
      </ScrollView>
      <View style={stacked ? styles.column : styles.row}>
        {buttons.map((button, at) => {
          const role = roleOf(button, at === buttons.length - 1, stacked);
          const grows = !stacked && (role === 'primary' || buttons.length === 1);
          return (
            <Pressable
              // biome-ignore lint/suspicious/noArrayIndexKey: the buttons of an alert never move
              key={at}
              onPress={() => onChoose(button)}
              role="button"
              style={({ pressed }) => [
                styles.button,
                fills[role],
                grows && styles.grows,
                pressed && styles.pressed,
              ]}
            >
              <Text style={[styles.label, { color: inks[role] }]}>{button.text || 'OK'}</Text>
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

type Role = 'cancel' | 'destructive' | 'primary' | 'outline' | 'plain';

function roleOf(button: AlertButton, last: boolean, stacked: boolean): Role {
  if (button.style === 'cancel' || button.style === 'destructive') return button.style;
  if (last) return 'primary';
  return stacked ? 'outline' : 'plain';
}

const inks: Record<Role, string> = {
  cancel: colors.text2,
  destructive: '#FFFFFF',
  primary: '#FFFFFF',
  outline: colors.text1,
  plain: colors.text1,
};

const fills = StyleSheet.create({
  cancel: { backgroundColor: colors.bg2, borderColor: colors.border },
  destructive: { backgroundColor: '#EF4444' },
  primary: { backgroundColor: colors.green },
  outline: { borderColor: colors.green },
  plain: {},
});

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
  words: { flexGrow: 0, flexShrink: 1 },
  title: { color: colors.text1, fontSize: 19, fontWeight: '800', textAlign: 'center' },
  message: {
    marginTop: 8,
    color: colors.text2,
    fontSize: 14,
    lineHeight: 20,
    textAlign: 'center',
  },
  row: { flexDirection: 'row', justifyContent: 'center', gap: 10, marginTop: 20 },
  column: { gap: 8, marginTop: 20 },
  button: {
    minWidth: 80,
    minHeight: 46,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 12,
  },
  grows: { flexGrow: 1 },
  pressed: { opacity: 0.7 },
  label: { fontSize: 15, fontWeight: '700', textAlign: 'center' },
});

/*
 * Replaces a screen that throws while rendering with a message and a button to go home. React
 * first calls getDerivedStateFromError, which makes render show the message, then
 * componentDidCatch, which logs the crash and records its route key. After later updates,
 * componentDidUpdate compares that key with the current one and clears the error once they differ.
 */
import { Component, type ErrorInfo, type ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { colors, mintType } from '@/theme/colors';
import type { RouteKey } from '@/utils/routes';

interface Props {
  routeKey: RouteKey;
  onGoHome: () => void;
  children: ReactNode;
}

/**
 * `failed` is separate from `error`, because code can throw anything, even undefined. `erroredOn`
 * is set a little later, in componentDidCatch.
 */
interface State {
  failed: boolean;
  error?: unknown;
  erroredOn?: RouteKey;
}

/** Returns the error's own message. It helps the people to whom members report the fault. */
const messageOf = (error: unknown): string => (error instanceof Error ? error.message : '');

/**
 * setState merges, so each field is named here. One left out would keep its old value after a
 * reset.
 */
const NO_ERROR: State = { failed: false, error: undefined, erroredOn: undefined };

/**
 * Keeps the frame working if a screen crashes. Shows screens again when the member opens another
 * one.
 */
export class ScreenErrorBoundary extends Component<Props, State> {
  override state = NO_ERROR;

  static getDerivedStateFromError(error: unknown): Partial<State> {
    return { failed: true, error };
  }

  override componentDidCatch(error: unknown, info: ErrorInfo) {
    const { routeKey } = this.props;
    console.error(
      '[screen-crash] %s failed to render: %s\n%s',
      routeKey,
      messageOf(error),
      info.componentStack,
    );
    this.setState({ erroredOn: routeKey });
  }

  override componentDidUpdate() {
    const { erroredOn } = this.state;
    // The key isn't recorded yet right after the crash, hence the first check. Other params with
    // the same key don't clear the error. The reset removes `erroredOn`, so the update it causes
    // ends here instead of looping.
    if (erroredOn && erroredOn !== this.props.routeKey) this.setState(NO_ERROR);
  }

  override render() {
    const { routeKey, onGoHome, children } = this.props;
    const { failed, error, erroredOn } = this.state;
    // The children aren't even rendered after a crash, so a screen that would work again stays
    // hidden until the reset.
    if (!failed) return children;
    return (
      <ScrollView style={styles.page} contentContainerStyle={styles.content}>
        <Heading style={styles.title} level={1}>
          This screen could not be shown
        </Heading>
        <Text style={styles.message}>{messageOf(error) || 'Something went wrong.'}</Text>
        <Text style={styles.small}>Screen: {erroredOn ?? routeKey}</Text>
        <Pressable
          onPress={onGoHome}
          role="button"
          aria-label="Go to the home screen"
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Text style={styles.label}>Go home</Text>
        </Pressable>
        <Text style={styles.small}>The rest of the app still works.</Text>
      </ScrollView>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.bg0 },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: 10, padding: 24 },
  title: { ...mintType.h2, textAlign: 'center' },
  message: { ...mintType.body, textAlign: 'center' },
  small: { color: colors.text3, fontSize: 12, textAlign: 'center' },
  button: {
    minHeight: 48,
    justifyContent: 'center',
    marginVertical: 8,
    paddingHorizontal: 28,
    borderRadius: 12,
    backgroundColor: colors.btnBg,
  },
  pressed: { backgroundColor: colors.btnBgHover },
  label: { color: colors.btnInk, fontSize: 15, fontWeight: '700' },
});

import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, centredPage, space } from '@/theme/tokens';
import { BackArrow } from './BackArrow';
import { Button } from './Button';

interface GateProps {
  error: string | undefined;
  onRetry?: () => void;
  /** Without this, there is no back button. */
  onBack?: () => void;
  /** The title of the back button. */
  backTitle?: string;
  icon?: IconName;
  /** For a dark page, such as a photo. */
  dark?: boolean;
}

/** Shown instead of a page while its content loads, or if there is none. */
export function Gate(props: GateProps) {
  const { error, onRetry, onBack, backTitle = 'Go back', icon = 'alert-circle', dark } = props;
  return (
    <View aria-busy={!error} style={[styles.page, dark && styles.dark]}>
      {error ? (
        <LiveRegion urgent style={styles.notice}>
          <Icon name={icon} size={44} color={c.red} />
          <Text style={[styles.text, dark && styles.light]}>{error}</Text>
          {onBack && <Button title={backTitle} onPress={onBack} />}
          {onRetry && <Button title="Try again" variant="secondary" onPress={onRetry} />}
        </LiveRegion>
      ) : (
        <>
          {onBack && (
            <View style={styles.back}>
              <BackArrow onPress={onBack} color={dark ? c.white : c.text} />
            </View>
          )}
          <ActivityIndicator
            size="large"
            color={dark ? c.white : c.green}
            accessibilityLabel="Loading"
          />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    ...centredPage,
    backgroundColor: c.surface,
  },
  dark: { backgroundColor: '#0B0D0C' },
  // Where the page's own back button will be.
  back: { position: 'absolute', top: 6, left: space.lg },
  notice: { alignItems: 'center', gap: space.md },
  text: { fontSize: 16, lineHeight: 23, textAlign: 'center', color: c.text },
  light: { color: c.white },
});

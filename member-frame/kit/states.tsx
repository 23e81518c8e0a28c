import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '../../platform/Icon';
import { c, space, type } from '../../theme/tokens';
import { Button } from './Button';
import { errorText } from './errorText';

/** What stands in a page that has nothing else to show. */

interface ErrorStateProps {
  code?: string;
  onRetry?: () => void;
}

export function ErrorState({ code, onRetry }: ErrorStateProps) {
  return (
    <View role="alert" style={styles.panel}>
      <Blob icon="alert-circle-outline" color={c.red} ground={c.redSoft} />
      <Text role="heading" aria-level={2} style={styles.title}>
        Something went wrong
      </Text>
      <Text style={styles.text}>{errorText(code)}</Text>
      {onRetry && <Button title="Try again" onPress={onRetry} style={styles.action} />}
    </View>
  );
}

export interface EmptyStateProps {
  icon?: IconName;
  title: string;
  hint?: string;
  action?: ReactNode;
}

export function EmptyState(props: EmptyStateProps) {
  const { icon = 'file-tray-outline', title, hint, action } = props;
  return (
    <View style={styles.panel}>
      <Blob icon={icon} color={c.muted} ground={c.surface} />
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {hint && <Text style={styles.text}>{hint}</Text>}
      {action && <View style={styles.action}>{action}</View>}
    </View>
  );
}

function Blob({ icon, color, ground }: { icon: IconName; color: string; ground: string }) {
  return (
    <View style={[styles.blob, { backgroundColor: ground }]}>
      <Icon name={icon} size={30} color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  panel: {
    minHeight: 260,
    alignItems: 'center',
    justifyContent: 'center',
    paddingVertical: space.lg,
  },
  blob: {
    width: 62,
    height: 62,
    borderRadius: 31,
    alignItems: 'center',
    justifyContent: 'center',
  },
  title: { ...type.h3, marginTop: space.md, textAlign: 'center' },
  text: { ...type.small, maxWidth: 320, marginTop: space.xs, textAlign: 'center' },
  action: { marginTop: space.lg },
});

/*
 * Builds the centered panel that stands in for content when a load has failed or there is nothing
 * to list. `ErrorState` chooses its words from an error code and the page's own texts,
 * `EmptyState` takes its words as they are, and both hand them to `Panel` for the layout. Only
 * `ErrorState` sets `isAlert`, which puts the panel in an urgent live region.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { space, type } from '@/theme/tokens';
import { Button } from './Button';
import { toMemberText } from './errorText';
import { Heading } from './Heading';
import { usePalette } from './palette';
import { RELOAD_FAILED } from './useAsync';

/** What a page shows if it has failed or is empty. */

/** The page's own texts for a failure. */
export interface Failure {
  icon?: IconName;
  title?: string;
  /** Replaces the text for `code`. This may be a code itself. */
  text?: string;
  /** The title of the button. */
  retryTitle?: string;
}

interface ErrorStateProps extends Failure {
  /**
   * `RELOAD_FAILED` is a special case: it overrides the page's `title` and `text`.
   */
  code?: string;
  onBack?: () => void;
  onRetry?: () => void;
}

/**
 * Also cut out of error texts, so its wording has to match theirs, including the full stop and
 * space that follow there.
 */
const DEFAULT_TITLE = 'Something went wrong';

export function ErrorState(props: ErrorStateProps) {
  const { code, title = DEFAULT_TITLE, onBack, onRetry } = props;
  // The page's `text` wins over `code`, and either may be a code, so both take the same way
  // through `toMemberText`.
  const text = toMemberText(props.text ?? code);
  const { bad, badSoft } = usePalette();
  // The page's own texts would deny the change.
  const words =
    code === RELOAD_FAILED
      ? { title: RELOAD_FAILED }
      : // Leaves out the title's words if the text begins with them.
        { title, text: title === DEFAULT_TITLE ? text.replace(`${DEFAULT_TITLE}. `, '') : text };
  // Under the default title, "Something went wrong. Try later." is shown as "Try later.", while
  // under a page's own title it stays whole. After `RELOAD_FAILED` there is no `text`, so the
  // panel has only a title.
  return (
    <Panel
      isAlert
      symbol={<Icon name={props.icon ?? 'alert-circle-outline'} size={30} color={bad} />}
      background={badSoft}
      {...words}
    >
      {onBack && <Button title="Go back" onPress={onBack} />}
      {onRetry && (
        <Button
          title={props.retryTitle ?? 'Try again'}
          variant={onBack ? 'secondary' : 'primary'}
          onPress={onRetry}
        />
      )}
    </Panel>
  );
}

export interface EmptyStateProps {
  icon?: IconName;
  /** Shown instead of the icon. */
  emoji?: string;
  title: string;
  hint?: string;
  action?: ReactNode;
}

export function EmptyState(props: EmptyStateProps) {
  const { icon = 'file-tray-outline', emoji, title, hint, action } = props;
  const { muted, sunken } = usePalette();
  // An empty `emoji` falls back to the icon. The emoji ignores the member's font scale because the
  // circle around it has a fixed size.
  const symbol = emoji ? (
    <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
      {emoji}
    </Text>
  ) : (
    <Icon name={icon} size={30} color={muted} />
  );
  return (
    <Panel symbol={symbol} background={sunken} title={title} text={hint}>
      {action}
    </Panel>
  );
}

interface PanelProps {
  isAlert?: boolean;
  symbol: ReactNode;
  background: string;
  title: string;
  text?: string;
  children?: ReactNode;
}

/**
 * Leaves out the text and the action area, with their margins, if they are undefined, as for an
 * `EmptyState` without `hint` and `action`.
 */
function Panel({ isAlert, symbol, background, title, text, children }: PanelProps) {
  const palette = usePalette();
  const content = (
    <>
      <View style={[styles.blob, { backgroundColor: background }]}>{symbol}</View>
      <Heading style={[styles.title, { color: palette.text }]}>{title}</Heading>
      {text && <Text style={[styles.text, { color: palette.muted }]}>{text}</Text>}
      {children && <View style={styles.action}>{children}</View>}
    </>
  );
  if (!isAlert) return <View style={styles.panel}>{content}</View>;
  return (
    <LiveRegion urgent style={styles.panel}>
      {content}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  panel: {
    minHeight: 200,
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
  emoji: { fontSize: 30 },
  title: { ...type.h3, marginTop: space.md, textAlign: 'center' },
  text: { ...type.small, maxWidth: 320, marginTop: space.xs, textAlign: 'center' },
  action: { gap: space.md, marginTop: space.lg },
});

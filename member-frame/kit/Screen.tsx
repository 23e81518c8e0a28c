import type { ReactNode, Ref } from 'react';
import { type ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useKeyboardCover } from '../../platform/keyboardCover';
import { useStep } from '../../platform/tapRule';
import { space } from '../../theme/tokens';
import { PageScroll } from './PageScroll';
import { PageTitle } from './PageTitle';
import { painted, usePalette } from './palette';
import type { Pull } from './useAsync';

/** What a page has, whatever stands over it. */
export interface PageProps {
  /** Names the step or question on show, where it changes under the same title. */
  step?: string | number;
  /** Puts a short body in the middle of the page. */
  centred?: boolean;
  /** Off for a screen whose body is a virtual list of its own. */
  scroll?: boolean;
  refresh?: Pull;
  /** Stays in place under the body. */
  footer?: ReactNode;
  scrollRef?: Ref<ScrollView>;
  /** Laid over the usual spaces around the body. */
  bodyStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

interface ScreenProps extends PageProps {
  title?: string;
  /** A line under the title. */
  sub?: string;
  onBack?: () => void;
  right?: ReactNode;
  /** Stands in place of the title's row. */
  head?: ReactNode;
}

/** The page frame. It stands while its body loads, fails or is empty. */
export function Screen(props: ScreenProps) {
  const { title, sub, onBack, right, scroll = true, refresh, footer, scrollRef, children } = props;
  const styles = stylesFor(usePalette());
  const body = [styles.content, props.centred && styles.centred, props.bodyStyle];
  const { view, cover } = useKeyboardCover();
  // A count in the title changes with quick taps, and they are all meant.
  useStep(`${title?.replace(/\d+/g, '')} ${props.step}`);
  const titled = title !== undefined || onBack !== undefined;
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      {props.head ??
        (titled && <PageTitle title={title ?? ''} sub={sub} onBack={onBack} right={right} />)}
      {scroll ? (
        <PageScroll
          scrollRef={scrollRef}
          refresh={refresh}
          style={styles.fill}
          contentContainerStyle={body}
        >
          {children}
        </PageScroll>
      ) : (
        <View style={[styles.fill, body]}>{children}</View>
      )}
      {footer && <View style={styles.footer}>{footer}</View>}
    </View>
  );
}

const stylesFor = painted((p) => ({
  page: { flex: 1, backgroundColor: p.page },
  fill: { flex: 1 },
  content: { flexGrow: 1, padding: space.lg, paddingBottom: 48 },
  centred: {
    width: '100%',
    maxWidth: 500,
    alignSelf: 'center',
    justifyContent: 'center',
    paddingBottom: space.lg,
  },
  footer: {
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: p.border,
    backgroundColor: p.card,
  },
}));

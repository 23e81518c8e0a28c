import { type ReactNode, type Ref, type RefObject, useImperativeHandle, useRef } from 'react';
import {
  type ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { Icon } from '../../platform/Icon';
import { useKeyboardCover } from '../../platform/keyboardCover';
import { Touch } from '../../platform/Touch';
import { useStep } from '../../platform/tapRule';
import { space } from '../../theme/tokens';
import { type Place, showPlace } from './forms/showPlace';
import { PageScroll } from './PageScroll';
import { PageTitle } from './PageTitle';
import { painted, usePalette } from './palette';
import type { Pull } from './useAsync';

/** What the button in the foot of a page waits for; it can be out of sight on a small phone. */
interface Missing {
  words: string;
  /** Where it is put right: a tap on the words leads there. */
  at?: RefObject<Place | null>;
}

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
  /** Stands above the button in the foot, unless that is busy. */
  missing?: Missing | false;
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
  const { title, sub, onBack, right, scroll = true, refresh, footer, missing, children } = props;
  const styles = stylesFor(usePalette());
  const { view, cover } = useKeyboardCover();
  const page = useRef<ScrollView>(null);
  useImperativeHandle(props.scrollRef, () => page.current as ScrollView);
  // A count in the title changes with quick taps, and they are all meant.
  useStep(`${title?.replace(/\d+/g, '')} ${props.step}`);
  const titled = title !== undefined || onBack !== undefined;
  const bare = !title && (titled || Boolean(props.head));
  const body = [
    styles.content,
    bare && scroll && styles.bare,
    props.centred && styles.centred,
    props.bodyStyle,
  ];
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      {props.head ??
        (titled && <PageTitle title={title ?? ''} sub={sub} onBack={onBack} right={right} />)}
      {scroll ? (
        <PageScroll
          scrollRef={page}
          refresh={refresh}
          style={styles.fill}
          contentContainerStyle={body}
        >
          {children}
        </PageScroll>
      ) : (
        <View style={[styles.fill, body]}>{children}</View>
      )}
      {footer && (
        <View style={styles.footer}>
          {missing && <Needed {...missing} page={page} />}
          {footer}
        </View>
      )}
    </View>
  );
}

function Needed({ words, at, page }: Missing & { page: RefObject<ScrollView | null> }) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  const content = (
    <>
      <Icon name="alert-circle-outline" size={18} color={palette.warn} />
      {/* All of it stands where it leads. */}
      <Text numberOfLines={at && 3} style={styles.words}>
        {words}
      </Text>
    </>
  );
  if (!at) return <View style={[styles.needed, styles.plain]}>{content}</View>;
  const lead = () => showPlace(at.current ?? undefined, page.current);
  return (
    <Touch role="button" onPress={lead} style={styles.needed}>
      {content}
      <Icon name="chevron-forward" size={18} color={palette.warn} />
    </Touch>
  );
}

const stylesFor = painted((p) => ({
  page: { flex: 1, backgroundColor: p.page },
  fill: { flex: 1 },
  content: { flexGrow: 1, padding: space.lg, paddingBottom: 48 },
  // Under the way back alone, the page's own title begins close by.
  bare: { paddingTop: space.sm },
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
  needed: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 44,
    marginTop: -space.sm,
    marginBottom: 4,
  },
  plain: { minHeight: 0, marginTop: 0, marginBottom: space.sm },
  words: { flexShrink: 1, fontSize: 14, lineHeight: 19, fontWeight: '600', color: p.warn },
}));

import { type ReactNode, type Ref, type RefObject, useImperativeHandle, useRef } from 'react';
import {
  type ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import { Icon } from '@/platform/Icon';
import { useKeyboardCover } from '@/platform/keyboardCover';
import { Touch } from '@/platform/Touch';
import { useStepChange } from '@/platform/tapRule';
import { space } from '@/theme/tokens';
import { useTitleBack } from './BackArrow';
import { type FieldView, showField } from './forms/showField';
import { useIsLow } from './metrics';
import { PageScroll } from './PageScroll';
import { PageTitle } from './PageTitle';
import { paletteStyles, usePalette } from './palette';
import type { Pull } from './useAsync';

/**
 * What the member has to do before the footer's button works. On a small phone, that place may be
 * out of sight.
 */
interface Missing {
  text: string;
  /** The field to correct: a tap on the text scrolls to it. */
  field?: RefObject<FieldView | null>;
}

/** The props that all pages share, whatever their header. */
export interface PageProps {
  /** Identifies the current step or question, if it changes under the same title. */
  step?: string | number;
  /** Centres a short body on the page. */
  centred?: boolean;
  /** Turn this off if the body is a virtualised list. */
  scroll?: boolean;
  refresh?: Pull;
  /**
   * Stays above the body while it scrolls, such as the clock of a question. On small phones, it
   * replaces the title.
   */
  top?: ReactNode;
  /** Stays at the bottom of the screen while the body scrolls. */
  footer?: ReactNode;
  /** Shown above the footer's button. Pass false while the button is busy. */
  missing?: Missing | false;
  scrollRef?: Ref<ScrollView>;
  /** Overrides the usual padding of the body. */
  bodyStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

interface ScreenProps extends PageProps {
  title?: string;
  /** A line under the title. */
  sub?: string;
  onBack?: () => void;
  right?: ReactNode;
  /** Replaces the row with the title. */
  head?: ReactNode;
}

/** The frame of a page. It stays while the body loads, fails or is empty. */
export function Screen(props: ScreenProps) {
  const { title, sub, right, scroll = true, refresh, top, footer, missing } = props;
  const onBack = useTitleBack(title, props.onBack);
  const styles = stylesFor(usePalette());
  const { view, cover } = useKeyboardCover();
  const page = useRef<ScrollView>(null);
  useImperativeHandle(props.scrollRef, () => page.current as ScrollView);
  // Ignores a number in the title: it may change with quick taps, which all count.
  useStepChange(`${title?.replace(/\d+/g, '')} ${props.step}`);
  const hasTitle = title !== undefined || onBack !== undefined;
  const head =
    props.head ??
    (hasTitle && <PageTitle title={title ?? ''} sub={sub} onBack={onBack} right={right} />);
  // On small phones, a question with its answers needs this space, and so does a form above the
  // keyboard.
  const isLow = useIsLow();
  const isHeadHidden = isLow && scroll && Boolean(top || (cover > 0 && footer));
  const isBare = Boolean(top) || (Boolean(head) && !title);
  const body = [
    styles.content,
    // Leaves room for the line that says that the content is outdated.
    isBare && scroll && !refresh?.outdated && styles.bare,
    props.centred && styles.centred,
    props.bodyStyle,
  ];
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      {!isHeadHidden && head}
      {top && (
        <View style={[styles.top, (isHeadHidden || !head) && styles.first]}>
          <View style={styles.fill}>{top}</View>
          {isHeadHidden && right}
        </View>
      )}
      {scroll ? (
        <PageScroll
          scrollRef={page}
          refresh={refresh}
          style={[styles.fill, cover > 0 && styles.inSight]}
          contentContainerStyle={body}
        >
          {props.children}
        </PageScroll>
      ) : (
        <View style={[styles.fill, body]}>{props.children}</View>
      )}
      {footer && (
        <View style={styles.footer}>
          {missing && <MissingNote {...missing} page={page} />}
          {footer}
        </View>
      )}
    </View>
  );
}

function MissingNote({ text, field, page }: Missing & { page: RefObject<ScrollView | null> }) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  const content = (
    <>
      <Icon name="alert-circle-outline" size={18} color={palette.warn} />
      {/* A tap on a shortened text leads to its field, which shows the whole text. */}
      <Text numberOfLines={field && 3} maxFontSizeMultiplier={1.3} style={styles.words}>
        {text}
      </Text>
    </>
  );
  if (!field) return <View style={[styles.needed, styles.plain]}>{content}</View>;
  const scrollToField = () => showField(field.current ?? undefined, page.current);
  return (
    <Touch role="button" onPress={scrollToField} style={styles.needed}>
      {content}
      <Icon name="chevron-forward" size={18} color={palette.warn} />
    </Touch>
  );
}

const stylesFor = paletteStyles((p) => ({
  page: { flex: 1, backgroundColor: p.page },
  fill: { flex: 1 },
  // With very large text, members would otherwise not see what they type.
  inSight: { minHeight: 80 },
  top: {
    flexDirection: 'row',
    gap: space.sm,
    paddingHorizontal: space.lg,
    paddingBottom: space.xs,
  },
  first: { paddingTop: space.md },
  content: { flexGrow: 1, padding: space.lg, paddingBottom: 48 },
  // Without a title row, the page's own title follows right under the back button.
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
  // Without a line height, which Android would enlarge beyond the limit of the font.
  words: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: p.warn },
}));

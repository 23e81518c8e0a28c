import type { ReactNode, Ref } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useKeyboardCover } from '@/platform/keyboardCover';
import { useStepChange } from '@/platform/tapRule';
import { c } from '@/theme/tokens';

/** Windows lower than this are phones on their side or apps that share the screen. */
const LOW_WINDOW = 480;

interface FormPageProps {
  /** Identifies the current step. */
  step?: string | number;
  /** Shown behind the page. It doesn't scroll with it. */
  background?: ReactNode;
  /**
   * Stays visible under the page. In a low window or with an open keyboard, it scrolls with the
   * page instead.
   */
  footer?: ReactNode;
  scrollRef?: Ref<ScrollView>;
  children: ReactNode;
}

/**
 * A page with fields. It scrolls, the keyboard covers no field, and a tap on a button works while
 * the keyboard is open.
 */
export function FormPage({ step, background, footer, scrollRef, children }: FormPageProps) {
  useStepChange(step);
  const { view, cover } = useKeyboardCover();
  const isLow = useWindowDimensions().height < LOW_WINDOW || cover > 0;
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      {background}
      <ScrollView
        ref={scrollRef}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
      >
        {children}
        {isLow && footer}
      </ScrollView>
      {footer && !isLow && (
        <View style={styles.bar}>
          <View style={styles.footer}>{footer}</View>
        </View>
      )}
    </View>
  );
}

const column = {
  width: '100%',
  maxWidth: 460,
  alignSelf: 'center',
  paddingHorizontal: 18,
} as const;

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { ...column, flexGrow: 1, paddingTop: 8, paddingBottom: 28 },
  bar: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: c.border },
  footer: { ...column, paddingBottom: 8 },
});

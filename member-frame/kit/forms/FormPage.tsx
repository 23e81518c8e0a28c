import type { ReactNode, Ref } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useKeyboardCover } from '../../../platform/keyboardCover';
import { useStep } from '../../../platform/tapRule';
import { c } from '../../../theme/tokens';

/** A phone on its side, or an app that shares the screen. */
const LOW = 480;

interface FormPageProps {
  /** Names the step on show. */
  step?: string | number;
  /** Drawn behind the page; it doesn't scroll along. */
  behind?: ReactNode;
  /** Stays in sight under the page; beside an open keyboard or in a low window there is no room for that. */
  footer?: ReactNode;
  scrollRef?: Ref<ScrollView>;
  children: ReactNode;
}

/** A page with fields: it scrolls, the keyboard covers none of them, and taps act at once. */
export function FormPage({ step, behind, footer, scrollRef, children }: FormPageProps) {
  useStep(step);
  const { view, cover } = useKeyboardCover();
  const low = useWindowDimensions().height < LOW || cover > 0;
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      {behind}
      <ScrollView
        ref={scrollRef}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
      >
        {children}
        {low && footer}
      </ScrollView>
      {footer && !low && (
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

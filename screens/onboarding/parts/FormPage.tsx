import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useKeyboardCover } from '../../../platform/keyboardCover';

interface FormPageProps {
  /** Drawn behind the page; it doesn't scroll along. */
  behind?: ReactNode;
  children: ReactNode;
}

/** A page with fields: it scrolls, the keyboard covers none of them, and taps act at once. */
export function FormPage({ behind, children }: FormPageProps) {
  const { view, cover } = useKeyboardCover();
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      {behind}
      <ScrollView
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
      >
        {children}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  content: {
    flexGrow: 1,
    width: '100%',
    maxWidth: 460,
    alignSelf: 'center',
    paddingHorizontal: 18,
    paddingTop: 8,
    paddingBottom: 28,
  },
});

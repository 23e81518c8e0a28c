import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { c } from '../../../theme/tokens';

interface PreviewProps<T> {
  title: string;
  loading: boolean;
  items: readonly T[] | undefined;
  onAll: () => void;
  draw: (item: T) => ReactNode;
}

/** A rail of cards under its heading; nothing at all when there are none. */
export function Preview<T>({ title, loading, items, onAll, draw }: PreviewProps<T>) {
  if (loading) {
    return (
      <View style={styles.loading}>
        <ActivityIndicator color={c.green} accessibilityLabel={`Loading ${title.toLowerCase()}`} />
      </View>
    );
  }
  if (!items?.length) return null;
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text style={styles.title} accessibilityRole="header">
          {title}
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={`See all ${title.toLowerCase()}`}
          style={styles.all}
          onPress={onAll}
        >
          <Text style={styles.allText}>See all{'  '}›</Text>
        </Pressable>
      </View>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.rail}
      >
        {items.map(draw)}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  loading: { height: 150, alignItems: 'center', justifyContent: 'center' },
  section: { width: '100%', maxWidth: 640, alignSelf: 'center', marginTop: 18 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 18,
  },
  title: { flexShrink: 1, fontSize: 18, fontWeight: '800', color: c.text },
  all: { minHeight: 44, paddingLeft: 12, justifyContent: 'center' },
  allText: { fontSize: 14, fontWeight: '700', color: c.green },
  rail: { paddingLeft: 18, paddingRight: 10, alignItems: 'stretch' },
});

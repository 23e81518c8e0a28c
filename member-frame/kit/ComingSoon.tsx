/*
 * Fills a page with a centred placeholder for a feature that can't be used yet: a rocket, the
 * feature's title, a fixed notice and a description. The caller supplies the title and can replace
 * the description, and the back button depends on whether there is a handler for it.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { colors, mintType } from '@/theme/colors';
import { centredPage } from '@/theme/tokens';
import { Disc } from './Disc';
import { Heading } from './Heading';

/**
 * Also used for an empty description, because the fallback below applies to an empty string as
 * well as to undefined.
 */
const DEFAULT_DESCRIPTION = 'This feature is being built and will be available in a future update.';

interface ComingSoonProps {
  title: string;
  description?: string;
  onBack?: () => void;
}

export function ComingSoon({ title, description, onBack }: ComingSoonProps) {
  return (
    <ScrollView style={styles.page} contentContainerStyle={centredPage}>
      <View style={styles.content}>
        <Disc aria-hidden size={80} background={colors.bg2} style={styles.holder}>
          <Text allowFontScaling={false} style={styles.emoji}>
            🚀
          </Text>
        </Disc>
        <Heading level={1} style={styles.title}>
          {title}
        </Heading>
        <Text style={styles.soon}>Coming Soon</Text>
        <Text style={styles.text}>{description || DEFAULT_DESCRIPTION}</Text>
        {onBack && (
          <Pressable role="button" onPress={onBack} style={styles.button}>
            <Text style={styles.buttonLabel}>Go Back</Text>
          </Pressable>
        )}
      </View>
    </ScrollView>
  );
}

/**
 * The emoji doesn't grow with the system's font size, so it keeps fitting its disc of 80 points.
 * The title's centring comes after the spread, so that it wins over an alignment from the theme.
 */
const styles = StyleSheet.create({
  page: { backgroundColor: colors.bg1 },
  content: { maxWidth: 300, alignItems: 'center' },
  holder: { marginBottom: 16, borderWidth: 1, borderColor: colors.greenBorder },
  emoji: { fontSize: 36 },
  title: { ...mintType.h1, textAlign: 'center' },
  soon: { marginTop: 6, fontSize: 14, fontWeight: '700', color: colors.greenVal },
  text: { marginTop: 12, fontSize: 14, lineHeight: 22, color: colors.text2, textAlign: 'center' },
  button: {
    minHeight: 44,
    marginTop: 24,
    paddingHorizontal: 24,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 10,
    backgroundColor: colors.bg2,
  },
  buttonLabel: { fontSize: 14, fontWeight: '600', color: colors.greenVal },
});

/*
 * Stacks an icon, a level 1 heading, a text and optional extra content in the centre of a green
 * box.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit';
import { c, radius, space, type } from '@/theme/tokens';

interface GreenBannerProps {
  /**
   * A ready element, not an icon name, so the caller sets its size and colour.
   */
  icon: ReactNode;
  title: string;
  text: string;
  children?: ReactNode;
}

/** Tells the merchant that something is approved or live. */
export const GreenBanner = ({ icon, title, text, children }: GreenBannerProps) => (
  <View style={styles.banner}>
    {icon}
    <Heading level={1} style={styles.title}>
      {title}
    </Heading>
    <Text style={styles.text}>{text}</Text>
    {children}
  </View>
);

/**
 * The white colour comes after the spread text styles, so it replaces any colour they bring.
 */
const styles = StyleSheet.create({
  banner: {
    alignItems: 'center',
    gap: space.sm,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.lg,
    backgroundColor: c.green,
  },
  title: { ...type.h1, textAlign: 'center', color: c.white },
  text: { ...type.body, textAlign: 'center', color: c.white },
});

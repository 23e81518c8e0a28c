/*
 * Builds the visitor's landing page: a top bar, banner, headline, lead text and buttons at once,
 * and a separately loaded lower part later. The featured data is read once here; it supplies the
 * Diamond count for the lead text and goes whole to LowerPart. The saved scroll offset and the
 * idle signal together decide when LowerPart is mounted. Navigation is left to the four callbacks.
 */
import { useRef } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import banner from '@/assets/brand/hero-banner.webp';
import { useFeatured } from '@/member-frame/data/featured';
import { Button } from '@/member-frame/kit/Button';
import { Heading } from '@/member-frame/kit/Heading';
import { loadable } from '@/member-frame/kit/loadable';
import { useScrollPosition } from '@/member-frame/kit/useScrollPosition';
import { useIdle } from '@/platform/idle';
import { c, radius, space } from '@/theme/tokens';
import { Wordmark } from './parts/Masthead';
import { Benefits } from './welcome/Benefits';
import { BottomNav } from './welcome/BottomNav';

/** If this part can't be loaded, the page works without it. */
const LowerPart = loadable(
  () => import('./welcome/LowerPart'),
  undefined,
  () => undefined,
);

/**
 * Several controls share a callback: onGetStarted serves the main button and the bottom bar,
 * onLogin the pill and the second button, and onOffers the lower part and the bottom bar. A change
 * to one of these callbacks therefore affects two places.
 */
interface WelcomeProps {
  onGetStarted: () => void;
  onLogin: () => void;
  onEvents: () => void;
  onOffers: () => void;
}

/** The first page of a visitor. */
export default function V1Welcome({ onGetStarted, onLogin, onEvents, onOffers }: WelcomeProps) {
  const featured = useFeatured();
  // Zero stands for missing data as well as for no gift, so leadText promises nothing until a
  // positive number is there. When the data arrives, the next render swaps in the longer sentence.
  const starterDiamonds = featured.data?.starterDiamonds ?? 0;
  // Lets the scroll callback below move the list. The ref is null until the ScrollView mounts,
  // hence the optional call there.
  const page = useRef<ScrollView>(null);
  // Not the kit's page, which would make the app's first page slower to load.
  const { startOffset, scrollProps } = useScrollPosition((y) =>
    page.current?.scrollTo({ y, animated: false }),
  );
  const isIdle = useIdle();
  // A start offset above 0 needs the lower part at once, because a page that is still short can't
  // scroll that far down. With an offset of 600 it is mounted in the first render; with 0 it waits
  // until useIdle returns true, so the top of the page doesn't compete with it.
  const isLowerPartVisible = startOffset > 0 || isIdle;
  // The banner sits outside the `inner` views, so it spans the full width while the text stops at
  // 640. BottomNav is a sibling of the ScrollView and so stays in place while the content moves.
  return (
    <View style={styles.page}>
      <ScrollView
        ref={page}
        {...scrollProps}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.content}
      >
        <View style={[styles.inner, styles.top]}>
          <Wordmark />
          <Pressable
            role="button"
            aria-label="Log in"
            style={({ pressed }) => [styles.pill, pressed && styles.pressed]}
            onPress={onLogin}
          >
            <Text style={styles.pillText}>Log in</Text>
          </Pressable>
        </View>
        <View style={styles.banner}>
          <Image
            source={banner}
            resizeMode="cover"
            style={styles.picture}
            accessibilityLabel="Good choices. Brighter days. Save at local businesses and be part of a stronger community."
          />
        </View>
        <View style={styles.inner}>
          <Heading style={styles.title} level={1}>
            {'Chat free. Meet people.\n'}
            <Text style={styles.green}>Join the community.</Text>
          </Heading>
          <View style={styles.rule} />
          <Text style={styles.lead}>{leadText(starterDiamonds)}</Text>
          <View style={styles.actions}>
            <Button
              title="Join free"
              icon="arrow-forward"
              accessibilityLabel="Join Brivano free"
              onPress={onGetStarted}
              style={[styles.action, styles.iconLast]}
            />
            <Button title="Log in" variant="secondary" onPress={onLogin} style={styles.action} />
          </View>
          <Benefits />
        </View>
        {isLowerPartVisible && (
          <View style={styles.inner}>
            <LowerPart featured={featured} onEvents={onEvents} onOffers={onOffers} />
          </View>
        )}
      </ScrollView>
      <BottomNav onJoin={onGetStarted} onOffers={onOffers} />
    </View>
  );
}

/**
 * Finishes one shared sentence in two ways. With 50 it ends in "Join free and get 50 starter
 * Diamonds."; with 0 or less it mentions no gift.
 */
function leadText(diamonds: number): string {
  // Ends in a comma without a space; both templates below add the space and complete the list, so
  // an edit here must still fit both endings.
  const start =
    'Chat with other members for free, meet new people, and discover the hangouts, games,';
  return diamonds > 0
    ? `${start} events and merchant offers around you. Join free and get ${diamonds} starter Diamonds.`
    : `${start} events and merchant offers happening around you.`;
}

/**
 * The banner's aspectRatio of 3 fixes its height before the picture has been decoded: a width of
 * 360 gives 120, and the text below doesn't jump. `iconLast` reverses the button's row to put the
 * arrow after the title.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  content: { paddingBottom: 24 },
  inner: { width: '100%', maxWidth: 640, alignSelf: 'center', paddingHorizontal: space.lg },
  top: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: 10,
    paddingBottom: 12,
  },
  pill: {
    minHeight: 44,
    paddingHorizontal: 20,
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: c.green,
    borderRadius: radius.pill,
  },
  pillText: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  pressed: { opacity: 0.6 },
  banner: { width: '100%', aspectRatio: 3, backgroundColor: c.greenSoft },
  picture: { width: '100%', height: '100%' },
  title: { marginTop: 20, fontSize: 25, lineHeight: 32, fontWeight: '800', color: c.text },
  green: { color: c.green },
  rule: { width: 44, height: 4, marginTop: 12, borderRadius: 2, backgroundColor: c.green },
  lead: { marginTop: 12, fontSize: 15, lineHeight: 22, color: c.muted },
  actions: { flexDirection: 'row', gap: 10, marginTop: 18 },
  action: { flex: 1, minHeight: 52 },
  iconLast: { flexDirection: 'row-reverse' },
});

/*
 * Draws the top bar, with the menu button, the brand, the diamonds, notifications, the city and
 * the member's picture. Most presses go straight to the parent through onMenu or onNavigate. The
 * picture and the city instead open a panel that the bar itself holds, AccountMenu or PlacePicker.
 * Both panels share one state value, so opening one replaces the other. The small buttons read
 * their own stores and receive nothing but onPress.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useV1Diamonds } from '@/member-frame/data/useV1Diamonds';
import { Icon } from '@/platform/Icon';
import { figures } from '@/services/headerFigures';
import { meStore } from '@/services/me';
import { c, space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { AccountMenu } from './AccountMenu';
import { Avatar } from './Avatar';
import { PlacePicker } from './PlacePicker';

/** On narrower windows, the number of diamonds would leave too little room for the rest. */
const NARROW = 360;

interface AppHeaderProps {
  onMenu: () => void;
  /**
   * Used by the bar's own buttons and also handed to AccountMenu for its rows.
   */
  onNavigate: Navigate;
  onLogout?: () => void;
}

/**
 * The bar above every screen. Each figure subscribes to its own store, so a change doesn't render
 * the whole bar again.
 */
export function AppHeader({ onMenu, onNavigate, onLogout }: AppHeaderProps) {
  // Undefined means that neither panel is open. One value instead of two flags makes it impossible
  // for both to be open at once.
  const [panel, setPanel] = useState<'account' | 'places'>();
  // Closes a panel only if it is still the open one. Saving a city takes a moment, and the member
  // may have opened the other panel meanwhile.
  const closePanel = (name: typeof panel) => () =>
    setPanel((current) => (current === name ? undefined : current));
  // Both panels are rendered all the time and told through open whether to show. PlacePicker
  // relies on this: it keeps its loaded cities and its saving state while it is closed.
  return (
    <View style={styles.bar}>
      <Pressable role="button" aria-label="Open menu" onPress={onMenu} style={styles.menu}>
        <Icon name="menu" size={26} color={c.text} />
      </Pressable>
      <Pressable
        role="button"
        aria-label="Brivano home"
        onPress={() => onNavigate('community-home')}
        style={styles.brand}
      >
        <Text style={styles.wordmark} numberOfLines={1} maxFontSizeMultiplier={1.1}>
          Brivano
        </Text>
        <Text style={styles.tagline} numberOfLines={1} maxFontSizeMultiplier={1.1}>
          People. Interests. Opportunities.
        </Text>
      </Pressable>
      <View style={styles.status}>
        <View style={styles.first}>
          <DiamondButton onPress={() => onNavigate('community-wallet')} />
          <Bell onPress={() => onNavigate('community-notifications')} />
        </View>
        <LocationButton onPress={() => setPanel('places')} />
      </View>
      <Pressable role="button" aria-label="Your account" onPress={() => setPanel('account')}>
        <Avatar />
      </Pressable>
      <AccountMenu
        open={panel === 'account'}
        onClose={closePanel('account')}
        onNavigate={onNavigate}
        onLogout={onLogout}
      />
      <PlacePicker open={panel === 'places'} onClose={closePanel('places')} />
    </View>
  );
}

interface ControlProps {
  onPress: () => void;
}

function DiamondButton({ onPress }: ControlProps) {
  // The label for screen readers takes the plain total, such as '1250 diamonds. Open your
  // wallet.', while the visible text goes through formatCount. With an unknown total, they become
  // 'Your diamonds. Open your wallet.' and a dash.
  const { total, isKnown } = useV1Diamonds();
  // The hook follows the window, so the number comes and goes as the window is resized or turned.
  // A width of 359 hides it and 360 shows it. The label above keeps the figure in both cases.
  const isNarrow = useWindowDimensions().width < NARROW;
  return (
    <Pressable
      role="button"
      aria-label={`${isKnown ? total : 'Your'} diamonds. Open your wallet.`}
      onPress={onPress}
      style={styles.control}
    >
      <Icon name="diamond" size={18} color={c.green} />
      {!isNarrow && (
        <Text style={styles.count} numberOfLines={1} maxFontSizeMultiplier={1.2}>
          {isKnown ? formatCount(total) : '—'}
        </Text>
      )}
    </Pressable>
  );
}

function Bell({ onPress }: ControlProps) {
  // The selector reduces the count to a yes or no, because the bell has just a dot. Going from 3
  // to 4 unread gives true both times; going from 1 to 0 removes the dot.
  const hasNews = useStore(figures, ({ unreadCount }) => unreadCount > 0);
  return (
    <Pressable role="button" aria-label="Notifications" onPress={onPress} style={styles.control}>
      <View>
        <Icon name="notifications-outline" size={22} color={c.text} />
        {hasNews && <View testID="news" style={styles.news} />}
      </View>
    </Pressable>
  );
}

function LocationButton({ onPress }: ControlProps) {
  // An empty city means no restriction: PlacePicker saves '' when the member picks 'Anywhere'.
  // That is why this needs || and not ??, which would leave the button blank. The same fallback
  // covers the time before the member is loaded.
  const city = useStore(meStore, (me) => me?.city) || 'Anywhere';
  return (
    <Pressable
      role="button"
      aria-label={`Location: ${city}. Change it.`}
      onPress={onPress}
      style={[styles.control, styles.location]}
    >
      <Icon name="location" size={13} color={c.green} />
      <Text style={styles.city} numberOfLines={1} maxFontSizeMultiplier={1.2}>
        {city}
      </Text>
      <Icon name="chevron-down" size={13} color={c.muted} />
    </Pressable>
  );
}

/**
 * The bar is 72 high and the status column stacks two rows of controls, 36 each, so 2 × 36 fills
 * it; change one height and the other must follow. The brand takes the width that is left over.
 * The status column is capped at 150 and may shrink, and then a long city name is cut to one line.
 * The white border around the red dot sets it off from the bell.
 */
const styles = StyleSheet.create({
  bar: {
    height: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.xs,
    paddingRight: 10,
    backgroundColor: c.white,
    borderBottomWidth: 1,
    borderBottomColor: c.border,
  },
  menu: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  brand: { flex: 1, minWidth: 84, minHeight: 44, justifyContent: 'center' },
  wordmark: {
    color: c.green,
    fontSize: 21,
    lineHeight: 25,
    fontWeight: '900',
    letterSpacing: -0.5,
  },
  tagline: { color: c.muted, fontSize: 9, lineHeight: 12, letterSpacing: -0.25 },
  status: {
    flexShrink: 1,
    maxWidth: 150,
    alignItems: 'flex-end',
  },
  first: { flexDirection: 'row' },
  // Together, these buttons fill the bar, so that each is easy to touch.
  control: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minWidth: 42,
    height: 36,
    paddingHorizontal: 5,
  },
  count: { color: c.green, fontSize: 14, fontWeight: '800' },
  news: {
    position: 'absolute',
    top: -1,
    right: 0,
    width: 10,
    height: 10,
    borderRadius: 5,
    borderWidth: 1.5,
    borderColor: c.white,
    backgroundColor: c.red,
  },
  location: { minWidth: 80, maxWidth: '100%', justifyContent: 'flex-end' },
  city: { flexShrink: 1, color: c.textSoft, fontSize: 12, fontWeight: '600' },
});

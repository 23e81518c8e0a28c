/*
 * Draws the side menu, with the member's name, the diamond balance, a search field and the screens
 * in groups. V1Drawer holds the search text and the overlay, and Panel filters the groups on each
 * render and passes presses on. Changing the text sets the state in V1Drawer, which renders Panel
 * again with the new query. Each way out of the menu calls onClose first, and then onNavigate or
 * onLogout where there is somewhere to go.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useV1Diamonds } from '@/member-frame/data/useV1Diamonds';
import { Button } from '@/member-frame/kit/Button';
import { Disc } from '@/member-frame/kit/Disc';
import { Gem } from '@/member-frame/kit/Gem';
import { Heading } from '@/member-frame/kit/Heading';
import { Overlay } from '@/member-frame/kit/Overlay';
import { SearchField } from '@/member-frame/kit/SearchField';
import { searchGroups } from '@/member-frame/kit/searchGroups';
import { Icon } from '@/platform/Icon';
import { APP_VERSION } from '@/platform/settings';
import { meStore } from '@/services/me';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import type { RouteTarget } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { type DrawerItem, drawerGroups } from './drawerGroups';

interface V1DrawerProps {
  open: boolean;
  onClose: () => void;
  onNavigate: (target: RouteTarget) => void;
  /**
   * Without this handler, the drawer has no log out button at all.
   */
  onLogout?: () => void;
  /**
   * Decides which groups drawerGroups returns. It affects just what the menu lists.
   */
  isAdmin: boolean;
}

export function V1Drawer({ open, onClose, ...panel }: V1DrawerProps) {
  // Kept here, so that the search text is still there when the menu opens again.
  const [query, setQuery] = useState('');
  // The rest of the props go to Panel untouched, so a new prop in V1DrawerProps reaches it through
  // PanelProps without a change here.
  return (
    <Overlay open={open} onClose={onClose} accessibilityLabel="Menu" from="left" edgeToEdge>
      <Panel query={query} onSearch={setQuery} onClose={onClose} {...panel} />
    </Overlay>
  );
}

interface PanelProps extends Omit<V1DrawerProps, 'open'> {
  query: string;
  onSearch: (query: string) => void;
}

function Panel({ query, onSearch, onClose, onNavigate, onLogout, isAdmin }: PanelProps) {
  // The overlay runs to the edges of the screen, so the panel adds the insets itself. As padding,
  // they keep the content clear of the system bars while the white background still reaches behind
  // them.
  const { top, bottom } = useSafeAreaInsets();
  // Search looks at the label alone, not at the group's title. Groups without a match drop out, so
  // an empty result means that nothing matched, and the message below relies on that.
  const groups = searchGroups(drawerGroups(isAdmin), query, ({ label }) => [label]);
  // The menu closes before the navigation starts, so it isn't left open over the new screen. The
  // wallet button and the rows share this path.
  const openPage = (target: RouteTarget) => {
    onClose();
    onNavigate(target);
  };
  // A group may have an empty title, and then no heading is drawn. React needs the titles to
  // differ between groups, and the screens to differ within a group, because they serve as keys.
  // The log out button and the version show only while the query is exactly '', so even a single
  // space hides them and leaves the results alone.
  return (
    <View style={[styles.panel, { paddingTop: top, paddingBottom: bottom }]}>
      <Head onClose={onClose} />
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <Balance onWallet={() => openPage('community-wallet')} />
        <SearchField value={query} onChange={onSearch} placeholder="Find a screen" />
        {groups.map(({ title, rows }) => (
          <View key={title} style={styles.group}>
            {title !== '' && <Heading style={styles.title}>{title}</Heading>}
            {rows.map((item) => (
              <DrawerRow key={item.screen} item={item} onPress={() => openPage(item.screen)} />
            ))}
          </View>
        ))}
        {groups.length === 0 && (
          <Text style={[type.small, styles.nothing]}>Nothing matches “{query}”.</Text>
        )}
        {query === '' && onLogout && (
          <Button
            title="Log out"
            variant="danger"
            icon="log-out-outline"
            onPress={() => {
              onClose();
              onLogout();
            }}
            style={styles.logout}
          />
        )}
        {query === '' && <Text style={styles.version}>Brivano v{APP_VERSION}</Text>}
      </ScrollView>
    </View>
  );
}

function Head({ onClose }: { onClose: () => void }) {
  // Falls back from the name to the e-mail and then to 'Member'. Because of ||, an empty name also
  // moves on to the e-mail.
  const name = useStore(meStore, (me) => me?.name || me?.email) || 'Member';
  // The first whole character of whichever text was chosen: 'Member' gives 'M'. The text can't be
  // empty here, so the default mainly serves the type checker.
  const [initial = 'M'] = name;
  return (
    <View style={styles.head}>
      <Disc size={44} background={c.green}>
        <Text style={styles.initial} maxFontSizeMultiplier={1.2}>
          {initial.toUpperCase()}
        </Text>
      </Disc>
      <Text style={[type.h3, styles.name]} numberOfLines={1}>
        {name}
      </Text>
      <Pressable role="button" aria-label="Close menu" onPress={onClose} style={styles.close}>
        <Icon name="close" size={24} color={c.text} />
      </Pressable>
    </View>
  );
}

function Balance({ onWallet }: { onWallet: () => void }) {
  // With isKnown false, the card keeps its place and its wallet button but shows neither the total
  // nor its worth, so no invented amount appears.
  const { total, earned, isKnown } = useV1Diamonds();
  const { fmtSpendable } = useMoney();
  return (
    <View style={styles.balance}>
      <Gem size={26} />
      <View style={styles.figures}>
        <Text style={styles.total}>{isKnown ? `${formatCount(total)} Diamonds` : 'Diamonds'}</Text>
        {isKnown && <Text style={[type.tiny, styles.worth]}>{fmtSpendable(earned, total)}</Text>}
      </View>
      <Button title="Wallet" onPress={onWallet} />
    </View>
  );
}

/**
 * Has no handler of its own for closing; the onPress it receives already closes the menu and opens
 * the item's screen.
 */
function DrawerRow({ item, onPress }: { item: DrawerItem; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name={item.icon} size={20} color={c.muted} />
      <Text style={styles.label}>{item.label}</Text>
    </Pressable>
  );
}

/**
 * The panel is 300 wide, or as wide as the window if that is narrower. In the balance card,
 * flexBasis: 120 is the width the text asks for. When that and the button no longer fit on one
 * line, flexWrap sends the button to the next, and flexGrow lets the text fill its line. The
 * version spreads type.tiny first, so its own margin and alignment win.
 */
const styles = StyleSheet.create({
  panel: { width: 300, maxWidth: '100%', height: '100%', backgroundColor: c.white },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: space.sm,
    paddingLeft: space.md,
    paddingRight: space.xs,
  },
  initial: { color: c.white, fontSize: 18, fontWeight: '800' },
  name: { flex: 1 },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  content: { paddingHorizontal: space.md, paddingBottom: space.lg },
  // In large type, the button moves below the text.
  balance: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 10,
    marginBottom: space.md,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  figures: { flexGrow: 1, flexBasis: 120 },
  total: { color: c.greenDark, fontSize: 15, fontWeight: '800' },
  worth: { color: c.textSoft },
  group: { marginTop: space.sm },
  title: {
    marginTop: space.sm,
    marginBottom: 2,
    color: c.muted,
    fontSize: 11,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 14,
    minHeight: 46,
    paddingVertical: space.xs,
    borderRadius: radius.sm,
  },
  pressed: { backgroundColor: c.surface2 },
  label: { flex: 1, color: c.text, fontSize: 15 },
  nothing: { marginTop: space.lg },
  logout: { marginTop: space.lg },
  version: { ...type.tiny, marginTop: space.md, textAlign: 'center' },
});

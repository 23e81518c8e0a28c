/*
 * Shows the account menu as a card over the current screen: who is signed in, links to account
 * pages and the way to log out. AccountMenu only sets up the overlay, while Card reads the member
 * and the diamonds and builds the rows. The parent owns the open state, so each row first calls
 * onClose and then the handler that navigates or logs out.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useV1Diamonds } from '@/member-frame/data/useV1Diamonds';
import { Overlay } from '@/member-frame/kit/Overlay';
import { Icon, type IconName } from '@/platform/Icon';
import { meStore } from '@/services/me';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { Navigate, RouteKey } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { Avatar } from './Avatar';

interface AccountMenuProps {
  open: boolean;
  onClose: () => void;
  onNavigate: Navigate;
  /**
   * May be left out. The Log Out row is drawn either way, and then a press just closes the menu.
   */
  onLogout?: () => void;
}

/**
 * The handlers hold onNavigate and onLogout, which go to Card as they came. The overlay and Card
 * share onClose, so both ways of closing end in the same parent state.
 */
export function AccountMenu({ open, onClose, ...handlers }: AccountMenuProps) {
  return (
    <Overlay
      open={open}
      onClose={onClose}
      accessibilityLabel="Your account"
      dim={0.22}
      style={styles.layer}
    >
      <Card onClose={onClose} {...handlers} />
    </Overlay>
  );
}

/** A component of its own, so that it only follows the stores while the menu is open. */
function Card({ onClose, onNavigate, onLogout }: Omit<AccountMenuProps, 'open'>) {
  // This can be empty, so each use below has its own fallback. An empty name also gives 'Your
  // account', because || passes over ''. The handle uses a ternary that ends in null, since React
  // Native doesn't accept a bare '' outside a Text.
  const me = useStore(meStore);
  // Until isKnown is true, the row says just 'Diamonds', so a total that hasn't loaded isn't shown
  // as a real figure.
  const { total, isKnown } = useV1Diamonds();
  // Returns a handler instead of navigating at once, so that a row can write openPage('support')
  // as its onPress without starting anything during the render.
  const openPage = (key: RouteKey) => () => {
    onClose();
    onNavigate(key);
  };
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.card}
      contentContainerStyle={styles.rows}
    >
      <View style={styles.head}>
        <Avatar />
        <View style={styles.who}>
          <View style={styles.name}>
            <Text style={[type.h3, styles.shrinks]} numberOfLines={1}>
              {me?.name || 'Your account'}
            </Text>
            {me?.verified && <Icon name="checkmark-circle" size={16} color={c.green} />}
          </View>
          {me?.handle ? (
            <Text style={type.small} numberOfLines={1}>
              {me.handle}
            </Text>
          ) : null}
        </View>
      </View>
      <View style={styles.rule} />
      <PopRow icon="person-outline" label="View Profile" onPress={openPage('community-profile')} />
      <PopRow icon="settings-outline" label="Settings" onPress={openPage('community-settings')} />
      <PopRow
        icon="diamond-outline"
        label={isKnown ? `${formatCount(total)} Diamonds` : 'Diamonds'}
        onPress={openPage('community-wallet')}
      />
      <PopRow icon="help-circle-outline" label="Help & Support" onPress={openPage('support')} />
      <View style={styles.rule} />
      <PopRow
        icon="log-out-outline"
        label="Log Out"
        danger
        onPress={() => {
          onClose();
          onLogout?.();
        }}
      />
    </ScrollView>
  );
}

interface PopRowProps {
  icon: IconName;
  label: string;
  onPress: () => void;
  danger?: boolean;
}

function PopRow({ icon, label, onPress, danger }: PopRowProps) {
  // One colour serves both the icon and the label, so a danger row turns red as a whole.
  const color = danger ? c.red : c.text;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={color} />
      <Text style={[styles.label, { color }]}>{label}</Text>
    </Pressable>
  );
}

/**
 * The layer's paddingTop of 72 equals the height of the bar in AppHeader; change them together.
 * Without flexGrow: 0, the ScrollView would stretch down the window. With it, the card is as high
 * as its rows and scrolls when the window is too short for them.
 */
const styles = StyleSheet.create({
  layer: { alignItems: 'flex-end', paddingTop: 72, paddingRight: 8, paddingBottom: 8 },
  card: {
    flexGrow: 0,
    width: 258,
    borderRadius: radius.md,
    backgroundColor: c.white,
    boxShadow: '0 10px 30px rgba(0,0,0,0.18)',
  },
  rows: { paddingVertical: space.sm },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  who: { flex: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  shrinks: { flexShrink: 1 },
  rule: { height: 1, marginVertical: space.xs, backgroundColor: c.border },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 48,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  pressed: { backgroundColor: c.surface2 },
  label: { flexShrink: 1, fontSize: 15, fontWeight: '500' },
});

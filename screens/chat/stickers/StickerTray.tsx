/*
 * Draws the panel above the composer, with an emoji palette, a notice in place of GIFs, and the
 * sticker browser behind three tabs. The tray itself holds the chosen tab and the sticker source,
 * and mounts the content of one tab at a time. Picks go straight out through the callbacks: the
 * parent decides what to do with them, and also when the tray is visible.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import type { Sticker } from '@/member-frame/data/stickers';
import { Icon, type IconName } from '@/platform/Icon';
import { c, space } from '@/theme/tokens';
import { type StickerSource, Stickers } from './Stickers';

interface StickerTrayProps {
  visible: boolean;
  onEmoji: (emoji: string) => void;
  onSticker: (sticker: Sticker) => void;
  onCreate: () => void;
}

type Tab = 'emoji' | 'gif' | 'stickers';

/**
 * The tabs appear in this order. The tray needs a branch for each key, because a tab without one
 * would open an empty panel.
 */
const TABS: readonly (readonly [tab: Tab, label: string, icon: IconName])[] = [
  ['emoji', 'Emoji', 'happy-outline'],
  ['gif', 'GIF', 'film-outline'],
  ['stickers', 'Stickers', 'sparkles-outline'],
];

/**
 * The first emoji of a row is also the React key of that row, and each emoji is a key within it,
 * so neither may repeat. Keep the rows equally long (ten now): the cells share the width of their
 * row, and a shorter row would no longer line up with the others.
 */
const EMOJI_ROWS = [
  ['👍', '❤️', '😂', '🔥', '🎉', '😍', '🙏', '👏', '😊', '🥳'],
  ['😢', '😮', '💯', '✅', '💎', '🎁', '☕', '🌹', '👋', '🤝'],
  ['😎', '🤔', '🙌', '💪', '🫶', '😅', '🥺', '😴', '🚀', '⚡'],
];

/**
 * Shows emoji and stickers above the composer. Keep it mounted while it is hidden, so that it opens
 * at the same tab again.
 */
export function StickerTray({ visible, onEmoji, onSticker, onCreate }: StickerTrayProps) {
  const [tab, setTab] = useState<Tab>('emoji');
  // Kept here rather than in Stickers, which unmounts on a change of tab and while the tray is
  // hidden. Otherwise an open pack would be forgotten.
  const [source, setSource] = useState<StickerSource>({ scope: 'mine' });
  // This must stay below the hooks, since React needs the same hooks in every render. Returning
  // null unmounts the content but keeps both states.
  if (!visible) return null;
  return (
    <View style={styles.tray}>
      <View role="tablist" style={styles.tabs}>
        {TABS.map(([key, label, icon]) => (
          <TabButton
            key={key}
            label={label}
            icon={icon}
            isOn={key === tab}
            isUnavailable={key === 'gif'}
            onPress={() => setTab(key)}
          />
        ))}
      </View>
      {tab === 'emoji' && <Emoji onEmoji={onEmoji} />}
      {tab === 'gif' && <NoGifs />}
      {tab === 'stickers' && (
        <Stickers source={source} onSource={setSource} onSticker={onSticker} onCreate={onCreate} />
      )}
    </View>
  );
}

interface TabButtonProps {
  label: string;
  icon: IconName;
  isOn: boolean;
  isUnavailable: boolean;
  onPress: () => void;
}

function TabButton({ label, icon, isOn, isUnavailable, onPress }: TabButtonProps) {
  // Unavailable wins over selected, so the GIF tab stays muted even while it is open. It can still
  // be pressed, which is how the member reaches the notice.
  const color = isUnavailable ? c.muted : isOn ? c.greenDark : c.textSoft;
  return (
    <Pressable
      role="tab"
      aria-selected={isOn}
      aria-label={isUnavailable ? `${label} — not available yet` : label}
      accessibilityHint={isUnavailable ? 'GIFs are not switched on yet' : undefined}
      onPress={onPress}
      style={[styles.tab, isOn && styles.on, isUnavailable && styles.muted]}
    >
      <Icon name={icon} size={18} color={color} />
      <Text numberOfLines={1} style={[styles.label, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * Taps persist, so an emoji can be inserted while the keyboard is open without the first tap just
 * closing it. Font scaling is off because the cells have a fixed height of 52.
 */
function Emoji({ onEmoji }: { onEmoji: (emoji: string) => void }) {
  return (
    <ScrollView keyboardShouldPersistTaps="always" contentContainerStyle={styles.palette}>
      {EMOJI_ROWS.map((row) => (
        <View key={row[0]} style={styles.row}>
          {row.map((emoji) => (
            <Pressable
              key={emoji}
              role="button"
              aria-label={`Insert ${emoji}`}
              onPress={() => onEmoji(emoji)}
              style={({ pressed }) => [styles.cell, pressed && styles.pressed]}
            >
              <Text allowFontScaling={false} style={styles.emoji}>
                {emoji}
              </Text>
            </Pressable>
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

function NoGifs() {
  return (
    <View style={styles.none}>
      <Icon name="film-outline" size={34} color={c.muted} />
      <Text style={styles.title}>GIFs are not switched on yet</Text>
      <Text style={styles.text}>
        They will come from Tenor with its strictest content filter, which needs an API key first.
      </Text>
    </View>
  );
}

/**
 * The tray is 296 high, but may shrink when the screen leaves less room.
 */
const styles = StyleSheet.create({
  tray: {
    height: 296,
    flexShrink: 1,
    borderTopWidth: 1,
    borderTopColor: c.border,
    backgroundColor: c.white,
  },
  tabs: { flexDirection: 'row', gap: space.sm, paddingHorizontal: 16, paddingVertical: 6 },
  tab: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    minHeight: 42,
    borderRadius: 12,
  },
  on: { backgroundColor: c.greenSoft },
  muted: { opacity: 0.75 },
  label: { flexShrink: 1, fontSize: 13.5, fontWeight: '700' },
  palette: { paddingHorizontal: 10, paddingVertical: space.sm },
  row: { flexDirection: 'row' },
  cell: { flex: 1, height: 52, alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  emoji: { fontSize: 25 },
  none: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 6, padding: space.lg },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  text: { maxWidth: 300, fontSize: 13, textAlign: 'center', color: c.muted },
});

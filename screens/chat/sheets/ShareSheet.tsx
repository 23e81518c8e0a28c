/*
 * Lists the kinds of things a member can share, as a searchable grid of three columns with recent
 * shares below it. `ShareChoices` filters the kinds anew on each render and loads the recent
 * shares once per mount. A tile calls `onPick` with the kind alone, while a recent share adds the
 * id of its target. Kinds that aren't ready stay in the grid, faded and disabled, but are dropped
 * from the recent shares.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import type { Id } from '@/api/methods/route';
import { readRecentShares, searchShareTypes, shareTypeFor } from '@/member-frame/data/shares';
import type { ShareType } from '@/member-frame/data/shareTypes';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Heading } from '@/member-frame/kit/Heading';
import { SearchField } from '@/member-frame/kit/SearchField';
import { Sheet } from '@/member-frame/kit/Sheet';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c } from '@/theme/tokens';

/**
 * The number to read, not the number shown: entries whose kind is unknown or not ready are removed
 * afterwards, so fewer may appear.
 */
const MAX_RECENT = 5;
/** The widest sheet, without the browser's scroll bar. */
const MAX_WIDTH = 590;
/**
 * The space beside the grid and the space between its tiles. Both are used in the width
 * calculation and in the styles, so change them here and not in one of those places.
 */
const [MARGIN, GAP] = [16, 10];

interface ShareSheetProps {
  visible: boolean;
  recipientName: string;
  onClose: () => void;
  /** `target` is given if the member shares something again. */
  onPick: (type: ShareType, target?: { targetId: Id }) => void;
}

/** Lists everything that can be shared in a chat, and calls `onPick` with the choice. */
export function ShareSheet({ visible, recipientName, onClose, onPick }: ShareSheetProps) {
  return (
    <Sheet
      open={visible}
      onClose={onClose}
      title={`Share with ${recipientName}`}
      oneLine
      hint="Courses, opportunities, gifts and more."
      withCross
      maxHeight="86%"
    >
      <ShareChoices onPick={onPick} />
    </Sheet>
  );
}

/** Mounted each time the sheet opens, so its state starts again. */
function ShareChoices({ onPick }: Pick<ShareSheetProps, 'onPick'>) {
  const [query, setQuery] = useState('');
  // The recent shares are an extra: while they load, or if there are none, the section is left out
  // and the tiles can already be used. No loading or error state is shown for them.
  const { data: recentShares = [] } = useAsync(() => readRecentShares(MAX_RECENT), []);
  const width = usePageWidth();
  // The width left for three tiles, after both margins and the two gaps between them. A page of
  // 390 leaves 390 - 32 - 20 = 338, so each tile is rounded down to 112. Three tiles and two gaps
  // then take 356 of the 358 available; if they took more than that, the third tile would wrap to
  // the next line. A wide page is capped at 590, which gives tiles of 179.
  const gridWidth = Math.min(width, MAX_WIDTH) - 2 * MARGIN - 2 * GAP;
  const matches = searchShareTypes(query);
  // Turns stored shares into choices. Returning an empty array removes an entry whose kind isn't
  // found or isn't ready, so every recent share on screen can be pressed.
  const recentChoices = recentShares.flatMap(({ shareType, targetId }) => {
    const type = shareTypeFor(shareType);
    return type?.ready ? [{ type, targetId }] : [];
  });
  // Recent shares depend on `query` being exactly empty: the first character typed, even a space,
  // hides them, and clearing the field brings them back without loading them again.
  return (
    <>
      <SearchField
        value={query}
        onChange={setQuery}
        placeholder="Search what to share..."
        label="Search what to share"
      />
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.body}>
        {matches.length === 0 && (
          <View style={styles.none}>
            <Icon name="search" size={28} color={c.muted} />
            <Text style={styles.noneText}>{`Nothing to share matches “${query}”.`}</Text>
          </View>
        )}
        <View style={styles.grid}>
          {matches.map((type) => (
            <Tile
              key={type.key}
              type={type}
              width={Math.floor(gridWidth / 3)}
              onPress={() => onPick(type)}
            />
          ))}
        </View>
        {query === '' && recentChoices.length > 0 && (
          <View style={styles.recent}>
            <Heading level={3} style={styles.heading}>
              Recent shares
            </Heading>
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              contentContainerStyle={styles.chips}
            >
              {recentChoices.map(({ type, targetId }, index) => (
                <Pressable
                  // biome-ignore lint/suspicious/noArrayIndexKey: the same thing may be there twice
                  key={index}
                  role="button"
                  aria-label={`Share ${type.label} again`}
                  onPress={() => onPick(type, { targetId })}
                  style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
                >
                  <ShareTypeIcon type={type} size={26} />
                  <Text style={styles.chipLabel}>{type.label}</Text>
                </Pressable>
              ))}
            </ScrollView>
          </View>
        )}
      </ScrollView>
    </>
  );
}

interface TileProps {
  type: ShareType;
  /**
   * Worked out by the parent, because a tile can't know how many share its line.
   */
  width: number;
  onPress: () => void;
}

/**
 * A kind that isn't ready can't be pressed. Its spoken label says "coming soon" in place of the
 * subtitle, while on screen the subtitle stays and "Soon" is added below it.
 */
function Tile({ type, width, onPress }: TileProps) {
  const { label, subtitle, ready } = type;
  return (
    <Pressable
      role="button"
      aria-label={`${label} — ${ready ? subtitle : 'coming soon'}`}
      disabled={!ready}
      onPress={onPress}
      style={({ pressed }) => [
        styles.tile,
        { width },
        pressed && styles.pressed,
        !ready && styles.faded,
      ]}
    >
      <ShareTypeIcon type={type} size={44} />
      <Text numberOfLines={1} style={styles.label}>
        {label}
      </Text>
      <Text numberOfLines={2} style={styles.subtitle}>
        {subtitle}
      </Text>
      {!ready && <Text style={styles.soon}>Soon</Text>}
    </Pressable>
  );
}

/**
 * `tint` and `accent` are names of theme colours, looked up in `c`. The icon is half as wide as
 * its circle: a size of 44 gives a radius of 22 and an icon of 22.
 */
function ShareTypeIcon({ type: { icon, tint, accent }, size }: { type: ShareType; size: number }) {
  const circle = { width: size, height: size, borderRadius: size / 2, backgroundColor: c[tint] };
  return (
    <View style={[styles.sign, circle]}>
      <Icon name={icon} size={size / 2} color={c[accent]} />
    </View>
  );
}

/**
 * `body` asks for a fixed height but may shrink, so it still fits when the sheet reaches its own
 * limit. Its horizontal margin comes to 16 - 20 = -4, which widens the scroll area by 4 on each
 * side.
 */
const styles = StyleSheet.create({
  body: {
    flexGrow: 0,
    flexShrink: 1,
    // Otherwise the sheet would shrink with a short list, and the search field would move while the
    // member types.
    height: 650,
    marginTop: 12,
    // The sheet's margin is a little wider than the grid's.
    marginHorizontal: MARGIN - 20,
  },
  none: { alignItems: 'center', gap: 10, paddingVertical: 32 },
  noneText: { fontSize: 14.5, textAlign: 'center', color: c.muted },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: GAP },
  tile: {
    alignItems: 'center',
    minHeight: 122,
    paddingHorizontal: 6,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 16,
    backgroundColor: c.card,
  },
  sign: { alignItems: 'center', justifyContent: 'center' },
  label: { marginTop: 7, fontSize: 13.5, fontWeight: '700', color: c.text },
  subtitle: { marginTop: 2, fontSize: 11.5, lineHeight: 15, textAlign: 'center', color: c.muted },
  soon: { marginTop: 3, fontSize: 11, fontWeight: '700', color: c.orange },
  faded: { opacity: 0.5 },
  pressed: { opacity: 0.7 },
  recent: { marginTop: 16, paddingTop: 14, borderTopWidth: 1, borderTopColor: c.border },
  heading: { marginBottom: 10, fontSize: 14.5, fontWeight: '700', color: c.text },
  chips: { gap: 8 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    minHeight: 44,
    paddingLeft: 8,
    paddingRight: 14,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 22,
  },
  chipLabel: { fontSize: 13.5, fontWeight: '600', color: c.text },
});

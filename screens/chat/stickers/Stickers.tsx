/*
 * Shows stickers in a grid of four columns, under a bar of chips for the scopes and the member's
 * packs. The parent owns the source: a chip just reports a new one through onSource, which comes
 * back as a prop and starts another load. Packs and stickers load separately, so the chips don't
 * wait for the grid. A tap hands a sticker to the parent, while a long press switches its
 * favourite mark and then reloads the list.
 */
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import {
  favoriteSticker,
  listStickerPacks,
  listStickers,
  type Sticker,
  type StickerPack,
  type StickerScope,
} from '@/member-frame/data/stickers';
import { usePageWidth } from '@/member-frame/kit/Column';
import { toMemberText } from '@/member-frame/kit/errorText';
import { pressedState } from '@/member-frame/kit/pressed';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegionText } from '@/platform/LiveRegion';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { c, radius, space } from '@/theme/tokens';

/** What the list shows: the stickers of a scope, or of one of the member's packs. */
export interface StickerSource {
  /**
   * Stays set while a pack is open, although the request then leaves it out. It remembers where to
   * return: from { scope: 'public', pack }, the leave chip goes back to { scope: 'public' }.
   */
  scope: StickerScope;
  /**
   * When set, it takes precedence over the scope.
   */
  pack?: StickerPack;
}

interface StickersProps {
  source: StickerSource;
  onSource: (source: StickerSource) => void;
  onSticker: (sticker: Sticker) => void;
  onCreate: () => void;
}

/**
 * The order of the chips. The third entry is the title for an empty list, which NoStickers reads
 * by its position.
 */
const SCOPES: readonly (readonly [scope: StickerScope, label: string, emptyTitle: string])[] = [
  ['mine', 'Mine', 'No stickers yet'],
  ['favorites', 'Favourites', 'Nothing favourited'],
  ['public', 'Community', 'Nothing shared yet'],
];

/**
 * MARGIN and GAP are used both in the styles and in the size calculation of Grid. A change in just
 * one of these places could push the fourth sticker onto the next row.
 */
const MARGIN = 16;
const GAP = 10;

export function Stickers({ source, onSource, onSticker, onCreate }: StickersProps) {
  const { scope, pack } = source;
  // Until there is data, the bar shows the scope chips alone. The member can already use those.
  const packs = useAsync(listStickerPacks, []);
  // Sends either the pack's id or the scope, not both. Both are dependencies, because a change of
  // either one means a different list.
  const stickers = useAsync(
    () => listStickers(pack ? { packId: pack.id } : { scope }),
    [scope, pack],
  );
  // If this fails, the heart doesn't change, so the member needs no message.
  const toggleFavorite = ({ id, isFavorite }: Sticker) =>
    favoriteSticker(id, !isFavorite).then(stickers.reload, () => undefined);
  // The order of the checks below matters: loading wins over an error, and an error over data. A
  // missing list and an empty one both end at NoStickers.
  return (
    <>
      <View style={styles.bar}>
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="always"
          contentContainerStyle={styles.rail}
        >
          {pack ? (
            <Chip
              label={`‹ ${pack.name}`}
              spokenLabel={`Leave ${pack.name}`}
              isOn
              onPress={() => onSource({ scope })}
            />
          ) : (
            <Sources scope={scope} packs={packs.data ?? []} onSource={onSource} />
          )}
        </ScrollView>
        <Pressable
          role="button"
          aria-label="Create a sticker"
          onPress={onCreate}
          style={({ pressed }) => [styles.add, pressed && styles.pressed]}
        >
          <Icon name="add" size={22} color={c.white} />
        </Pressable>
      </View>
      {stickers.loading ? (
        <ActivityIndicator aria-label="Loading" color={c.green} style={styles.instead} />
      ) : stickers.error ? (
        <LiveRegionText urgent style={[styles.instead, styles.problem]}>
          {toMemberText(stickers.error)}
        </LiveRegionText>
      ) : stickers.data?.length ? (
        <Grid stickers={stickers.data} onSticker={onSticker} onHold={toggleFavorite} />
      ) : (
        <NoStickers scope={scope} onCreate={onCreate} />
      )}
    </>
  );
}

interface SourcesProps {
  scope: StickerScope;
  packs: StickerPack[];
  onSource: (source: StickerSource) => void;
}

/**
 * A pack chip passes the current scope along, so that leaving the pack leads back to it. Pack
 * chips are never marked as on, because opening a pack replaces this whole row with a single chip
 * for leaving.
 */
function Sources({ scope, packs, onSource }: SourcesProps) {
  return (
    <>
      {SCOPES.map(([key, label]) => (
        <Chip
          key={key}
          label={label}
          isOn={key === scope}
          onPress={() => onSource({ scope: key })}
        />
      ))}
      {packs.map((pack) => (
        <Chip
          key={pack.id}
          icon="albums-outline"
          label={pack.name}
          spokenLabel={`${pack.name}, ${pack.stickerCount} stickers`}
          onPress={() => onSource({ scope, pack })}
        />
      ))}
    </>
  );
}

interface ChipProps {
  label: string;
  /** The label for screen readers. */
  spokenLabel?: string;
  icon?: IconName;
  isOn?: boolean;
  onPress: () => void;
}

/**
 * The spoken label defaults to the visible one. It differs where the visible text would read badly
 * or says too little: "‹ Polite" is spoken as "Leave Polite". The hit slop adds 5 above and below
 * the minimum height of 36, which makes a touch area of at least 46.
 */
function Chip({ label, spokenLabel = label, icon, isOn = false, onPress }: ChipProps) {
  const color = isOn ? c.white : c.text;
  return (
    <Touch
      role="button"
      aria-label={spokenLabel}
      {...pressedState(isOn)}
      hitSlop={{ top: 5, bottom: 5 }}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, isOn && styles.on, pressed && styles.pressed]}
    >
      {icon && <Icon name={icon} size={14} color={color} />}
      <Text numberOfLines={1} style={[styles.label, { color }]}>
        {label}
      </Text>
    </Touch>
  );
}

interface GridProps {
  stickers: Sticker[];
  onSticker: (sticker: Sticker) => void;
  onHold: (sticker: Sticker) => void;
}

/**
 * Pressable doesn't call onPress once a long press has fired, so marking a favourite doesn't also
 * pick the sticker.
 */
function Grid({ stickers, onSticker, onHold }: GridProps) {
  const width = usePageWidth();
  // Four stickers, three gaps and two margins must fit the width. At 375 that is (375 - 32 - 30) /
  // 4 = 78.25, cut to 78. Rounding up to 79 would need 4 * 79 + 30 = 346 where 343 are free, and
  // the fourth sticker would wrap.
  const size = Math.trunc((width - 2 * MARGIN - 3 * GAP) / 4);
  return (
    <ScrollView keyboardShouldPersistTaps="always" contentContainerStyle={styles.grid}>
      {stickers.map((sticker) => (
        <Pressable
          key={sticker.id}
          role="button"
          aria-label={sticker.name}
          onPress={() => onSticker(sticker)}
          onLongPress={() => onHold(sticker)}
          style={({ pressed }) => pressed && styles.pressed}
        >
          <Picture
            source={mediaSource(sticker.imageUrl)}
            fit="contain"
            style={[styles.picture, { width: size, height: size }]}
            fallback={<Icon name="image-outline" size={24} color={c.muted} />}
          />
          {sticker.isFavorite && (
            <View style={styles.heart}>
              <Icon name="heart" size={13} color={c.red} />
            </View>
          )}
        </Pressable>
      ))}
    </ScrollView>
  );
}

/**
 * The large create button appears just for the member's own stickers, since a new sticker doesn't
 * by itself fill the favourites. The add button in the bar stays available in every scope.
 */
function NoStickers({ scope, onCreate }: { scope: StickerScope; onCreate: () => void }) {
  return (
    <View style={[styles.instead, styles.none]}>
      <Icon name="sparkles-outline" size={30} color={c.muted} />
      <Text style={styles.title}>{SCOPES.find(([key]) => key === scope)?.[2]}</Text>
      {scope === 'mine' && (
        <Pressable
          role="button"
          aria-label="Create a sticker"
          onPress={onCreate}
          style={({ pressed }) => [styles.create, pressed && styles.pressed]}
        >
          <Text style={styles.createLabel}>Create one</Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * The style "instead" lets the spinner, the error or the empty state fill the space that the grid
 * would take. The heart is positioned absolutely, so it covers a corner of the picture and doesn't
 * change the size of the cell.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', gap: space.sm, paddingRight: MARGIN },
  rail: { alignItems: 'center', gap: 6, minHeight: 48, paddingLeft: MARGIN },
  add: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
    backgroundColor: c.green,
  },
  pressed: { opacity: 0.7 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    maxWidth: 170,
    minHeight: 36,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: c.chip,
  },
  on: { backgroundColor: c.green },
  label: { flexShrink: 1, fontSize: 13, fontWeight: '600' },
  instead: { flex: 1 },
  problem: { padding: space.lg, fontSize: 14, textAlign: 'center', color: c.muted },
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: GAP,
    paddingHorizontal: MARGIN,
    paddingVertical: space.sm,
  },
  picture: { backgroundColor: 'transparent' },
  heart: {
    position: 'absolute',
    top: 0,
    right: 0,
    padding: 3,
    borderRadius: 10,
    backgroundColor: c.white,
  },
  none: { alignItems: 'center', justifyContent: 'center', gap: space.sm },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  create: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.lg,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  createLabel: { fontSize: 14, fontWeight: '700', color: c.greenDark },
});

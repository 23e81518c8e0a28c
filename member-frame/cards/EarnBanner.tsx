/*
 * Shows a banner that opens the earn hub, with a short piece of news about money or bonuses. The
 * summary comes from a cached load under the key `earn`, and a changed `refreshKey` loads it
 * again. `newsOf` turns the summary into the visible badge, and the spoken label is built from the
 * same text.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type EarnSummary, loadEarnSummary } from '@/member-frame/data/earn';
import { Disc } from '@/member-frame/kit/Disc';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { Banner } from './Banner';

interface EarnBannerProps {
  go: Navigate;
  /** If this changes, the programmes are loaded again. */
  refreshKey?: unknown;
}

/**
 * Opens the earn hub, and shows what the member can earn or claim there. Renders nothing until that
 * is loaded.
 */
export function EarnBanner({ go, refreshKey }: EarnBannerProps) {
  // The loader reads `load` from inside its own initializer, so it may only run after this
  // assignment is done. It passes on the summary that is already there. The type is written out
  // because TypeScript can't infer it from an initializer that refers to itself.
  const load: AsyncState<EarnSummary> = useCached('earn', () => loadEarnSummary(load.data), []);
  const { data: summary, refresh } = load;
  // Starts with the first key, so mounting doesn't cause a second load on top of the one by
  // `useCached`.
  const [lastKey, setLastKey] = useState(refreshKey);
  // Lets the effect call the current `refresh` without having it as a dependency. Otherwise a new
  // function could run the effect again.
  const reload = useEffectEvent(refresh);
  useEffect(() => {
    // When the key goes from 1 to 2, the effect stores 2 and reloads. The next run finds equal
    // keys and stops here. The comparison is by identity, so a parent should pass a stable value
    // and not a new object in each render.
    if (refreshKey === lastKey) return;
    setLastKey(refreshKey);
    reload();
  }, [refreshKey, lastKey]);
  // A loaded summary isn't enough: the banner also stays away when there is neither a bonus nor an
  // earn part.
  if (!summary || (!summary.bonus && !summary.earn)) return null;
  const news = newsOf(summary);
  // With 5 dollars ready, the badge says "$5 ready" and the label says "$5 ready to claim". With
  // nothing ready and no active bonuses there is no badge, but the label still says "0 bonuses".
  const spokenNews = summary.readyUsd > 0 ? `${news} to claim` : (news ?? '0 bonuses');
  return (
    <Banner
      label={`Earn while you chat. ${spokenNews}. View`}
      onPress={() => go('community-earn')}
      style={styles.card}
    >
      <Disc size={34} radius={radius.sm}>
        <Icon name="gift" size={20} color={c.green} />
        <Disc size={18} background={c.orange} style={styles.coin}>
          <Text allowFontScaling={false} style={styles.dollar}>
            $
          </Text>
        </Disc>
      </Disc>
      <View style={styles.words}>
        <View style={styles.line}>
          <Text style={styles.title}>Earn while you chat</Text>
          {news && <Text style={styles.news}>{news}</Text>}
        </View>
        <Text numberOfLines={1} style={styles.text}>
          Complete chat activities and claim bonuses
        </Text>
      </View>
      <View style={styles.view}>
        <Text style={styles.viewLabel}>View</Text>
        <Icon name="chevron-forward" size={14} color={c.white} />
      </View>
    </Banner>
  );
}

/**
 * Money that is ready takes priority over the number of bonuses. `undefined` means that there is
 * no news, and the badge is left out.
 */
function newsOf({ readyUsd, activeCount }: EarnSummary): string | undefined {
  if (readyUsd > 0) return `$${readyUsd} ready`;
  if (activeCount === 0) return undefined;
  return pluralize(activeCount, 'bonus', 'bonuses');
}

const styles = StyleSheet.create({
  card: {
    gap: space.sm,
    marginHorizontal: space.lg,
    marginTop: 6,
    paddingHorizontal: space.sm,
    paddingVertical: 6,
  },
  coin: { position: 'absolute', right: -4, bottom: -4 },
  dollar: { fontSize: 11, fontWeight: '800', color: c.white },
  words: { flex: 1 },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 4 },
  title: { fontSize: 14, fontWeight: '700', color: c.text },
  news: {
    paddingHorizontal: 4,
    paddingVertical: 1,
    borderRadius: 9,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '700',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
  text: { fontSize: 12, color: c.muted },
  view: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 7,
    paddingLeft: space.sm,
    paddingRight: 3,
    borderRadius: radius.pill,
    backgroundColor: c.green,
  },
  viewLabel: { fontSize: 12, fontWeight: '700', color: c.white },
});

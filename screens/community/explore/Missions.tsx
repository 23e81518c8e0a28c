/*
 * Shows missions as cards in a sideways row that begins with a tile for starting a new one. That
 * tile travels through the same list as the missions, as an `undefined` entry in front, and the
 * render function tells the two apart. A card shows the money raised, the progress and the time
 * left.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Mission } from '@/member-frame/data/missions';
import { Progress } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon } from '@/platform/Icon';
import { c } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { daysLeft } from '@/utils/dates';
import { PageRail } from './PageRail';

/**
 * At a normal font scale this makes 48 + 84 = 132. The second part is for the texts, which grow
 * with the member's font size.
 */
const HEIGHT = { fixed: 48, text: 84 };

interface MissionsProps {
  list: Mission[];
  onStart: () => void;
  onOpen: (id: number) => void;
}

export function Missions({ list, onStart, onOpen }: MissionsProps) {
  // Because of the extra first entry the list is never empty or undefined, so the start tile is
  // shown even without missions and the placeholders never appear. Code that counts or indexes the
  // entries must allow for it: the first mission is at index 1.
  return (
    <PageRail list={[undefined, ...list]} loading={false} width={190} height={HEIGHT}>
      {(mission) =>
        mission ? (
          <MissionCard key={mission.id} mission={mission} onPress={() => onOpen(mission.id)} />
        ) : (
          <Pressable
            key="start"
            role="button"
            aria-label="Start a mission"
            onPress={onStart}
            style={({ pressed }) => [styles.start, pressed && styles.pressed]}
          >
            <Disc size={44} background={c.white}>
              <Icon name="add" size={24} color={c.green} />
            </Disc>
            <Text style={styles.startTitle}>Start a Mission</Text>
            <Text style={styles.small}>Raise money together</Text>
          </Pressable>
        )
      }
    </PageRail>
  );
}

/**
 * The spoken label covers the title and the money; the beneficiary and the time left appear only
 * as text inside the card. Without a beneficiary, the whole line is left out.
 */
function MissionCard({ mission, onPress }: { mission: Mission; onPress: () => void }) {
  const { title, beneficiaryName, progressPct, raisedKes, goalKes, deadline } = mission;
  // Used for both the visible text and the spoken label, so the two can't differ.
  const raisedText = `${kes(raisedKes)} of ${kes(goalKes)}`;
  return (
    <Pressable
      role="button"
      aria-label={`${title}, ${raisedText}`}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <Text numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      {Boolean(beneficiaryName) && (
        <Text numberOfLines={1} style={styles.small}>
          for {beneficiaryName}
        </Text>
      )}
      <View style={styles.foot}>
        <Progress pct={progressPct} />
        <Text style={styles.raised}>{raisedText}</Text>
        <Text style={styles.small}>{daysLeft(deadline)}</Text>
      </View>
    </Pressable>
  );
}

/**
 * The card's width repeats the 190 given to `PageRail`, so change both together. The automatic
 * margin of `foot` keeps the progress at the bottom, whether the title takes one line or two.
 */
const styles = StyleSheet.create({
  start: {
    width: 150,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    padding: 12,
    borderRadius: 14,
    backgroundColor: c.greenSoft,
  },
  startTitle: { fontSize: 14, fontWeight: '800', color: c.greenDark },
  card: {
    width: 190,
    gap: 4,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 14,
    backgroundColor: c.card,
  },
  pressed: { opacity: 0.85 },
  title: { fontSize: 14.5, fontWeight: '800', color: c.text },
  foot: { gap: 5, marginTop: 'auto', paddingTop: 6 },
  raised: { fontSize: 12.5, fontWeight: '700', color: c.textSoft },
  small: { fontSize: 12, color: c.muted },
});

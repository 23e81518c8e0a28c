/*
 * Draws one chapter of a feature tree as a card that folds open to its epics, and each epic to its
 * feature cards. Neither level keeps its own open state: the parent passes isOpen and openEpic
 * down, presses go back up through onPress and onEpic, and the next render shows the change.
 * Values from the server are read through text, number and records before they are shown.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { BeginningInSight } from '@/member-frame/kit/BeginningInSight';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import { number, records, text, type Wire } from '@/utils/json';
import { FeatureCard } from './FeatureCard';

interface ChapterCardProps {
  chapter: Wire;
  isOpen: boolean;
  onPress: () => void;
  /**
   * Compared with the key built for each epic below, which is not always the bare id. With
   * undefined no epic is open, since a key is a string.
   */
  openEpic: string | undefined;
  onEpic: (id: string) => void;
}

/** Renders only what is open, because the whole tree is loaded at once. */
export function ChapterCard({ chapter, isOpen, onPress, openEpic, onEpic }: ChapterCardProps) {
  const { id, name, description, feature_count, epics } = chapter;
  return (
    <Card style={styles.card}>
      <BeginningInSight isOpen={isOpen} />
      <Pressable role="button" aria-expanded={isOpen} onPress={onPress} style={styles.head}>
        <View style={styles.row}>
          <Text style={styles.name}>{`${isOpen ? '▾' : '▸'} ${text(name)}`}</Text>
          <Text style={styles.count}>{`${number(feature_count)} features`}</Text>
        </View>
        {text(description) !== '' && <Text style={styles.text}>{text(description)}</Text>}
      </Pressable>
      {isOpen &&
        records(epics).map((epic, index) => {
          // Serves both as the React key and as the value that onEpic reports, so the two must
          // stay the same string. An epic whose id reads as empty falls back to its place: the
          // first one in chapter 3 becomes "3 at 0". The chapter id in it keeps such epics of
          // different chapters apart.
          const key = text(epic.id) || `${text(id)} at ${index}`;
          return (
            <Epic key={key} epic={epic} isOpen={key === openEpic} onPress={() => onEpic(key)} />
          );
        })}
    </Card>
  );
}

/**
 * Gets its open state by comparison in the parent, so it can't disagree with openEpic. A feature
 * without an id takes its index as key, which is enough among siblings.
 */
function Epic({ epic, isOpen, onPress }: { epic: Wire; isOpen: boolean; onPress: () => void }) {
  return (
    <View style={styles.epic}>
      <BeginningInSight isOpen={isOpen} />
      <Pressable role="button" aria-expanded={isOpen} onPress={onPress} style={styles.epicHead}>
        <Text style={styles.epicName}>{`${isOpen ? '▾' : '▸'} ${text(epic.name)}`}</Text>
        <View>
          <StatusPill label={String(number(epic.feature_count))} dot={false} />
        </View>
      </Pressable>
      {isOpen &&
        records(epic.features).map((feature, index) => (
          <FeatureCard key={text(feature.id) || index} feature={feature} />
        ))}
    </View>
  );
}

/**
 * Stands outside the style sheet because epicHead spreads it, and styles can't be read while it is
 * being created. The const assertion keeps 'row' and 'center' as literal types, which the style
 * types require.
 */
const row = { flexDirection: 'row', alignItems: 'center', gap: 8 } as const;

const styles = StyleSheet.create({
  card: { paddingVertical: 4 },
  head: { minHeight: 48, justifyContent: 'center', paddingVertical: 8 },
  row,
  name: { flex: 1, fontSize: 16, fontWeight: '800', color: colors.text1 },
  count: { fontSize: 13, color: colors.text2 },
  text: { ...mintType.small, marginTop: 4 },
  epic: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
  epicHead: { ...row, minHeight: 48, paddingVertical: 8 },
  epicName: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
});

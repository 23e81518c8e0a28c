/*
 * Lists interview prep packs from a constant table and sends each tap to the quiz screen with a
 * category made from the pack's name. The page is marked as coming soon, and nothing is loaded, so
 * the topic and question counts are just the figures in the table. A last card leads to support
 * for custom requests.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import { tintOf } from '@/theme/palettes';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';

/**
 * Each entry holds emoji, name, topic count, question count, level and colour. The name is more
 * than a label: lowercased and with each space turned into a hyphen, it becomes the category, so
 * "Data Science" opens "data-science". Renaming a pack therefore changes where it leads.
 */
const PACKS = [
  ['💻', 'Software Engineering', 12, 120, 'Mid-Senior', colors.greenVal],
  ['📊', 'Data Science', 8, 85, 'Junior-Mid', colors.cyan],
  ['🏦', 'Finance & Banking', 10, 100, 'All Levels', colors.goldVal],
  ['📣', 'Marketing', 7, 70, 'Junior-Mid', colors.orange],
  ['🤝', 'Sales & CRM', 6, 60, 'All Levels', colors.greenVal],
  ['🧠', 'General Knowledge', 15, 150, 'All Levels', colors.red],
] as const;

/** Packs to prepare for interviews. Until they exist, each opens the quizzes of its field. */
export default function PrepPacksScreen({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  // On narrow phones, a pill would leave too little room for “Engineering”.
  const hasRoom = useHasRoom(340);
  // The level appears in one place only. With room, it is a pill beside "12 topics · 120
  // questions"; without, the text becomes "Mid-Senior · 12 topics · 120 questions" and the pill
  // goes.
  return (
    <MintPage
      title="Prep Packs"
      right={<StatusPill tone={colors.orange} label="COMING SOON" dot={false} />}
      subtitle="Structured interview prep with curated question sets by industry and role."
    >
      {PACKS.map(([emoji, name, topicCount, questionCount, level, color]) => (
        <Card key={name} style={styles.pack}>
          <ListRow
            last
            emoji={emoji}
            look={{ ink: color, tile: tintOf(color) }}
            title={name}
            text={`${hasRoom ? '' : `${level} · `}${topicCount} topics · ${questionCount} questions`}
            right={hasRoom && <StatusPill tone={color} label={level} dot={false} />}
            onPress={() => go('quiz', { category: categoryOf(name) })}
          />
        </Card>
      ))}
      <Card>
        <Heading style={styles.title}>Want a custom prep pack?</Heading>
        <Text style={styles.text}>Request a pack for your industry or role</Text>
        <Button title="Request a Pack" variant="secondary" onPress={() => go('support')} />
      </Card>
    </MintPage>
  );
}

/** Returns the name as the quiz hub looks it up. */
const categoryOf = (name: string): string => name.toLowerCase().replace(/\s/g, '-');

const styles = StyleSheet.create({
  pack: { paddingVertical: 4 },
  title: { fontSize: 17, fontWeight: '700', color: colors.text1 },
  text: { marginTop: 4, marginBottom: space.md, fontSize: 14, color: colors.text2 },
});

/*
 * Shows the member's overall quiz figures and a card for each category they have played, with
 * links to certificates and the resume. The passport is loaded and cached as one record, while the
 * member's name comes from the signed-in user in the auth store. Playing is enough for a category
 * to be listed, but a badge is needed before its card offers a certificate. Certificates are
 * opened by category ID, which the certificate screen turns into a code.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { Async, Button, Card, Heading, Progress, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { authStore } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Naming toSkill before its declaration is fine here, as only its type is used.
 */
type Skill = ReturnType<typeof toSkill>;

/**
 * The ID is the number of the category, not of a badge or certificate. It serves as the React key
 * too, so it must differ between skills.
 */
const toSkill = recordOf({
  id: numberFrom('category_id'),
  name: textFrom('name'),
  label: textFrom('label'),
  attempts: numberFrom('attempts'),
  winRate: numberFrom('win_rate'),
  badgeCount: numberFrom('badge_count'),
  progress: numberFrom('progress'),
});

/**
 * The totals are the server's own and are not summed from the skills, so leaving out unplayed
 * categories on the page doesn't change them.
 */
const toPassport = recordOf({
  skills: listOf('skills', toSkill),
  badgeCount: numberFrom('total_badges'),
  attempts: numberFrom('total_attempts'),
  wins: numberFrom('total_wins'),
});

/** What the member has played and proved, by category. */
export default function SkillPassportScreen({ onNavigate: go, onBack }: Props) {
  // Falls back to an empty string when there is no user. The page then shows "Member" as the name
  // and "U" as the initial.
  const name = useStore(authStore, ({ user }) => user?.name ?? '');
  const load = useCached('passport', async () => {
    const reply = await api.getSkillPassport();
    // Success must be exactly true, so a missing reply or one without the field fails as well.
    // Throwing puts the text into load.error, which the page shows with a retry button.
    if (reply?.success !== true) throw new Error('Failed to load skill passport');
    return toPassport(reply);
  }, []);
  // The footer's Certificate button picks the first skill with a badge, in the order received:
  // with badge counts 0, 2 and 1 it opens the second. If none has a badge, the ID is undefined and
  // the certificate screen explains that one must be earned first. The button waits for data
  // because it searches the skills; Resume needs nothing from this load and is enabled from the
  // start.
  return (
    <MintPage
      backLabel="Skill Passport"
      onBack={onBack}
      refresh={pullToRefresh(load)}
      footer={
        <Row style={styles.buttons}>
          <Button
            title="Certificate"
            variant="secondary"
            disabled={!load.data}
            onPress={() => go('certificate', { categoryId: load.data?.skills.find(isProved)?.id })}
            style={styles.grow}
          />
          <Button title="Resume" onPress={() => go('resume')} style={styles.grow} />
        </Row>
      }
    >
      <Async
        load={load}
        loadingText="Loading Skill Passport..."
        failure={{ text: load.error, retryTitle: 'Try Again' }}
      >
        {({ skills, badgeCount, attempts, wins }) => {
          // The passport may hold categories with no attempts, which get no card. With attempts of
          // 0, 3 and 1, two cards are drawn. The hint for beginners depends on this filtered list,
          // so it also appears when categories exist but none has been played.
          const playedSkills = skills.filter((skill) => skill.attempts > 0);
          return (
            <>
              <Card>
                <Row style={styles.pass}>
                  <Text aria-hidden allowFontScaling={false} style={styles.initial}>
                    {Array.from(name)[0]?.toUpperCase() ?? 'U'}
                  </Text>
                  <View style={styles.grow}>
                    <Text style={styles.name}>{name || 'Member'}</Text>
                    <Text style={styles.small}>
                      {`Verified · ${pluralize(badgeCount, 'badge')} earned`}
                    </Text>
                  </View>
                  {badgeCount > 0 && <Text aria-hidden>✅</Text>}
                </Row>
              </Card>
              <Figures
                figures={[
                  { label: 'Quizzes', value: attempts },
                  { label: 'Wins', value: wins },
                  { label: 'Badges', value: badgeCount, color: colors.goldVal },
                ]}
              />
              <Heading style={styles.title}>Verified Skills</Heading>
              {playedSkills.map((skill) => (
                <SkillCard
                  key={skill.id}
                  skill={skill}
                  onCertificate={() => go('certificate', { categoryId: skill.id })}
                />
              ))}
              {playedSkills.length === 0 && (
                <Text style={styles.small}>
                  No skills verified yet. Play quizzes to build your passport.
                </Text>
              )}
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

/** Returns whether a badge proves this skill. Quizzes alone don't. */
const isProved = ({ badgeCount }: Skill): boolean => badgeCount > 0;

/**
 * The badge count and the certificate link follow the same test, so they appear together. The link
 * opens the certificate of this card's category, whereas the footer button picks one itself.
 */
function SkillCard({ skill, onCertificate }: { skill: Skill; onCertificate: () => void }) {
  // A skill with attempts but no badge still shows its win rate and its progress to the next
  // level, so the member sees how far they have come.
  return (
    <Card>
      <Row style={styles.line}>
        <Text style={[styles.strong, styles.grow]}>{skill.name}</Text>
        <Text style={styles.label}>{skill.label}</Text>
      </Row>
      <Row style={styles.line}>
        <Text style={[styles.small, styles.grow]}>
          {`${pluralize(skill.attempts, 'attempt')} · ${skill.winRate}% win`}
        </Text>
        {isProved(skill) && (
          <Text style={styles.small}>{pluralize(skill.badgeCount, 'badge')}</Text>
        )}
      </Row>
      <Progress pct={skill.progress} accessibilityLabel="To the next level" />
      {isProved(skill) && (
        <TextLink
          title="Certificate ›"
          accessibilityLabel={`Certificate of ${skill.name}`}
          onPress={onCertificate}
        />
      )}
    </Card>
  );
}

/**
 * The initial is centred by a line height equal to its height of 54. Font scaling is switched off
 * where it is drawn, so large system fonts don't push the letter out of its box.
 */
const styles = StyleSheet.create({
  buttons: { gap: space.sm },
  grow: { flex: 1 },
  pass: { gap: space.md },
  initial: {
    width: 54,
    height: 54,
    borderRadius: radius.md,
    overflow: 'hidden',
    fontSize: 26,
    fontWeight: '800',
    lineHeight: 54,
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  name: mintType.h2,
  small: { fontSize: 13, lineHeight: 19, color: colors.text2 },
  title: { marginBottom: space.sm, fontSize: 18, fontWeight: '700', color: colors.text1 },
  line: { gap: space.sm, marginBottom: 4 },
  strong: mintType.label,
  label: { fontSize: 13, fontWeight: '700', color: colors.greenVal },
});

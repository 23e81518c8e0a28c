import { StyleSheet, Text, View } from 'react-native';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Card, Row, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';

const INVITATION =
  'Play quizzes, earn rewards on Brivano! 100% skill, instant Mobile Money. Try free:';

const DAILY_TASKS = [
  ['🌅', 'Morning', 'Put three updates with your referral link on your status.'],
  ['☀️', 'Midday', 'Write about Brivano in five chat groups that you belong to.'],
  ['📩', 'Afternoon', 'Invite ten of your contacts personally.'],
  ['🌙', 'Evening', 'Ask those who showed interest whether they have tried it.'],
] as const;

const TOP = 'Very High';

const CHANNELS = [
  ['💬', 'WhatsApp Status', 'High', 'Show screenshots of quizzes that you have won.'],
  ['👥', 'WhatsApp Groups', 'High', 'Campus and community groups work best.'],
  ['🎥', 'TikTok', TOP, 'Record yourself while you play and win.'],
  ['📸', 'Instagram Stories', 'Medium', 'Prove what you earned with a screenshot.'],
  ['✈️', 'Telegram', 'Medium', 'Look for Kenyan communities.'],
  ['🐦', 'Twitter/X', 'Medium', 'Post about the quiz challenges of the day.'],
] as const;

const TEMPLATES = [
  'My friend won a Brivano quiz, and Mobile Money paid it out instantly! Try it free:',
  'Ten questions, rewards in your wallet, and no luck involved. Play here:',
  'Comrades, here is an app that pays you for knowing the answers:',
];

const RULES = [
  {
    title: '✅ DO',
    color: colors.greenVal,
    rules: [
      'Share real screenshots of your wins',
      'Be honest about how it works',
      'Aim at campus and young-adult groups',
      'Follow up leads personally',
      'Give free plays with the gift feature',
    ],
  },
  {
    title: "❌ DON'T",
    color: colors.red,
    rules: [
      'Spam groups again and again',
      'Promise guaranteed earnings',
      'Make misleading claims',
      'Post where it is not allowed',
      'Create fake accounts for referrals',
    ],
  },
];

const shareInvitation = () => void offerToShare({ message: `${INVITATION} ${referralLink()}` });

export default function MarketingScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  return (
    <MintPage onBack={onBack} backLabel="Back">
      <Headline
        symbol="📖"
        title="Marketing Playbook"
        text="Your step-by-step guide to growing your Brivano network and earning Gold."
      />
      <Section title="Pay Structure">
        <Card>
          <ListRow
            title="Per L1 Referral"
            right={<Text style={[styles.pay, { color: colors.greenVal }]}>50 Gold</Text>}
          />
          <ListRow title="L2 Referral" right={<Text style={styles.pay}>0</Text>} last />
        </Card>
        <Text style={styles.text}>
          You both get it when your referral finishes their first quiz.
        </Text>
      </Section>
      <Section title="Daily Playbook" cards>
        <Card>
          {DAILY_TASKS.map(([emoji, title, text], index) => (
            <ListRow key={title} emoji={emoji} title={title} text={text} last={index === 3} />
          ))}
        </Card>
      </Section>
      <Section title="Best Channels" cards>
        <Card>
          {CHANNELS.map(([emoji, title, reach, text], index) => (
            <ListRow
              key={title}
              emoji={emoji}
              title={title}
              text={text}
              right={<Text style={[styles.reach, reach === TOP && styles.topReach]}>{reach}</Text>}
              last={index === CHANNELS.length - 1}
            />
          ))}
        </Card>
      </Section>
      <Section title="Message Templates" cards>
        {TEMPLATES.map((text) => (
          <Card key={text} onPress={shareInvitation}>
            <Text style={styles.template}>{text}</Text>
            <Text style={styles.tap}>Tap to share →</Text>
          </Card>
        ))}
      </Section>
      <Section title="Golden Rules">
        <Row style={styles.columns}>
          {RULES.map(({ title, color, rules }) => (
            <View key={title} style={styles.column}>
              <Text style={[styles.rulesTitle, { color }]}>{title}</Text>
              {rules.map((rule) => (
                <Text key={rule} style={styles.text}>
                  • {rule}
                </Text>
              ))}
            </View>
          ))}
        </Row>
      </Section>
      <Button title="Share Your Link Now" onPress={shareInvitation} />
      <TextLink title="View Your Dashboard →" onPress={() => onNavigate('agent-dashboard')} />
    </MintPage>
  );
}

const reach = {
  paddingHorizontal: 8,
  paddingVertical: 3,
  borderWidth: 1,
  borderRadius: 999,
  fontSize: 12,
  fontWeight: '700',
} as const;

const styles = StyleSheet.create({
  pay: { fontSize: 17, fontWeight: '800', color: colors.text3 },
  text: { ...mintType.body, marginTop: 6 },
  reach: {
    ...reach,
    borderColor: colors.goldBorder,
    color: colors.goldVal,
    backgroundColor: colors.goldBg,
  },
  topReach: {
    borderColor: colors.greenBorder,
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  template: { fontSize: 15, lineHeight: 22, fontStyle: 'italic', color: colors.text1 },
  tap: { marginTop: 8, fontSize: 13, fontWeight: '700', color: colors.greenVal },
  columns: { alignItems: 'flex-start', gap: 14 },
  column: { flex: 1 },
  rulesTitle: { fontSize: 16, fontWeight: '800' },
});

/*
 * Draws the page that presents the app: a banner, a short description, numbered steps, contact
 * rows, legal links and the version. Its wording is written here or comes from the platform
 * settings, and just the contact channels are loaded, through a cached read that may still be
 * empty on the first draw. Rows for pages inside the app call onNavigate with a route name, while
 * the mail, channel and website rows go through openOutside. Sharing needs no props, so its
 * handler stands outside the component.
 */
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import { referralLink } from '@/member-frame/data/shareLinks';
import { listSocials } from '@/member-frame/data/shareLists';
import { Card, Heading, Screen, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { openOutside } from '@/member-frame/kit/openOutside';
import { Mint } from '@/member-frame/kit/palette';
import { offerToShare } from '@/member-frame/kit/share';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon, type IconName, iconNamed } from '@/platform/Icon';
import { APP_VERSION, PUBLIC_WEB_ORIGIN, SUPPORT_EMAIL } from '@/platform/settings';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { BackRow } from './BackRow';

/**
 * The position gives each value its meaning, because the lists below are unpacked as [icon, title,
 * text]. Title and text are both plain strings, so the compiler won't notice if an entry has them
 * swapped.
 */
type Point = [icon: IconName, title: string, text: string];

/**
 * Hero draws these side by side in this order and uses the title as the React key, so two entries
 * must not share a title.
 */
const PILLARS: Point[] = [
  ['school-outline', 'PLAY', 'Test your knowledge'],
  ['share-social-outline', 'SHARE', 'Build your proof'],
  ['wallet-outline', 'EARN', 'Unlock opportunities'],
];

/**
 * The numbers are not part of the titles. The page adds index + 1 while drawing, so index 0
 * becomes "1. Play quizzes" and index 4 becomes "5. Withdraw"; moving an entry renumbers the list
 * by itself. Titles are also the React keys and have to stay different from each other.
 */
const STEPS: Point[] = [
  ['school-outline', 'Play quizzes', 'Explore 50+ categories and earn diamonds.'],
  ['document-text-outline', 'Complete tasks', 'Share, follow and create content for paid work.'],
  ['star-outline', 'Earn badges', 'Prove your skill through real assessments.'],
  ['people-outline', 'Get matched', 'Badge-verified workers access paid client tasks.'],
  ['wallet-outline', 'Withdraw', 'Move what you earn from tasks to your wallet.'],
];

const withoutScheme = (address: string) => address.replace(/^https?:\/\//i, '');

/**
 * The link is asked for on each press, not once when the module loads, so the message carries
 * whatever referralLink returns at that moment.
 */
const shareApp = () =>
  offerToShare({
    message: 'Brivano — turn what you know into proof, progress and opportunity.',
    url: referralLink(),
  });

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function About({ onNavigate, onBack }: Props) {
  // The default list covers the draws where data is still undefined, so the map below can run
  // without a check. The empty dependency list fits because listSocials takes nothing from the
  // props.
  const { data: channels = [] } = useCached('about-channels', listSocials, []);
  // The Support row is fixed and comes before the loaded channels, so the contact card has a
  // usable row even when the list is empty. Icon names of channels arrive as data: iconNamed looks
  // each one up, and a name it has no icon for gets the globe. The version row has no onPress, as
  // it leads nowhere.
  return (
    <Mint>
      <Screen
        title="About Brivano"
        head={<BackRow onBack={onBack} right={<ShareButton />} />}
        bodyStyle={styles.page}
      >
        <Heading level={1} style={styles.title}>
          About Brivano
        </Heading>
        <Text style={styles.lead}>
          A platform for proving skills, finding opportunities and earning.
        </Text>
        <Hero />
        <Card style={styles.note}>
          <Icon name="reader-outline" size={22} color={colors.greenVal} />
          <View style={styles.words}>
            <Text style={styles.strong}>What is Brivano?</Text>
            <Text style={styles.text}>
              Brivano is a tasks marketplace and skill-vetting platform. Play quizzes to prove your
              knowledge, complete simple tasks to earn cash, and build a verified skill passport
              that connects you to real paid work.
            </Text>
          </View>
        </Card>
        <Section title="How it works">
          {STEPS.map(([icon, title, text], index) => (
            <ListRow key={title} icon={icon} title={`${index + 1}. ${title}`} text={text} />
          ))}
        </Section>
        <Card tone="warn" style={styles.note}>
          <Icon name="information-circle-outline" size={22} color={colors.goldVal} />
          <Text style={[styles.text, styles.words]}>
            Diamonds pay for discounts at participating Bazelo merchants.
          </Text>
        </Card>
        <Card tone="good" style={styles.note}>
          <Icon name="flag-outline" size={22} color={colors.greenVal} />
          <View style={styles.words}>
            <Text style={styles.over}>OUR MISSION</Text>
            <Text style={styles.strong}>
              While you wait for work, get better at work — and prove it.
            </Text>
            <Text style={styles.text}>
              Brivano turns idle time into verified skills and earnings.
            </Text>
          </View>
        </Card>
        <Section title="Connect with us">
          <Card style={styles.rows}>
            <ListRow
              icon="mail-outline"
              title="Support"
              text={SUPPORT_EMAIL}
              onPress={() => openOutside(`mailto:${SUPPORT_EMAIL}`)}
            />
            {channels.map(({ id, name, url, icon }) => (
              <ListRow
                key={id}
                icon={iconNamed(icon) ?? 'globe-outline'}
                title={name}
                text={withoutScheme(url)}
                onPress={() => openOutside(url)}
              />
            ))}
          </Card>
        </Section>
        <Section title="Legal & app">
          <Card style={styles.rows}>
            <ListRow
              icon="shield-checkmark-outline"
              title="Privacy Policy"
              onPress={() => onNavigate('privacy')}
            />
            <ListRow
              icon="document-text-outline"
              title="Terms of Service"
              onPress={() => onNavigate('terms')}
            />
            <ListRow
              icon="information-circle-outline"
              title="App version"
              value={`v${APP_VERSION}`}
            />
            <ListRow
              icon="link-outline"
              title="Website"
              value={withoutScheme(PUBLIC_WEB_ORIGIN)}
              onPress={() => openOutside(PUBLIC_WEB_ORIGIN)}
            />
          </Card>
        </Section>
        <Text style={styles.end}>Made for people building what comes next.</Text>
      </Screen>
    </Mint>
  );
}

/**
 * Goes into the right slot of BackRow, which pushes it to the far end of the row opposite the back
 * button.
 */
function ShareButton() {
  // The button shows an icon without words, so the aria-label is what a screen reader announces.
  return (
    <Pressable role="button" aria-label="Share Brivano" onPress={shareApp} style={styles.share}>
      <Icon name="share-social-outline" size={22} color={colors.greenVal} />
    </Pressable>
  );
}

function Hero() {
  // The logo is hidden from screen readers because the name follows it as text. The small text
  // under each pillar grows to at most 1.2 times its size, from 12 to 14.4, so that large system
  // fonts don't break the narrow columns.
  return (
    <Card style={styles.hero}>
      <Image source={require('@/assets/icon.png')} aria-hidden style={styles.logo} />
      <Text style={styles.name}>Brivano</Text>
      <Text style={styles.motto}>Play. Share. Earn.</Text>
      <Text style={[styles.text, styles.centred]}>
        Turn what you know into proof, progress and opportunity.
      </Text>
      <View style={styles.pillars}>
        {PILLARS.map(([icon, title, text]) => (
          <View key={title} style={styles.pillar}>
            <Icon name={icon} size={22} color={colors.greenVal} />
            <Text style={styles.over}>{title}</Text>
            <Text maxFontSizeMultiplier={1.2} style={[styles.small, styles.centred]}>
              {text}
            </Text>
          </View>
        ))}
      </View>
    </Card>
  );
}

/**
 * Two groups of numbers here depend on each other. The share button is 44 wide around an icon of
 * 22, which leaves 11 on each side; the margin of -10 takes back most of that, so the icon ends 1
 * point from the edge of the row's content. Three pillars of 90 with two gaps of 10 need 290
 * points to stay on one line; in less space they wrap, and flexGrow shares out any space left
 * over.
 */
const styles = StyleSheet.create({
  page: { paddingTop: 4 },
  share: {
    width: 44,
    height: 44,
    marginRight: -10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  title: { fontSize: 25, fontWeight: '800', color: colors.text1 },
  lead: { marginTop: 4, marginBottom: 16, fontSize: 15, lineHeight: 21, color: colors.text2 },
  hero: { alignItems: 'center', paddingVertical: 20 },
  logo: { width: 72, height: 72, borderRadius: 18 },
  name: { ...mintType.h1, marginTop: 10 },
  motto: { marginVertical: 4, fontSize: 15, fontWeight: '700', color: colors.greenVal },
  centred: { textAlign: 'center' },
  pillars: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    gap: 10,
    marginTop: 16,
  },
  pillar: { flexGrow: 1, flexBasis: 90, alignItems: 'center', gap: 3 },
  note: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 4 },
  over: { fontSize: 12, fontWeight: '800', letterSpacing: 0.5, color: colors.greenVal },
  strong: mintType.name,
  text: mintType.body,
  small: { fontSize: 12, lineHeight: 16, color: colors.text3 },
  rows: { paddingVertical: 0 },
  end: { fontSize: 13, textAlign: 'center', color: colors.text3 },
});

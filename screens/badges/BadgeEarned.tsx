/*
 * Shows a congratulation for a badge, built entirely from the route's parameters, without loading
 * anything. Each missing detail has a fallback, and without a badge name the page turns into a
 * labelled sample. From here the member can share the news or go on to the Skill Passport.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button, Heading, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { bvShare } from '@/member-frame/kit/share';
import { colors } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { number, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

/**
 * Shown if the parameters bring no description.
 */
const ABOUT =
  'You demonstrated strong skills in this category. This badge is now on your profile and Skill Passport.';

/** Celebrates a badge. All details come with the notification that opens this page. */
export default function BadgeEarnedScreen({ params, onNavigate: go }: Props) {
  // The name alone decides this. A sample says so below the caption and has no Share button, so
  // nobody can announce a badge that they do not hold.
  const isSample = !text(params.badgeName);
  const name = text(params.badgeName) || 'Tech Wizard';
  // A sample without a score shows 90. A real badge without one gets 0, which hides the score on
  // the page and leaves it out of the shared text.
  const score = number(params.score) || (isSample ? 90 : 0);
  // Exactly six hex digits are required because the glow adds two more for its opacity: "#12ab34"
  // becomes "#12ab3440", about 25% opaque. A short form such as "#abc" would give an invalid
  // colour there, so it falls back to `btnBg`, which must have six digits as well.
  const color = /^#[\da-f]{6}$/i.test(text(params.badgeColor))
    ? text(params.badgeColor)
    : colors.btnBg;

  // The share is logged only after `bvShare` has resolved; if that rejects, nothing is logged. The
  // button swallows errors from both steps, so a failed log never disturbs the member. With a
  // score of 85, the text ends in "Score: 85%", followed by a blank line and the referral link.
  async function share() {
    const news = `I just earned the "${name}" badge on Brivano!${score > 0 ? ` Score: ${score}%` : ''}`;
    await bvShare({ message: `${news}\n\n${referralLink('/badges')}` });
    await api.logShare('badge', name);
  }

  return (
    <MintPage
      centred
      footer={
        <Row style={styles.buttons}>
          {!isSample && (
            <Button
              title="Share"
              variant="secondary"
              onPress={() => share().catch(() => undefined)}
              style={styles.button}
            />
          )}
          <Button
            title="View Passport"
            onPress={() => go('skill-passport')}
            style={styles.button}
          />
        </Row>
      }
    >
      <View style={styles.middle}>
        <Text style={styles.caption}>BADGE EARNED</Text>
        {isSample && <Text style={styles.text}>Sample data preview</Text>}
        <View aria-hidden style={[styles.glow, { backgroundColor: `${color}40` }]}>
          <View style={[styles.ring, { borderColor: color }]}>
            <View style={[styles.disc, { backgroundColor: color }]}>
              <Text allowFontScaling={false} style={styles.icon}>
                {text(params.badgeIcon) || '💻'}
              </Text>
            </View>
          </View>
        </View>
        <Heading level={1} style={styles.name}>
          {name}
        </Heading>
        <Text style={styles.text}>{text(params.badgeLevel) || 'Level 1'}</Text>
        {score > 0 && <Text style={styles.score}>{`Score: ${score}%`}</Text>}
        <Text style={styles.text}>{text(params.description) || ABOUT}</Text>
        <View aria-hidden style={styles.dots}>
          {DOT_COLORS.map((dot, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a fixed row, in which colours repeat
            <View key={index} style={[styles.dot, { backgroundColor: dot }]} />
          ))}
        </View>
      </View>
    </MintPage>
  );
}

/**
 * Can stand below the component because it is read only on rendering, when the module has been
 * fully evaluated.
 */
const DOT_COLORS = [colors.green, colors.gold, colors.greenVal, colors.coral, colors.green];

/**
 * The circles depend on matching numbers. `glow` and `disc` have a radius of half their width: 95
 * for 190 and 58 for 116. `ring` takes its size from the disc: 116 plus twice 6 of padding and 4
 * of border makes 136, so any radius from 68 up keeps it round.
 */
const styles = StyleSheet.create({
  middle: { alignItems: 'center', gap: space.md },
  caption: { fontSize: 13, fontWeight: '800', letterSpacing: 1.5, color: colors.greenVal },
  glow: {
    width: 190,
    height: 190,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 95,
  },
  ring: { padding: 6, borderWidth: 4, borderRadius: 75, backgroundColor: colors.bg1 },
  disc: {
    width: 116,
    height: 116,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 58,
  },
  icon: { fontSize: 56 },
  name: { fontSize: 26, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  text: { fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.text2 },
  score: {
    paddingHorizontal: space.md,
    paddingVertical: 6,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 15,
    fontWeight: '700',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  dots: { flexDirection: 'row', gap: 8 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  buttons: { gap: space.sm },
  button: { flex: 1 },
});

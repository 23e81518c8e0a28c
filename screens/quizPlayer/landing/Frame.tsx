/*
 * Supplies the frame around the landing page: a strip of selling points, a brand bar and a footer.
 * The texts come from constants at the top, and the bar and the footer share one logo. The pieces
 * hold no state. Brand alone reacts to the page width and takes callbacks, for logging in and
 * signing up.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Row } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { SUPPORT_EMAIL } from '@/platform/settings';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';

/**
 * Inclusive: page names show at a width of 1100 and are left out at 1099. Below it the bar keeps
 * the logo and the buttons.
 */
const EXTRA_WIDE = 1100;
/**
 * The strings serve as React keys, so they must be unique. Brand highlights "Browse tasks" by
 * comparing the text, so rewording it here means changing it there too.
 */
const PAGES = ['Why Brivano', 'Browse tasks', 'Features', 'Diamonds', 'Blog'];

/**
 * Columns appear in the order of these keys. A line must be unique within its column, since it is
 * the key there, but may be repeated in another column.
 */
const COLUMNS = {
  Taskers: ['Find tasks', 'Skills & badges', 'Diamonds', 'Download app'],
  Clients: ['For clients', 'Talent pool', 'How to hire', 'Pricing'],
  Company: ['About', 'Why Brivano', 'Blog', 'Contact'],
  Support: ['Help centre', 'Privacy', 'Terms', 'Responsible play'],
};

/**
 * The second text grows to fill the free space, which pushes the last two to the far end of the
 * row.
 */
export function SellingPoints() {
  return (
    <Row style={styles.points}>
      <Text style={styles.text}>Global · multi-currency</Text>
      <View style={styles.divider} />
      <Text style={[styles.text, styles.grow]}>Verified instant payouts</Text>
      <Text style={styles.text}>Help centre</Text>
      <Text style={styles.text}>For clients</Text>
    </Row>
  );
}

/**
 * The letter mark is hidden from screen readers, which would otherwise read a lone "B" before the
 * name. Nesting one Text in the other keeps the two-coloured name a single word.
 */
function Logo() {
  return (
    <Row style={styles.logo}>
      <Text aria-hidden allowFontScaling={false} style={styles.mark}>
        B
      </Text>
      <Text style={styles.name}>
        Bri<Text style={styles.green}>vano</Text>
      </Text>
    </Row>
  );
}

/**
 * The bar may wrap, so on a narrow page the buttons can move below the logo instead of being
 * squeezed.
 */
export function Brand({ onLogin, onSignUp }: { onLogin: () => void; onSignUp: () => void }) {
  const isExtraWide = usePageWidth() >= EXTRA_WIDE;
  return (
    <View style={styles.brand}>
      <Logo />
      {isExtraWide &&
        PAGES.map((page) => (
          <Text key={page} style={[styles.text, page === 'Browse tasks' && styles.green]}>
            {page}
          </Text>
        ))}
      <Row style={styles.buttons}>
        <Button title="Log in" variant="secondary" onPress={onLogin} />
        <Button title="Open web app" onPress={onSignUp} />
      </Row>
    </View>
  );
}

export function Footer() {
  return (
    <View style={styles.footer}>
      <Logo />
      <Text style={styles.text}>
        The skill-verified tasks marketplace. Test. Task. Earn. Instant payouts, worldwide.
      </Text>
      <View style={styles.columns}>
        {Object.entries(COLUMNS).map(([title, lines]) => (
          <View key={title} style={styles.column}>
            <Text style={styles.heading}>{title}</Text>
            {lines.map((line) => (
              <Text key={line} style={styles.text}>
                {line}
              </Text>
            ))}
          </View>
        ))}
      </View>
      <Text style={styles.text}>{`© Brivano   ${SUPPORT_EMAIL}`}</Text>
    </View>
  );
}

/**
 * The mark's line height equals its height of 32, which centres the letter. Footer columns start
 * from a basis of 130, wrap when they no longer fit, and grow to fill their line.
 */
const styles = StyleSheet.create({
  points: { gap: space.md, marginBottom: space.md },
  divider: { width: 1, height: 16, backgroundColor: colors.border },
  grow: { flex: 1 },
  brand: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 12,
    marginBottom: space.lg,
  },
  buttons: { flexWrap: 'wrap', gap: 8 },
  logo: { gap: 8 },
  mark: {
    width: 32,
    height: 32,
    borderRadius: 8,
    overflow: 'hidden',
    fontSize: 18,
    fontWeight: '800',
    lineHeight: 32,
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  name: { fontSize: 20, fontWeight: '800', color: colors.text1 },
  green: { fontWeight: '800', color: colors.greenVal },
  footer: { gap: space.md, marginTop: space.md },
  columns: { flexDirection: 'row', flexWrap: 'wrap', gap: space.lg },
  column: { flexGrow: 1, flexBasis: 130, gap: 5 },
  heading: mintType.label,
  text: mintType.body,
});

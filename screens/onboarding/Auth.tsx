import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '../../platform/Icon';
import { c, radius } from '../../theme/tokens';
import { AuthFields } from './auth/AuthFields';
import type { Method, Tab } from './auth/roads';
import { checkEmailCode, checkSmsCode, logIn, sendEmailCode, sendSmsCode } from './auth/roads';
import { useSignIn } from './auth/useSignIn';
import { BigButton } from './parts/BigButton';
import { FormPage } from './parts/FormPage';
import { Masthead } from './parts/Masthead';

interface AuthProps {
  initialTab?: Tab;
  onBack?: () => void;
}

const send = { phone: sendSmsCode, email: sendEmailCode };
const check = { phone: checkSmsCode, email: checkEmailCode };

/** Creates an account or signs in; the session gate takes over as soon as a member is held. */
export default function V1Auth({ initialTab = 'signup', onBack }: AuthProps) {
  const signIn = useSignIn(initialTab);
  const { tab, method, coded, busy, notice, problem, choose, take } = signIn;
  const byPassword = tab === 'login' && method === 'email';

  function main() {
    if (byPassword) return take(logIn);
    return take((coded ? check : send)[method]);
  }

  return (
    <FormPage>
      <Discs />
      {onBack && <BackArrow onPress={onBack} />}
      <Masthead />
      <Text style={styles.headline} accessibilityRole="header">
        Chat free. <Text style={styles.green}>Join the community.</Text>
      </Text>
      <Text style={styles.lead}>
        Chat with other members for free, meet new people, and find the hangouts, events and offers
        around you.
      </Text>

      <View style={styles.card}>
        <Tabs chosen={tab} onChoose={(chosen) => choose({ tab: chosen })} />
        <AuthFields signIn={signIn} onSubmit={main} />
        {notice && <Banner kind="notice" text={notice} />}
        {problem && !problem.field && <Banner kind="problem" text={problem.text} />}
        {tab === 'signup' && (
          <Banner
            kind="terms"
            text="By signing up you agree to our Terms of Service and Privacy Policy."
          />
        )}
        <BigButton
          title={busy ? 'Please wait…' : mainTitle(tab, method, coded)}
          disabled={busy}
          onPress={main}
          style={styles.main}
        />
        {coded && (
          <TextLink
            title="Send the code again"
            disabled={busy}
            onPress={() => take(send[method])}
          />
        )}
        {method === 'phone' ? (
          <TextLink
            title="Use email and password instead"
            onPress={() => choose({ method: 'email' })}
          />
        ) : (
          <TextLink
            title="Use my phone number instead"
            onPress={() => choose({ method: 'phone' })}
          />
        )}
        <Pressable
          accessibilityRole="button"
          style={styles.other}
          onPress={() => choose({ tab: tab === 'signup' ? 'login' : 'signup' })}
        >
          <Text style={styles.otherText}>
            {tab === 'signup' ? 'Already have an account? ' : 'New to Brivano? '}
            <Text style={styles.otherLink}>{tab === 'signup' ? 'Log in' : 'Create one'}</Text>
          </Text>
        </Pressable>
      </View>
      <Text style={styles.motto}>Good people. Great perks.</Text>
    </FormPage>
  );
}

function mainTitle(tab: Tab, method: Method, coded: boolean): string {
  if (tab === 'login' && method === 'email') return 'Log in';
  if (!coded) return 'Send me a code';
  return tab === 'signup' ? 'Verify and create account' : 'Verify and log in';
}

function BackArrow({ onPress }: { onPress: () => void }) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel="Go back"
      style={styles.back}
      onPress={onPress}
    >
      <Icon name="arrow-back" size={24} color={c.text} />
    </Pressable>
  );
}

const TABS: [Tab, string][] = [
  ['signup', 'Sign Up'],
  ['login', 'Log In'],
];

function Tabs({ chosen, onChoose }: { chosen: Tab; onChoose: (tab: Tab) => void }) {
  return (
    <View style={styles.tabs} accessibilityRole="tablist">
      {TABS.map(([tab, title]) => (
        <Pressable
          key={tab}
          accessibilityRole="tab"
          aria-selected={tab === chosen}
          style={[styles.tab, tab === chosen && styles.tabChosen]}
          onPress={() => onChoose(tab)}
        >
          <Text style={[styles.tabText, tab === chosen && styles.tabTextChosen]}>{title}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const BANNERS = {
  notice: { icon: 'information-circle-outline', color: c.greenDark, ground: c.greenSoft },
  problem: { icon: 'alert-circle-outline', color: c.red, ground: c.redSoft },
  terms: { icon: 'shield-checkmark-outline', color: c.greenDark, ground: c.greenSoft },
} as const;

function Banner({ kind, text }: { kind: keyof typeof BANNERS; text: string }) {
  const { icon, color, ground } = BANNERS[kind];
  return (
    <View
      style={[styles.banner, { backgroundColor: ground }]}
      accessibilityRole={kind === 'problem' ? 'alert' : undefined}
      aria-live={kind === 'notice' ? 'polite' : undefined}
    >
      <Icon name={icon} size={18} color={color} />
      <Text style={[styles.bannerText, { color }]}>{text}</Text>
    </View>
  );
}

interface LinkProps {
  title: string;
  disabled?: boolean;
  onPress: () => void;
}

function TextLink({ title, disabled, onPress }: LinkProps) {
  return (
    <Pressable
      accessibilityRole="button"
      disabled={disabled}
      style={[styles.link, disabled && styles.dimmed]}
      onPress={onPress}
    >
      <Text style={styles.linkText}>{title}</Text>
    </Pressable>
  );
}

/** Soft green shapes behind the page. */
function Discs() {
  return (
    <View style={styles.discs} aria-hidden>
      <View style={[styles.disc, { width: 220, height: 220, top: -90, right: -90 }]} />
      <View style={[styles.disc, { width: 120, height: 120, top: 130, left: -70 }]} />
      <View style={[styles.disc, { width: 180, height: 180, top: 420, right: -110 }]} />
      <View style={[styles.disc, { width: 240, height: 240, bottom: -110, left: -100 }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  discs: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  disc: { position: 'absolute', borderRadius: 999, backgroundColor: c.greenSoft },
  back: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
  headline: { marginTop: 18, fontSize: 25, lineHeight: 31, fontWeight: '800', color: c.text },
  green: { color: c.green },
  lead: { marginTop: 8, fontSize: 14, lineHeight: 21, color: c.muted },
  card: {
    marginTop: 18,
    paddingHorizontal: 16,
    paddingBottom: 8,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.lg,
    backgroundColor: c.white,
    boxShadow: '0 6px 24px rgba(1, 105, 70, 0.08)',
  },
  tabs: { flexDirection: 'row' },
  tab: {
    flex: 1,
    minHeight: 54,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 2,
    borderBottomColor: c.border,
  },
  tabChosen: { borderBottomColor: c.green },
  tabText: { fontSize: 16, fontWeight: '600', color: c.muted },
  tabTextChosen: { fontWeight: '700', color: c.green },
  banner: {
    flexDirection: 'row',
    gap: 8,
    marginTop: 14,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: radius.sm,
  },
  bannerText: { flex: 1, fontSize: 13, lineHeight: 18 },
  main: { marginTop: 16 },
  link: {
    minHeight: 44,
    marginTop: 4,
    paddingHorizontal: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  linkText: { fontSize: 14, fontWeight: '600', textAlign: 'center', color: c.greenDark },
  dimmed: { opacity: 0.45 },
  other: { minHeight: 48, alignItems: 'center', justifyContent: 'center' },
  otherText: { fontSize: 14, textAlign: 'center', color: c.muted },
  otherLink: { fontWeight: '700', color: c.green },
  motto: {
    marginTop: 22,
    fontSize: 11,
    fontWeight: '600',
    letterSpacing: 2,
    textAlign: 'center',
    textTransform: 'uppercase',
    color: c.muted,
  },
});

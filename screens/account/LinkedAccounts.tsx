/*
 * Shows which outside services a member can sign in with and lets them connect more. The provider
 * list is read through a cache and cleaned into a fixed shape before it reaches the cards, while a
 * separate hook tells whether the member has a password. That answer becomes a phrase that runs
 * through the summary, the empty state and the advice below. Connecting happens in the browser, so
 * nothing here changes a provider's state; a later load has to bring the new state in.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Async, Button, Card, Row, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { openOutside } from '@/member-frame/kit/openOutside';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { BACKEND_ORIGIN } from '@/platform/settings';
import { colors, mintType } from '@/theme/colors';
import { records, text } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { AccountPage } from './AccountPage';
import { useLoginDetails } from './care/useLoginDetails';
import { Note } from './Note';

/**
 * Keyed by the provider's key, not its display name. A key that is missing here still works,
 * because ProviderCard falls back to a neutral text colour.
 */
const BRAND_COLORS: Readonly<Record<string, string>> = {
  google: '#4285F4',
  apple: '#000000',
  facebook: '#1877F2',
  github: '#333333',
  linkedin: '#0077B5',
  microsoft: '#00A4EF',
  bazelo: colors.greenVal,
};

interface Provider {
  id: string;
  /**
   * Picks the brand colour and stands in for a missing name. The sign-in address uses the id
   * instead.
   */
  key: string;
  name: string;
  isLinked: boolean;
}

/**
 * Turns the raw reply into providers whose name is never empty: a record with an empty name and
 * the key "github" is shown as "github", and one with neither becomes "Sign-in service". Providers
 * relies on this when it joins the names. A provider counts as linked just when the field is
 * exactly true, so 1 or "true" leaves it unlinked.
 */
async function readProviders(): Promise<Provider[]> {
  const { providers } = requireReply(await api.getLinkedAccounts());
  return records(providers).map(({ id, key, name, is_linked }) => ({
    id: text(id),
    key: text(key),
    name: text(name) || text(key) || 'Sign-in service',
    isLinked: is_linked === true,
  }));
}

/** Opens the backend's sign-in page in the browser. The app sees the result with the next load. */
const connect = ({ id }: Provider) =>
  openOutside(`${BACKEND_ORIGIN}/auth_oauth/signin?provider=${encodeURIComponent(id)}`, {
    title: 'Could not open the browser',
  });

export default function LinkedAccounts({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // This one load drives the list, the pull to refresh and the notes further down, so they agree
  // on whether data is still on its way.
  const load = useCached('linked-accounts', readProviders, []);
  const { hasPassword } = useLoginDetails();
  // Written as the start of a sentence, since two texts open with it. Providers lowers the first
  // letter where it needs the phrase in mid-sentence.
  const method = hasPassword ? 'Your password' : 'A code from us';
  // The notes on safety, new devices and support sit outside Async and depend on the loading flag
  // alone. They therefore don't need a provider list, and a member whose list failed to load can
  // still reach support and the session list.
  return (
    <AccountPage
      title="Linked accounts"
      lead="Manage the services you use to sign in."
      onBack={onBack}
      refresh={pullToRefresh(load)}
    >
      <Async load={load} failure={{ text: FAILED }}>
        {(providers) => <Providers providers={providers} method={method} isOld={load.outdated} />}
      </Async>
      {!load.loading && (
        <>
          <Section title="Account safety" cards>
            <View style={styles.pair}>
              <Note
                style={styles.half}
                tone="warn"
                icon="key-outline"
                title="Don't lock yourself out"
                text="Keep at least one sign-in method you can still use."
              />
              <Note
                style={styles.half}
                tone="good"
                icon="shield-checkmark-outline"
                title="Review your sign-ins"
                text="Check which devices are currently signed in."
              />
            </View>
          </Section>
          <Note
            icon="phone-portrait-outline"
            title="Signing in on a new device"
            text={`Connecting a service signs you in with it. ${method} keeps working either way.`}
          >
            <View style={styles.link}>
              <TextLink title="Review active sessions" onPress={() => onNavigate('sessions')} />
            </View>
          </Note>
          <Note icon="help-buoy-outline" title="Need help connecting an account?">
            <Button
              title="Get support"
              variant="secondary"
              onPress={() => onNavigate('support')}
              style={styles.part}
            />
          </Note>
        </>
      )}
    </AccountPage>
  );
}

/**
 * Shared by two cases: Async shows it when there is no list to display, and Providers shows it
 * above an old list.
 */
const FAILED = 'Could not load your sign-in methods.';

interface ProvidersProps {
  providers: Provider[];
  /** The method that always works, as the start of a sentence. */
  method: string;
  /**
   * The list comes from an earlier load. Providers then adds the failure note and keeps quiet
   * about an empty list, because old data can't prove that no service is available now.
   */
  isOld?: boolean;
}

/**
 * Sums up the providers in a sentence, then gives each one a card. Linked and unlinked providers
 * stay together in the order of the reply.
 */
function Providers({ providers, method, isOld }: ProvidersProps) {
  // "Your password" becomes "with your password", and "A code from us" becomes "with a code from
  // us". Just the first letter changes, so capitals later in the phrase would survive.
  const withMethod = `with ${method.charAt(0).toLowerCase()}${method.slice(1)}`;
  const linkedProviders = providers.filter(({ isLinked }) => isLinked);
  // Counts what can still be connected: with three providers of which one is linked, the heading
  // says "2 available".
  const availableCount = providers.length - linkedProviders.length;
  // Two linked services give "Google or GitHub", and the sentence ends with ", or with your
  // password." Since names are never empty, an empty string here means that nothing is linked, and
  // it selects the other sentence.
  const linkedNames = linkedProviders.map(({ name }) => name).join(' or ');
  return (
    <>
      <Note
        icon="link-outline"
        title={`${pluralize(linkedProviders.length, 'account')} linked`}
        text={
          linkedNames
            ? `You can sign in with ${linkedNames}, or ${withMethod}.`
            : `You sign in ${withMethod}. Linking a service adds a faster way in.`
        }
      />
      <Section
        title="Sign-in methods"
        action={<Text style={styles.text}>{`${availableCount} available`}</Text>}
        cards
      >
        {isOld && <Note tone="bad" icon="alert-circle-outline" title={FAILED} />}
        {providers.length === 0 && !isOld && (
          <Note
            icon="lock-closed-outline"
            title="No sign-in services available"
            text={`${method} is the only way to sign in right now.`}
          />
        )}
        {providers.map((provider) => (
          <ProviderCard key={provider.id} provider={provider} />
        ))}
      </Section>
    </>
  );
}

/**
 * The linked flag decides the status line, the pill and the lower half together. A linked provider
 * gets a confirmation and no button; an unlinked one gets the button that opens the browser.
 */
function ProviderCard({ provider }: { provider: Provider }) {
  const { key, name, isLinked } = provider;
  // The key must match the table exactly, so "google" gets its blue and an unlisted key gets the
  // grey of secondary text.
  const color = lookUp(BRAND_COLORS, key) ?? colors.text2;
  return (
    <Card>
      <Row style={styles.head}>
        <LetterDisc name={name} color={color} size={42} />
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={styles.text}>{isLinked ? 'Connected' : 'Not connected'}</Text>
        </View>
        <View>
          <StatusPill
            tone={isLinked ? 'good' : 'quiet'}
            label={isLinked ? 'LINKED' : 'AVAILABLE'}
            dot={false}
          />
        </View>
      </Row>
      {isLinked ? (
        <>
          <Row style={styles.line}>
            <Icon name="person-outline" size={16} color={colors.text2} />
            <Text style={styles.text}>Used for sign-in</Text>
          </Row>
          <Row style={[styles.line, styles.strip]}>
            <Icon name="checkmark-circle" size={18} color={colors.greenVal} />
            <Text style={styles.good}>{`You can sign in with ${name}.`}</Text>
          </Row>
        </>
      ) : (
        <>
          <Text style={[styles.text, styles.line]}>
            {`Use your ${name} account as another way to sign in.`}
          </Text>
          <Button
            title={`Connect ${name}`}
            icon="arrow-forward"
            onPress={() => void connect(provider)}
            style={styles.line}
          />
          <Text style={styles.small}>You'll review permissions before linking.</Text>
        </>
      )}
    </Card>
  );
}

/**
 * The two safety notes share a row when it has room for 150 + 12 + 150 = 312 points. In a narrower
 * space the second wraps below, and flexGrow stretches both to the full width.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12 },
  half: { flexGrow: 1, flexBasis: 150 },
  link: { alignItems: 'flex-start', marginLeft: -8 },
  part: { alignSelf: 'flex-start', marginTop: 10 },
  head: { flexWrap: 'wrap', gap: 12 },
  words: { flexGrow: 1, flexBasis: 110 },
  name: mintType.name,
  text: mintType.body,
  line: { gap: 8, marginTop: 12 },
  strip: { padding: 10, borderRadius: 10, backgroundColor: colors.greenBg },
  good: { flex: 1, fontSize: 14, fontWeight: '600', color: colors.greenVal },
  small: { marginTop: 8, fontSize: 13, textAlign: 'center', color: colors.text3 },
});

/*
 * Builds the settings page: the member's card, quick cards, a searchable menu, logout and account
 * deletion. The signed-in user and three cached reads feed it independently, and each text falls
 * back to another source, a dash or nothing while a read has no data. Typing in the search narrows
 * the menu and puts the quick cards away. Deletion keeps its own state in DeleteSection, which
 * first asks the server what is required and then either moves to another page or opens a password
 * panel in place. The page lends it a way to scroll, because the panel opens near the bottom.
 */
import { useRef, useState } from 'react';
import { type ScrollView, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Badge, Button, Card, EmptyState, Heading, SearchField, Section } from '@/member-frame/kit';
import { SecretField } from '@/member-frame/kit/forms/SecretField';
import { ListRow } from '@/member-frame/kit/ListRow';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { APP_VERSION } from '@/platform/settings';
import { useNewHeading } from '@/platform/tapRule';
import { askToLogOut } from '@/services/askToLogOut';
import { useAuth } from '@/services/auth';
import { readProfile } from '@/services/me';
import { colors, mintType } from '@/theme/colors';
import { text, type Wire } from '@/utils/json';
import { type Reply, requireReply, requireSuccess } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { DeleteButtons } from './care/DeletePanel';
import { emailIn } from './care/emailIn';
import { menuOf, searchMenu } from './care/menu';
import { useDeletion } from './care/useDeletion';
import { readDelivery } from './preferences/records';

export { default as DangerZone } from './DangerZone';

/**
 * Names of profile fields: "tiktok" becomes "social_tiktok", which socialsText looks up in the
 * profile.
 */
const SOCIAL_FIELDS = [
  'tiktok',
  'instagram',
  'x',
  'facebook',
  'whatsapp',
  'youtube',
  'linkedin',
  'github',
  'twitter',
].map((network) => `social_${network}`);

/**
 * Shown when there is nothing to judge by, as opposed to "None linked" and "Off", which are real
 * answers.
 */
const UNKNOWN = '—';

/**
 * A field counts when it is truthy, so a missing, null or empty one does not. A profile with
 * social_x set to "abc" and social_github set to "" gives "1 linked".
 */
function socialsText(profile: Wire | undefined): string {
  if (!profile) return UNKNOWN;
  const count = SOCIAL_FIELDS.filter((name) => profile[name]).length;
  return count === 0 ? 'None linked' : `${count} linked`;
}

/** Whether notifications reach the member by any channel. */
function notificationsText(channels: Wire = {}): string {
  // Delivery that has not loaded arrives as undefined and becomes {}, which leads to the dash.
  // Otherwise one literal true among the values is enough: false and true give "On", while false
  // alone gives "Off".
  const states = Object.values(channels);
  if (states.length === 0) return UNKNOWN;
  return states.includes(true) ? 'On' : 'Off';
}

/** The page always opens. It leaves out what could not be loaded. */
export default function Settings({ onNavigate }: { onNavigate: Navigate }) {
  const { user } = useAuth();
  // Only the data is taken from these three reads, so further down undefined can mean still
  // loading as well as failed.
  const { data: session } = useCached('settings-session', () => api.getUser(), []);
  const { data: profile } = useCached(
    'settings-profile',
    () => readProfile().then(requireReply),
    [],
  );
  const { data: delivery } = useCached('settings-delivery', readDelivery, []);
  const [search, setSearch] = useState('');

  // Uses || and not ??, so that an empty name also falls through to the next source.
  const name = session?.name || user?.name || 'Member';
  const email = emailIn(profile?.email, session?.email, user?.email);
  const handle = (text(profile?.username) || text(profile?.handle)).replace(/^@/, '');
  // Worked out again on each render, so the menu follows both the search text and a name or email
  // that arrives late.
  const groups = searchMenu(menuOf(name, email), search);
  // Held here because the scroll view belongs to the page, while the panel that needs scrolling is
  // in DeleteSection.
  const page = useRef<ScrollView>(null);
  return (
    <MintPage scrollRef={page}>
      <Heading level={1} style={styles.title}>
        ⚙️ Settings
      </Heading>
      <Text style={styles.lead}>Manage your account, privacy and app experience.</Text>
      <SearchField value={search} onChange={setSearch} placeholder="Search settings" />
      <Card style={styles.member}>
        <View style={styles.row}>
          <LetterDisc name={name} color={colors.greenVal} size={46} />
          <View style={styles.words}>
            <Text style={styles.name}>{name}</Text>
            {handle !== '' && <Text style={styles.text}>{`@${handle}`}</Text>}
            {email !== '' && <Text style={styles.text}>{email}</Text>}
            {profile?.verified === true && (
              <View style={styles.badge}>
                <Badge label="✓ VERIFIED" />
              </View>
            )}
          </View>
        </View>
        <Button title="View profile" variant="secondary" onPress={() => onNavigate('profile')} />
      </Card>
      {search.trim() === '' && (
        <View style={styles.cards}>
          <QuickCard
            emoji="🔔"
            title="Notifications"
            value={notificationsText(delivery?.channels)}
            onPress={() => onNavigate('notification-prefs')}
          />
          <QuickCard
            emoji="🌐"
            title="Social profiles"
            value={socialsText(profile)}
            onPress={() => onNavigate('social-profile')}
          />
          <QuickCard
            emoji="🛡️"
            title="Play limits"
            value="Review"
            onPress={() => onNavigate('danger-zone')}
          />
        </View>
      )}
      {groups.length === 0 && (
        <EmptyState
          icon="search"
          title={`Nothing matches “${search}”`}
          hint="Try a different word, or clear the search."
        />
      )}
      {groups.map(({ title, items }) => (
        <Section key={title} title={title.toUpperCase()} cards>
          <Card style={styles.items}>
            {items.map(({ label, to }, index) => (
              <ListRow
                key={to}
                title={label}
                last={index === items.length - 1}
                onPress={() => onNavigate(to)}
              />
            ))}
          </Card>
        </Section>
      ))}
      <Button
        title="🚪 Logout"
        variant="secondary"
        onPress={() => askToLogOut('Are you sure?', 'Logout')}
      />
      <DeleteSection onNavigate={onNavigate} onGrown={() => page.current?.scrollToEnd()} />
      <Text style={styles.version}>{`Brivano v${APP_VERSION}`}</Text>
    </MintPage>
  );
}

interface QuickCardProps {
  emoji: string;
  title: string;
  /**
   * Also part of the card's accessibility label, so it has to make sense when read after the
   * title, as in "Notifications: On".
   */
  value: string;
  onPress: () => void;
}

/**
 * Three of these share one row, so the title may grow only by a factor of 1.1 with the system's
 * font size: from 12.5 to at most 13.75. The emoji does not grow at all.
 */
function QuickCard({ emoji, title, value, onPress }: QuickCardProps) {
  return (
    <Card onPress={onPress} accessibilityLabel={`${title}: ${value}`} style={styles.quick}>
      <Text allowFontScaling={false} style={styles.sign}>
        {emoji}
      </Text>
      <Text maxFontSizeMultiplier={1.1} style={styles.quickTitle}>
        {title}
      </Text>
      <Text style={styles.figure}>{value}</Text>
    </Card>
  );
}

/**
 * Shared by the button, the panel's heading and useNewHeading, so the three cannot drift apart.
 */
const DELETE_TITLE = 'Delete Account';

interface DeleteSectionProps {
  onNavigate: Navigate;
  /** Called when the panel has grown and may need scrolling. */
  onGrown: () => void;
}

/** Members without a password go to the page where they can use a code. */
function DeleteSection({ onNavigate, onGrown }: DeleteSectionProps) {
  // Decides what is drawn: undefined shows only the button, and a reply opens the password panel.
  // Cancelling sets it back to undefined.
  const [requirements, setRequirements] = useState<Reply>();
  // The delete button is ready from 4 characters on: "abc" is too short and "abcd" is enough. The
  // text is not trimmed, so spaces count and are sent as typed.
  const [password, setPassword] = useState('');
  const removal = useDeletion('Wrong password or could not delete account');
  const readRequirements = () => api.canDeleteAccount().then(requireSuccess);
  // A check that fails is turned into a reply without a code, so the member still gets the
  // password panel. That reply has no lost field, and DeleteButtons then receives undefined as its
  // loss.
  const opening = useAction(() => readRequirements().catch((): Reply => ({ otp: false })), {
    onDone: (reply) => (reply.otp === true ? onNavigate('danger-zone') : setRequirements(reply)),
  });
  // Gets undefined until the panel is open. It must stay above the early return, since React needs
  // the same hooks to run on each render.
  useNewHeading(requirements && DELETE_TITLE);
  if (!requirements) {
    return (
      <Button
        title={DELETE_TITLE}
        variant="danger"
        busy={opening.busy}
        onPress={opening.run}
        style={styles.delete}
      />
    );
  }
  // React Native calls onLayout when the panel first appears and again when its size changes, so
  // the page also scrolls down if the panel grows later.
  return (
    <View onLayout={onGrown}>
      <Card style={[styles.delete, styles.danger]}>
        <Heading style={[styles.name, styles.red]}>{DELETE_TITLE}</Heading>
        <Text style={styles.text}>
          This is permanent. All your data, Diamonds, Gold, badges, and progress will be deleted
          forever. Enter your password to confirm.
        </Text>
        <SecretField
          label="Password"
          placeholder="Enter your password"
          autoComplete="current-password"
          value={password}
          onChangeText={setPassword}
          editable={!removal.busy}
        />
        <DeleteButtons
          loss={requirements.lost}
          isReady={password.length >= 4}
          busy={removal.busy}
          onCancel={() => {
            // The password lives in DeleteSection, which stays mounted when the panel closes.
            // Without this line the old text would be back in the field on reopening.
            setPassword('');
            setRequirements(undefined);
          }}
          onDelete={() => void removal.run({ password })}
        />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 25, fontWeight: '800', color: colors.text1 },
  lead: { marginTop: 4, marginBottom: 16, fontSize: 15, lineHeight: 21, color: colors.text2 },
  member: { gap: 12, marginTop: 14 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, minWidth: 0, gap: 1 },
  badge: { alignItems: 'flex-start', marginTop: 4 },
  name: mintType.h3,
  text: mintType.body,
  cards: { flexDirection: 'row', gap: 10, marginBottom: 8 },
  quick: { flex: 1, minWidth: 0, alignItems: 'center', paddingHorizontal: 2 },
  sign: { fontSize: 22 },
  quickTitle: {
    marginTop: 4,
    fontSize: 12.5,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.text1,
  },
  figure: { marginTop: 2, fontSize: 12.5, textAlign: 'center', color: colors.text3 },
  items: { paddingVertical: 0 },
  delete: { gap: 10, marginTop: 12 },
  danger: { borderWidth: 1, borderColor: colors.red },
  red: { color: colors.red },
  version: { marginTop: 20, fontSize: 13, textAlign: 'center', color: colors.text3 },
});

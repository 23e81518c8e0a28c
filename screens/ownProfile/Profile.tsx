/*
 * Puts the member's own page together from two sources: the community profile, which useCached
 * loads through getMe, and the account in meStore. The sections are drawn at once with an empty
 * profile and fill in when the data arrives. Navigation goes through the one go callback, and the
 * edit links lead to the same edit page. The signed-in user in authStore decides whether the staff
 * row is shown.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { CreatorChallengeCard } from '@/member-frame/cards/CreatorChallengeCard';
import { type CommunityMe, getMe } from '@/member-frame/data/ownProfile';
import { Button, Card, Heading, Screen } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { PageTitle } from '@/member-frame/kit/PageTitle';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { askToLogOut } from '@/services/askToLogOut';
import { auth, authStore } from '@/services/auth';
import { meStore } from '@/services/me';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { About } from './tab/About';
import { Earning } from './tab/Earning';
import { Identity } from './tab/Identity';
import { Badges, InterestTags, OwnPhotos } from './tab/Showcase';
import { UpdateButton } from './tab/UpdateButton';

/** The member's own page. It opens immediately, and each part appears when it has loaded. */
export default function CommunityProfile({ onNavigate: go }: Pick<ScreenProps, 'onNavigate'>) {
  const { data } = useCached('me', getMe, []);
  // The empty object lets the sections read their fields before the load ends. Figures gets data
  // instead, because it has to tell 'not loaded' from 'loaded without counts', and {} would look
  // loaded.
  const me = data ?? {};
  const account = useStore(meStore);
  // Compares with true, so a missing user or flag counts as no staff. In this page it just shows
  // or hides a row.
  const isStaff = useStore(authStore, ({ user }) => user?.is_system === true);
  const editProfile = () => go('community-edit-profile');
  // The badges section is left out with its title if there are none. The comparison with 0
  // matters: a bare length of 0 would be rendered as a number outside a Text, which React Native
  // refuses.
  return (
    <Screen
      head={
        <PageTitle
          title="My Profile"
          sub="Your community. Real connections."
          right={<SettingsButton onPress={() => go('community-settings')} />}
        />
      }
      bodyStyle={styles.page}
    >
      <Identity me={me} account={account} onEdit={editProfile} />
      <Figures me={data} />
      <CreatorChallengeCard go={go} style={styles.flat} />
      <Card style={styles.ways}>
        {isStaff && (
          <ListRow
            icon="shield-half-outline"
            title="Admin console"
            text="Merchants, members, activity and reports"
            accessibilityLabel="Admin console. Merchants, members and reports"
            onPress={() => go('admin-dashboard')}
          />
        )}
        <ListRow
          icon="storefront-outline"
          title="Sell on Brivano"
          text="Open your shop, take orders and run Diamond offers"
          accessibilityLabel="Sell on Brivano. Become a merchant"
          onPress={() => go('merchant-apply-intro')}
        />
      </Card>
      <Part title="About Me" onEdit={editProfile}>
        <About me={me} account={account} />
      </Part>
      <Part title="My Interests" onEdit={editProfile}>
        <InterestTags me={me} onEdit={editProfile} />
      </Part>
      {me.badges && me.badges.length > 0 && (
        <Part title="My Badges">
          <Badges badges={me.badges} />
        </Part>
      )}
      <Part title="My Photos" onEdit={editProfile}>
        <OwnPhotos me={me} onEdit={editProfile} />
      </Part>
      <Part title="Earning">
        <Earning go={go} />
      </Part>
      <View style={styles.notice}>
        <Icon name="shield-checkmark-outline" size={20} color={c.green} />
        <Text style={[type.small, styles.words]}>
          Diamonds pay for discounts at participating Bazelo merchants.
        </Text>
      </View>
      <UpdateButton />
      <LogOut />
    </Screen>
  );
}

function SettingsButton({ onPress }: { onPress: () => void }) {
  return (
    <Pressable
      role="button"
      aria-label="Chat and discovery settings"
      onPress={onPress}
      style={styles.settings}
    >
      <Icon name="settings-outline" size={23} color={c.text} />
    </Pressable>
  );
}

/** Shows no figures until they have loaded. */
function Figures({ me }: { me: CommunityMe | undefined }) {
  // The order here is the order on the screen, and the labels also serve as React keys, so they
  // must differ.
  const figures: [IconName, string, number | undefined][] = [
    ['people', 'Connections', me?.connections],
    ['compass', 'Communities', me?.communities],
    ['calendar', 'Events', me?.events],
    ['heart', 'Profile Views', me?.profileViews],
  ];
  // The default of 0 applies to a count that is undefined. With me = { connections: 12 } the
  // labels read '12 Connections' and '0 Events', and without me they read '– Connections' and '–
  // Events'. Each box is one accessible element, so a screen reader reads figure and label
  // together.
  return (
    <View style={styles.figures}>
      {figures.map(([icon, label, figure = 0]) => (
        <View
          key={label}
          accessible
          aria-label={`${me ? figure : '–'} ${label}`}
          style={styles.figure}
        >
          <Icon name={icon} size={19} color={c.green} />
          <Text style={styles.number}>{me ? formatCount(figure) : '–'}</Text>
          <FitText size={10.5} maxLines={2} maxFontSizeMultiplier={1.1} style={styles.label}>
            {label}
          </FitText>
        </View>
      ))}
    </View>
  );
}

/**
 * The edit link appears if onEdit is passed. The sections for badges and earning pass none.
 */
function Part(props: { title: string; onEdit?: () => void; children: ReactNode }) {
  const { title, onEdit, children } = props;
  return (
    <View style={styles.part}>
      <View style={styles.head}>
        <Heading style={[type.h2, styles.words]}>{title}</Heading>
        {onEdit && (
          <Touch role="button" aria-label="Edit" hitSlop={12} onPress={onEdit}>
            <Text style={styles.edit}>Edit</Text>
          </Touch>
        )}
      </View>
      {children}
    </View>
  );
}

function LogOut() {
  // logout is handed over without its object, so it must not depend on this.
  const leaving = useAction(auth.logout);
  // The press just opens the question, and leaving.run starts after the member agrees. While it
  // runs the button is disabled, so there is no second log-out, and its accessible name stays 'Log
  // out'.
  return (
    <Button
      variant="danger"
      icon="log-out-outline"
      title={leaving.busy ? 'Logging out…' : 'Log out'}
      accessibilityLabel="Log out"
      disabled={leaving.busy}
      onPress={() => askToLogOut('Sign out of this account?', 'Log out', () => void leaving.run())}
    />
  );
}

/**
 * flat and ways take margins away from the cards, because the gap of page already spaces the
 * sections. figure has flex 1, so the four boxes share the width equally.
 */
const styles = StyleSheet.create({
  page: { gap: space.lg, paddingTop: 0 },
  settings: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  flat: { marginHorizontal: 0, marginTop: 0 },
  ways: { marginBottom: 0, paddingVertical: 0 },
  figures: {
    flexDirection: 'row',
    paddingVertical: 12,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  figure: { flex: 1, alignItems: 'center', gap: 2, paddingHorizontal: 1 },
  number: { fontSize: 18, fontWeight: '800', color: c.text },
  label: { textAlign: 'center', color: c.textSoft },
  part: { gap: 12 },
  head: { flexDirection: 'row', alignItems: 'center' },
  words: { flex: 1 },
  edit: { fontSize: 14, fontWeight: '700', color: c.green },
  notice: {
    flexDirection: 'row',
    gap: 10,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.surface2,
  },
});

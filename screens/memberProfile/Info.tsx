import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { getMe } from '@/member-frame/data/ownProfile';
import type { CommunityPerson } from '@/member-frame/data/people';
import { Card, Heading, Screen, Toggle } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Gate } from '@/member-frame/kit/Gate';
import { ListRow } from '@/member-frame/kit/ListRow';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { bvAlert } from '@/services/alert';
import { useMark } from '@/services/marks';
import { c, space, type } from '@/theme/tokens';
import { throwIfRefused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Chips } from './Chips';
import { InfoAbout } from './InfoAbout';
import { InfoHero } from './InfoHero';
import { InfoPhotos } from './InfoPhotos';
import { useBlock } from './useBlock';
import { useMember } from './useMember';
import { useMute } from './useMute';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/**
 * Information about the other member in a chat, with the buttons to mute, block and report them.
 */
export default function CommunityMemberInfo({ params, onNavigate, onBack }: Props) {
  const { member, error, retry, openingChat, togglingFollow } = useMember(params, onNavigate);
  const me = useAsync(getMe, []);
  const { isMuted, isSaving, changeMuted } = useMute(String(params.conversationId || ''));
  const isBlocked = useMark('blocked', Number(params.id));
  if (error || !member) return <Gate error={error} onRetry={retry} onBack={onBack} />;

  const { id, name, isFollowing, interests, gallery } = member;
  const sharedLabels = sharedInterests(interests, me.data?.interests);
  const openChat = () => void openingChat.run();
  const openGallery = () => onNavigate('community-gallery', { id });
  return (
    <Screen title="Chat Info" onBack={onBack}>
      <InfoHero member={member} />
      {isBlocked ? (
        <Text style={[type.small, styles.blocked]}>You have blocked {name}.</Text>
      ) : (
        <View style={styles.actions}>
          <RoundAction label="Message" icon="chatbubble" onPress={openChat} />
          <RoundAction
            label={isFollowing ? 'Following' : 'Follow'}
            icon="person-add"
            onPress={() => void togglingFollow.run(false)}
          />
          <RoundAction label="Send a Gift" icon="gift" isPurple onPress={openChat} />
        </View>
      )}
      <InfoAbout member={member} />
      {interests.length > 0 && (
        <View style={styles.part}>
          <Head
            title={sharedLabels.length > 0 ? 'Shared Interests' : `${name}'s Interests`}
            allLabel={`See all of ${name}'s interests`}
            onAll={() => onNavigate('community-member', { id })}
          />
          <Chips labels={sharedLabels.length > 0 ? sharedLabels : interests.slice(0, MAX_CHIPS)} />
        </View>
      )}
      {gallery.length > 0 && (
        <View style={styles.part}>
          <Head
            title={`${name}'s Photos`}
            allLabel={`See all of ${name}'s media`}
            onAll={openGallery}
          />
          <InfoPhotos photos={gallery} />
        </View>
      )}
      <Card style={styles.list}>
        {isMuted !== undefined && (
          <ListRow
            icon="notifications-outline"
            title="Mute Notifications"
            control={
              <Toggle
                accessibilityLabel="Mute notifications from this conversation"
                value={isMuted}
                disabled={isSaving}
                onChange={changeMuted}
              />
            }
          />
        )}
        <ListRow
          icon="images-outline"
          title="View All Media"
          accessibilityLabel="View all media"
          onPress={openGallery}
        />
      </Card>
      <DangerCard member={member} />
    </Screen>
  );
}

const MAX_CHIPS = 5;

function sharedInterests(
  otherInterests: readonly string[],
  ownInterests: readonly string[] = [],
): string[] {
  const ownLabels = new Set(ownInterests.map((label) => label.toLowerCase()));
  return otherInterests.filter((label) => ownLabels.has(label.toLowerCase())).slice(0, MAX_CHIPS);
}

function DangerCard({ member: { id, name } }: { member: CommunityPerson }) {
  const { isBlocked, confirmBlocking } = useBlock(id, name);
  return (
    <Card style={[styles.list, styles.danger]}>
      <ListRow
        icon={isBlocked ? 'checkmark-circle-outline' : 'ban-outline'}
        title={`${isBlocked ? 'Unblock' : 'Block'} ${name}`}
        danger
        onPress={confirmBlocking}
      />
      <ListRow
        icon="warning-outline"
        title="Report User"
        accessibilityLabel={`Report ${name}`}
        danger
        onPress={() => askToReport(id, name)}
      />
    </Card>
  );
}

const REPORT_REASONS = [
  'Fake profile',
  'Fraud',
  'Insults or threats',
  'Sexual harassment',
  'Something else',
];

function askToReport(id: number, name: string): void {
  const report = async (reason: string) => {
    try {
      throwIfRefused(await api.reportUser(id, reason));
      bvAlert('Reported', 'Thank you. Our team will look into it.');
    } catch (error) {
      showFailure('Could not send the report', error);
    }
  };
  bvAlert(
    `Report ${name}?`,
    'Our team will review this conversation. Reports are confidential. What is the problem?',
    [
      ...REPORT_REASONS.map((text) => ({ text, onPress: () => report(text) })),
      { text: 'Cancel', style: 'cancel' },
    ],
  );
}

interface RoundActionProps {
  label: string;
  icon: IconName;
  isPurple?: boolean;
  onPress: () => void;
}

function RoundAction({ label, icon, isPurple, onPress }: RoundActionProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={onPress}
      style={({ pressed }) => [styles.action, pressed && styles.pressed]}
    >
      <Disc size={54} background={isPurple ? c.purpleSoft : c.greenSoft}>
        <Icon name={icon} size={22} color={isPurple ? c.purple : c.green} />
      </Disc>
      <Text style={styles.actionLabel}>{label}</Text>
    </Pressable>
  );
}

function Head({ title, allLabel, onAll }: { title: string; allLabel: string; onAll: () => void }) {
  return (
    <View style={styles.head}>
      <Heading style={[type.h3, styles.title]}>{title}</Heading>
      <Touch role="button" aria-label={allLabel} hitSlop={12} onPress={onAll}>
        <Text style={styles.all}>See All</Text>
      </Touch>
    </View>
  );
}

const styles = StyleSheet.create({
  actions: { flexDirection: 'row', justifyContent: 'space-around', marginVertical: space.lg },
  blocked: { marginVertical: space.lg, textAlign: 'center' },
  action: { flex: 1, alignItems: 'center', gap: 6 },
  pressed: { opacity: 0.7 },
  actionLabel: { fontSize: 13, fontWeight: '600', textAlign: 'center', color: c.text },
  part: { gap: 10, marginVertical: space.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1, minWidth: 0 },
  all: { fontSize: 14, fontWeight: '700', color: c.green },
  list: { marginTop: space.sm, paddingVertical: 0 },
  danger: { borderColor: c.redSoft, backgroundColor: c.redSoft },
});

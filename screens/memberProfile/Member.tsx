import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SocialLinks } from '@/member-frame/cards/SocialLinks';
import { type CommunityPerson, nameAndAge } from '@/member-frame/data/people';
import { Gate } from '@/member-frame/kit/Gate';
import { Heading } from '@/member-frame/kit/Heading';
import { useBottomPad } from '@/member-frame/kit/metrics';
import { PageScroll } from '@/member-frame/kit/PageScroll';
import { offerToShare } from '@/member-frame/kit/share';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Icon, type IconName } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { useAuth } from '@/services/auth';
import { c, space, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import type { ScreenProps } from '@/utils/routes';
import { Actions } from './Actions';
import { Badges } from './Badges';
import { Chips } from './Chips';
import { Facts } from './Facts';
import { Hero } from './Hero';
import { PhotoStrip } from './PhotoStrip';
import { photosOf, useMember } from './useMember';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** The page of a member. Members who open their own page go to their own profile. */
export default function CommunityMember(props: Props & Pick<ScreenProps, 'onForward'>) {
  const { onForward, ...page } = props;
  const isMe = Number(page.params.id) === useAuth().user?.uid;
  useEffectWhen(isMe, () => onForward('community-profile'));
  return isMe ? null : <OtherMember {...page} />;
}

function OtherMember({ params, onNavigate, onBack }: Props) {
  const { member, error, retry, openingChat, togglingFollow } = useMember(params, onNavigate);
  const [index, setIndex] = useState(0);
  const bottomPad = useBottomPad();
  if (error || !member) return <Gate error={error} onRetry={retry} onBack={onBack} />;

  const { id, username, bio, location, interests, socials } = member;
  const photos = photosOf(member);
  const openInfo = () => onNavigate('community-member-info', { id });
  return (
    <View style={styles.page}>
      <PageScroll contentContainerStyle={{ paddingBottom: bottomPad }}>
        <Hero
          member={member}
          photos={photos}
          shownIndex={index}
          onOpen={() => onNavigate('community-gallery', { id, index })}
          onBack={onBack}
          onMore={openInfo}
        />
        <PhotoStrip photos={photos} shownIndex={index} onChoose={setIndex} style={styles.strip} />
        <View style={styles.body}>
          <View style={styles.head}>
            <View style={styles.words}>
              <Heading level={1} style={styles.name}>
                {nameAndAge(member)}{' '}
                {member.verified && <Icon name="checkmark-circle" size={20} color={c.green} />}
              </Heading>
              {username ? <Text style={styles.username}>{username}</Text> : null}
            </View>
            <HeadButton
              icon="share-social-outline"
              label="Share profile"
              onPress={() => shareProfile(member)}
            />
            <HeadButton icon="ellipsis-horizontal" label="More options" onPress={openInfo} />
          </View>
          {location ? (
            <View style={styles.place}>
              <Icon name="location" size={16} color={c.green} />
              <Text style={[type.body, styles.words]}>{location}</Text>
            </View>
          ) : null}
          {bio ? <Text style={styles.quote}>{`“${withoutGaps(bio)}”`}</Text> : null}
          <SocialLinks socials={socials} />
          <Chips labels={interests.slice(0, 4)} />
          <Facts member={member} />
          {bio ? (
            <Part title="About me">
              <Text style={styles.about}>{`${withoutGaps(bio)} 💚`}</Text>
            </Part>
          ) : null}
          <Part title="Community badges">
            <Badges />
          </Part>
          {interests.length > 0 && (
            <Part title="Interests">
              <Chips labels={interests.slice(0, 5)} moreCount={interests.length - 5} />
            </Part>
          )}
        </View>
      </PageScroll>
      <Actions member={member} openingChat={openingChat} togglingFollow={togglingFollow} />
    </View>
  );
}

function shareProfile({ name, username }: CommunityPerson): void {
  const message = `${name} on Brivano${username ? ` (${username})` : ''}`;
  offerToShare({ title: name, message });
}

function HeadButton(props: { icon: IconName; label: string; onPress: () => void }) {
  const { icon, label, onPress } = props;
  return (
    <Touch role="button" aria-label={label} hitSlop={3} onPress={onPress} style={styles.headButton}>
      <Icon name={icon} size={20} color={c.text} />
    </Touch>
  );
}

function Part({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={styles.part}>
      <Heading style={type.h2}>{title}</Heading>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: c.white },
  strip: { marginTop: space.md },
  body: { gap: space.md, paddingTop: space.md, paddingHorizontal: space.lg },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.sm },
  words: { flex: 1 },
  name: { fontSize: 25, lineHeight: 31, fontWeight: '800', color: c.text },
  username: { marginTop: 2, fontSize: 14, color: c.muted },
  headButton: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 20,
  },
  place: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  quote: { fontSize: 15, lineHeight: 22, fontStyle: 'italic', color: c.textSoft },
  about: { fontSize: 15, lineHeight: 22, color: c.textSoft },
  part: { gap: space.sm, marginTop: space.sm },
});

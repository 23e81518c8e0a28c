/*
 * Shows another member's page from two separate reads, the profile and the endorsements, which are
 * refreshed together by one pull. The profile decides whether the page has content at all, while
 * failed endorsements only add a line of text to it. `ContactButtons` is rendered from the loaded
 * profile and makes a third read of its own, for whether the signed-in member follows this one. A
 * change there reloads the profile, from which the follower count comes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { FollowButton } from '@/member-frame/cards/FollowButton';
import { frameOf, withFlair } from '@/member-frame/data/cosmetics';
import { readFollowing } from '@/member-frame/data/follows';
import { Async, Badge, Button, Card, Heading, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { openOutside } from '@/member-frame/kit/openOutside';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, reloadTogether, useAsync } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { LiveRegionText } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { logAndThrow } from '@/utils/failure';
import { text, toNumericId } from '@/utils/json';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Endorsements } from './follows/Endorsements';
import { readEndorsements, readProfile } from './follows/follows';

/**
 * The member's id picks one of these, so changing their number or order gives existing members
 * another colour.
 */
const BAND_COLORS = [colors.cyan, colors.greenVal, colors.blueVal, colors.coral, colors.goldVal];

interface Props extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /**
   * Not checked yet. The screen uses only the number made from it.
   */
  userId?: unknown;
}

/** Another member's skills, with the buttons to follow and contact them. */
export default function UserProfileScreen({ userId, onNavigate: go, onBack }: Props) {
  const id = toNumericId(userId);
  // Without a signed-in user this is `Number(undefined)`, which is NaN and equals nothing, so the
  // page counts as somebody else's.
  const isMe = id === Number(useAuth().user?.uid);
  // The error is logged and then thrown on, because the page needs it in `profile.error` for its
  // failure text. The `[id]` ties the read to the member shown.
  const profile = useCached(
    'user-profile',
    () => readProfile(id).catch(logAndThrow('Profile load error:')),
    [id],
  );
  // Kept apart from the profile, so that its error can be shown in place further down while the
  // rest of the page stays readable.
  const endorsements = useCached('endorsements', () => readEndorsements(id), [id]);
  // Used until the profile is there. The disc gets a blank symbol during that time, so that it
  // doesn't show a letter for this substitute name.
  const name = profile.data?.name ?? 'Member';
  // The remainder keeps the colour the same on each visit: id 12 gives 12 % 5 = 2, which is
  // `blueVal`. The cast holds for whole ids from 0 up.
  const color = BAND_COLORS[id % BAND_COLORS.length] as string;
  // Without a frame colour, the ring keeps the page background from `styles.ring`.
  const frameColor = frameOf(profile.data?.cosmetics);
  return (
    <MintPage backLabel="‹ Back" onBack={onBack} refresh={pullToRefresh(profile, endorsements)}>
      <View style={[styles.band, { backgroundColor: color }]}>
        <View style={[styles.ring, frameColor && { backgroundColor: frameColor }]}>
          <LetterDisc name={name} symbol={profile.data ? undefined : ' '} color={color} size={76} />
        </View>
      </View>
      <Async
        load={reloadTogether(profile, endorsements)}
        failure={{ text: toMemberText(profile.error) }}
      >
        {({ handle, quizCount, followerCount, rank, skills, cosmetics }) => (
          <>
            <Heading level={1} style={styles.name}>
              {withFlair(name, cosmetics)}
            </Heading>
            <Text style={styles.handle}>{handle}</Text>
            {!isMe && (
              <ContactButtons
                id={id}
                name={name}
                onFollowed={profile.reloadQuietly}
                onNavigate={go}
              />
            )}
            <Figures
              figures={[
                // Some members hide this.
                { label: 'quizzes', value: quizCount === undefined ? '–' : formatCount(quizCount) },
                {
                  label: 'followers',
                  value: formatCount(followerCount),
                  // Passes the id of the member shown, so that the list isn't the signed-in
                  // member's own.
                  onPress: () => go('followers', { userId: id }),
                },
                { label: 'rank', value: `#${rank}`, color: colors.greenVal },
              ]}
            />
            <Endorsements endorsements={endorsements.data ?? []} />
            {endorsements.error && (
              <LiveRegionText urgent style={styles.unread}>
                The endorsements could not be loaded. Pull down to try again.
              </LiveRegionText>
            )}
            {skills.length > 0 && (
              <Card>
                <Heading style={styles.title}>Top skills</Heading>
                <Row style={styles.skills}>
                  {skills.map((skill, index) => (
                    // biome-ignore lint/suspicious/noArrayIndexKey: two can have the same name
                    <Badge key={index} label={`${skill.name} · Lv${skill.level}`} />
                  ))}
                </Row>
              </Card>
            )}
          </>
        )}
      </Async>
    </MintPage>
  );
}

interface ContactButtonsProps {
  id: number;
  name: string;
  /**
   * Called after each change that `FollowButton` reports, whether to following or to not
   * following.
   */
  onFollowed: () => void;
  onNavigate: ScreenProps['onNavigate'];
}

/**
 * Works with three states: following, not following, and undefined for not known. While it isn't
 * known, no follow button is offered, since a press could then do the opposite of what the member
 * wants.
 */
function ContactButtons({ id, name, onFollowed, onNavigate: go }: ContactButtonsProps) {
  const status = useAsync(() => readFollowing(id), [id]);
  // Starts from the answer of the read and is then changed by `FollowButton`, so the nudge button
  // comes and goes without another read.
  const [isFollowing, setFollowing] = useLocalCopy(status.data);
  // A refusal by the server and a failed request get different alert titles. `requireSuccessOr` is
  // what turns a reply without success into an error, so `onDone` doesn't run for it.
  const nudging = useAction(
    async () => requireSuccessOr(await api.nudgeFriend(id, 'comeback'), 'Something went wrong'),
    {
      alert: { refused: 'Cannot nudge', failed: 'Error' },
      failure: 'Could not send nudge',
      // By now the server has accepted the nudge. Without an address there is nothing to open, and
      // an alert with the server's message, or else a fixed text, ends it.
      onDone: ({ whatsapp_url, message }) => {
        const address = text(whatsapp_url);
        if (!address) {
          bvAlert('Nudge sent!', text(message) || 'Your friend has been nudged.');
          return;
        }
        // An address that doesn't match `WHATSAPP` isn't passed on. The pattern wants a slash, a
        // question mark or the end right after the host, so a longer host that merely begins with
        // `wa.me` doesn't match. The constant stands further down, which works because this runs
        // long after the module was loaded.
        void openOutside(WHATSAPP.test(address) ? address : '', {
          title: 'Error',
          message: 'WhatsApp could not be opened.',
        });
      },
    },
  );
  return (
    <View style={styles.ways}>
      <Row style={styles.row}>
        {isFollowing === undefined ? (
          <Button
            title={status.loading ? 'Follow' : 'Try again'}
            variant="secondary"
            busy={status.loading}
            onPress={status.reload}
            style={styles.way}
          />
        ) : (
          <FollowButton
            userId={id}
            name={name}
            isFollowing={isFollowing}
            label="+ Follow"
            onChanged={(isFollowed) => {
              // Set before the profile is reloaded, so the buttons here don't wait for that reply.
              setFollowing(() => isFollowed);
              onFollowed();
            }}
            style={styles.way}
          />
        )}
        <Button
          title="Message"
          variant="secondary"
          onPress={() => go('chat', { partnerId: id, name })}
          style={styles.way}
        />
      </Row>
      {isFollowing === undefined && !status.loading && (
        <LiveRegionText urgent style={styles.problem}>
          We can’t tell whether you follow this member.
        </LiveRegionText>
      )}
      {isFollowing && (
        <Button
          title="Nudge via WhatsApp"
          icon="logo-whatsapp"
          variant="secondary"
          busy={nudging.busy}
          onPress={() => nudging.run()}
        />
      )}
    </View>
  );
}

/** The address comes from the server's reply, and may only open WhatsApp. */
const WHATSAPP = /^(?:https:\/\/(?:wa\.me|api\.whatsapp\.com)(?:[/?]|$)|whatsapp:\/\/send\?)/i;

/**
 * The ring is 76 + 2 × 4 = 84 high, so a radius of 42 makes it a circle. It starts 28 below the
 * top of the band and ends at 112, which is 40 below the band's height of 72. The bottom margin of
 * 50 covers that and leaves a gap of 10, so these numbers have to change together with the disc
 * size.
 */
const styles = StyleSheet.create({
  band: { alignItems: 'center', height: 72, marginBottom: 50, borderRadius: radius.lg },
  ring: { marginTop: 28, padding: 4, borderRadius: 42, backgroundColor: colors.bg0 },
  name: { fontSize: 23, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  handle: { marginTop: 2, marginBottom: space.lg, textAlign: 'center', color: colors.text2 },
  ways: { gap: 10, marginBottom: space.md },
  row: { gap: 10 },
  way: { flex: 1 },
  problem: { fontSize: 13, color: colors.red },
  unread: { marginBottom: space.md, fontSize: 13, textAlign: 'center', color: colors.text2 },
  title: { ...mintType.h3, marginBottom: space.sm },
  skills: { flexWrap: 'wrap', gap: 8 },
});

/*
 * Builds the head of the own profile: a cover picture, the avatar overlapping it, and the name
 * with a few details. Account values come first and the community record stands in for them. The
 * two edit buttons both call onEdit, while the camera on the avatar starts an upload right here.
 * The layout relies on a negative margin, so the sizes in the styles depend on each other.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import type { MeProfile } from '@/services/me';
import { c, radius, space, type } from '@/theme/tokens';
import { useAvatarUpload } from './useAvatarUpload';

interface IdentityProps {
  me: CommunityMe;
  account: MeProfile | undefined;
  onEdit: () => void;
}

/** The cover with the member's picture and name. */
export function Identity({ me, account, onEdit }: IdentityProps) {
  // Holds the busy flag and the run function of the upload. While busy, the camera button is
  // disabled and shows a spinner, so a second press can't start another upload.
  const uploading = useAvatarUpload();
  // Uses || so that an empty account name also falls back. The avatar below uses ??, so there only
  // a null or undefined avatarUrl gives way to me.photo.
  const name = account?.name || me.name || '';
  // Leaves out what is missing together with its separator: age 30 and location Accra give "30 •
  // Accra", the location alone gives "Accra", and neither gives an empty string, which hides the
  // line.
  const details = [me.age, me.location].filter(Boolean).join(' • ');
  // The cover is the first gallery picture, or the profile photo when the gallery is missing or
  // empty. The optional lines further down end in null, so an empty string is never a bare child
  // of a View.
  return (
    <View>
      <Picture source={mediaSource(me.gallery?.[0] || me.photo)} style={styles.cover} />
      <Touch
        role="button"
        aria-label="Edit your photos"
        hitSlop={6}
        onPress={onEdit}
        style={styles.editCover}
      >
        <Icon name="camera-outline" size={15} color={c.white} />
        <Text style={styles.editCoverLabel}>Edit Cover</Text>
      </Touch>
      <View style={styles.row}>
        <View style={styles.face}>
          <PersonAvatar uri={account?.avatarUrl ?? me.photo} name={name} size={92} />
          <Touch
            role="button"
            aria-label="Change profile photo"
            aria-busy={uploading.busy}
            disabled={uploading.busy}
            hitSlop={7}
            onPress={() => void uploading.run()}
            style={styles.camera}
          >
            {uploading.busy ? (
              <ActivityIndicator size={15} color={c.white} />
            ) : (
              <Icon name="camera" size={16} color={c.white} />
            )}
          </Touch>
        </View>
        <Touch
          role="button"
          aria-label="Edit profile"
          hitSlop={3}
          onPress={onEdit}
          style={styles.edit}
        >
          <Icon name="create-outline" size={16} color={c.green} />
          <Text style={styles.editLabel}>Edit Profile</Text>
        </Touch>
      </View>
      <View style={styles.words}>
        <Heading style={styles.name}>
          {name} {me.verified && <Icon name="checkmark-circle" size={19} color={c.green} />}
        </Heading>
        {account?.handle ? <Text style={type.small}>{account.handle}</Text> : null}
        {details ? <Text style={styles.line}>{details}</Text> : null}
        {me.headline ? <Text style={styles.line}>{me.headline}</Text> : null}
      </View>
    </View>
  );
}

/**
 * The row is pulled up by 46, half of the avatar's 92, and so starts at 150 - 46 = 104, the same
 * height as the Edit Cover button. It is drawn later and covers that button, which is why box-none
 * is needed: empty parts of the row let touches through. The face is 92 + 2 * 4 = 100 wide, so a
 * radius of 50 makes it round. With flex-end, Edit Profile sits at the bottom of the row, clear of
 * the button above.
 */
const styles = StyleSheet.create({
  cover: {
    height: 150,
    marginHorizontal: -space.lg,
    backgroundColor: c.greenSoft,
  },
  editCover: {
    position: 'absolute',
    top: 104,
    right: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 5,
    minHeight: 34,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  editCoverLabel: { fontSize: 13, fontWeight: '700', color: c.white },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    marginTop: -46,
    pointerEvents: 'box-none',
  },
  face: { padding: 4, borderRadius: 50, backgroundColor: c.white },
  camera: {
    position: 'absolute',
    right: 0,
    bottom: 2,
    width: 32,
    height: 32,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderColor: c.white,
    borderRadius: 16,
    backgroundColor: c.green,
  },
  edit: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 40,
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderColor: c.green,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  editLabel: { fontSize: 14, fontWeight: '700', color: c.green },
  words: { gap: 2, marginTop: space.sm },
  name: { fontSize: 23, lineHeight: 29, fontWeight: '800', color: c.text },
  line: { fontSize: 14, lineHeight: 20, color: c.textSoft },
});

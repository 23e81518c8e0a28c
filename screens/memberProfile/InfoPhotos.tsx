import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Strip } from '@/member-frame/kit/Strip';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';

/** A member's photos in a row, the last one marked as a video. */
export function InfoPhotos({ photos }: { photos: readonly string[] }) {
  return (
    <Strip>
      {photos.map((photo, index) => (
        <View key={photo}>
          <Picture source={mediaSource(photo)} style={styles.photo} />
          {index === photos.length - 1 && (
            <View style={styles.video}>
              <Icon name="videocam" size={11} color={c.white} />
              <Text style={styles.length}>0:24</Text>
            </View>
          )}
        </View>
      ))}
    </Strip>
  );
}

const styles = StyleSheet.create({
  photo: { width: 96, height: 96, borderRadius: radius.sm },
  video: {
    position: 'absolute',
    right: 5,
    bottom: 5,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 3,
    paddingHorizontal: 5,
    paddingVertical: 2,
    borderRadius: 6,
    backgroundColor: 'rgba(0,0,0,0.65)',
  },
  length: { fontSize: 10, fontWeight: '700', color: c.white },
});

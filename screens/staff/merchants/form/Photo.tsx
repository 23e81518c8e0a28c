/*
 * Shows the merchant's photo and lets staff pick another. A picked image goes to the form through
 * `onChange` and is shown at once from its own data, ahead of the stored photo at `photoUrl`. With
 * neither, an icon takes its place.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Button, Card } from '@/member-frame/kit';
import { type PickedFile, pickImage, SHOP_PHOTO_SIZE } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, type } from '@/theme/tokens';

interface PhotoProps {
  value: PickedFile | undefined;
  /**
   * Unlike the handler of a document, this one doesn't accept undefined: a photo can be replaced
   * here but not removed.
   */
  onChange: (photo: PickedFile) => void;
  photoUrl: string | undefined;
}

export function Photo({ value, onChange, photoUrl }: PhotoProps) {
  const picking = useAction(
    async () => {
      const photo = await pickImage(SHOP_PHOTO_SIZE);
      // Without a picked image, the form keeps its current photo. Calling `onChange` anyway would
      // replace an earlier choice with nothing.
      if (photo) onChange(photo);
    },
    { alert: 'Not added' },
  );
  return (
    <Card style={styles.card}>
      <Picture
        source={value?.data ?? mediaSource(photoUrl)}
        style={styles.photo}
        fallback={<Icon name="image-outline" size={28} color={c.green} />}
      />
      <View style={styles.words}>
        <Text style={type.h3}>Add logo or cover</Text>
        <Text style={type.small}>JPG or PNG · up to 5 MB</Text>
        <Button
          title={value || photoUrl ? 'Replace' : 'Upload'}
          icon="cloud-upload-outline"
          variant="secondary"
          busy={picking.busy}
          onPress={picking.run}
          style={styles.button}
        />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  photo: { width: 96, height: 96, borderRadius: radius.md, backgroundColor: c.greenSoft },
  words: { flex: 1, gap: 3 },
  button: { alignSelf: 'flex-start', marginTop: 6 },
});

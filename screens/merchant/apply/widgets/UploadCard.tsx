/*
 * Lets the member pick one photo or document and shows whether there is one. A newly picked file
 * is the answer, while `isSaved` just says that the server has one. Pressing the card runs the
 * picker, which hands the file to `onChange`; sending it is left to the form. If the picked file
 * is lost, the answer is cleared and the card shows the saved state again.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  type PickedFile,
  pickDocument,
  pickImage,
  SHOP_PHOTO_SIZE,
} from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { useFileCleanup } from '@/member-frame/kit/useFileCleanup';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import type { Question } from '@/screens/merchant/apply/steps/step';
import { c, radius, space, type } from '@/theme/tokens';
import { Problem } from './Problem';

/**
 * Used both as the limit for `pickDocument` and in the caption.
 */
const MAX_MB = 8;

interface UploadCardProps extends Question {
  label: string;
  /** Whether the server already has a file. */
  isSaved: unknown;
  /** Also accepts a PDF. */
  isDoc?: boolean;
  /** Whether customers see it. */
  isPublic?: boolean;
}

/** A place for one photo or document. */
export function UploadCard({
  label,
  isSaved,
  isDoc,
  isPublic,
  value,
  onChange,
  error,
  ref,
}: UploadCardProps) {
  const pickedFile = value as PickedFile | undefined;
  // Either a new file or a saved one makes the card green, so a returning member sees what is
  // already there without picking it again.
  const isFilled = Boolean(pickedFile || isSaved);
  const picking = useAction(
    async () => {
      // `isDoc` is looked at first, so `isPublic` affects photos alone: a public one is picked
      // with the shop photo size, any other without a size.
      const file = await (isDoc
        ? pickDocument(MAX_MB)
        : pickImage(isPublic ? SHOP_PHOTO_SIZE : undefined));
      if (file) onChange(file);
    },
    { alert: 'Not added' },
  );
  // Called in every render, also without a file, because hooks must not depend on a condition.
  useFileCleanup(pickedFile, () => onChange(undefined));
  const kind = isDoc ? 'PDF or photo' : 'Photo';
  // The name of a new file comes before the saved state, and the hint comes last. With a saved
  // file and a new `shop.jpg`, the card reads "shop.jpg"; with neither, a photo card reads "Photo,
  // under 8 MB".
  const caption =
    pickedFile?.name || (isSaved ? 'Added. Tap to replace' : `${kind}, under ${MAX_MB} MB`);
  return (
    <View ref={ref}>
      <Pressable
        role="button"
        aria-label={`${label}: ${isFilled ? 'added, tap to replace' : 'add'}`}
        aria-busy={picking.busy}
        disabled={picking.busy}
        onPress={picking.run}
        style={[styles.card, isFilled && styles.filled, Boolean(error) && styles.wrong]}
      >
        {pickedFile && !isDoc ? (
          <Picture source={pickedFile.data} style={styles.thumbnail} />
        ) : (
          <Icon
            name={
              isFilled ? 'checkmark-circle' : isDoc ? 'document-text-outline' : 'camera-outline'
            }
            size={28}
            color={isFilled ? c.green : c.muted}
          />
        )}
        <View style={styles.words}>
          <Text style={styles.label}>{label}</Text>
          <Text numberOfLines={1} ellipsizeMode="middle" style={type.small}>
            {picking.busy ? 'Adding…' : caption}
          </Text>
        </View>
      </Pressable>
      <Problem error={error} />
    </View>
  );
}

/**
 * `wrong` is applied after `filled`, so a refused file keeps the green background but gets a red
 * border.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 72,
    marginTop: space.md,
    padding: space.md,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.muted,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  filled: { borderColor: c.green, backgroundColor: c.greenSoft },
  wrong: { borderColor: c.red },
  thumbnail: { width: 64, height: 64, borderRadius: radius.sm },
  words: { flex: 1, gap: 2 },
  label: { fontSize: 15, fontWeight: '600', color: c.text },
});

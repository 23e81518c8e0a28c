import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  type PickedFile,
  pickDocument,
  pickImage,
  SHOP_PHOTO_SIZE,
} from '../../../../member-frame/kit/media';
import { useAction } from '../../../../member-frame/kit/useAction';
import { useFileCleanup } from '../../../../member-frame/kit/useFileCleanup';
import { Icon } from '../../../../platform/Icon';
import { Picture } from '../../../../platform/Picture';
import { c, radius, space, type } from '../../../../theme/tokens';
import type { Question } from '../steps/step';
import { Problem } from './Problem';

const LIMIT_MB = 8;

interface UploadCardProps extends Question {
  label: string;
  /** Whether the server already has a file. */
  present: unknown;
  /** Also accepts a PDF. */
  doc?: boolean;
  /** Whether customers see it. */
  shown?: boolean;
}

/** A place for one photo or document. */
export function UploadCard({
  label,
  present,
  doc,
  shown,
  value,
  onChange,
  error,
  ref,
}: UploadCardProps) {
  const answer = value as PickedFile | undefined;
  const isFilled = Boolean(answer || present);
  const picking = useAction(
    async () => {
      const file = await (doc
        ? pickDocument(LIMIT_MB)
        : pickImage(shown ? SHOP_PHOTO_SIZE : undefined));
      if (file) onChange(file);
    },
    { alert: 'Not added' },
  );
  useFileCleanup(answer, () => onChange(undefined));
  const kind = doc ? 'PDF or photo' : 'Photo';
  const state =
    answer?.name || (present ? 'Added. Tap to replace' : `${kind}, under ${LIMIT_MB} MB`);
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
        {answer && !doc ? (
          <Picture source={answer.data} style={styles.thumbnail} />
        ) : (
          <Icon
            name={isFilled ? 'checkmark-circle' : doc ? 'document-text-outline' : 'camera-outline'}
            size={28}
            color={isFilled ? c.green : c.muted}
          />
        )}
        <View style={styles.words}>
          <Text style={styles.label}>{label}</Text>
          <Text numberOfLines={1} ellipsizeMode="middle" style={type.small}>
            {picking.busy ? 'Adding…' : state}
          </Text>
        </View>
      </Pressable>
      <Problem error={error} />
    </View>
  );
}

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

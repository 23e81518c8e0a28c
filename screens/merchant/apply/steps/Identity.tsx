/*
 * Collects photos of the member's ID and a selfie, lists tips for good pictures and asks for
 * consent to the check. Each upload card combines two sources: the application tells whether a
 * photo is already saved, and field connects the card to the current answer.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { Check } from '@/screens/merchant/apply/widgets/Check';
import { UploadCard } from '@/screens/merchant/apply/widgets/UploadCard';
import { c, space, type } from '@/theme/tokens';
import type { StepProps } from './step';

/**
 * The lines double as React keys, so no two may be the same.
 */
const PHOTO_TIPS = [
  'All four corners of the ID are visible',
  'The text is sharp, with no glare',
  'Your face is clear and uncovered',
];

/**
 * The back of the ID is left out only for a passport. Any other id_type, also a missing one, asks
 * for it. The type is read from the application's values, not from the answers of the form.
 */
export function Identity({ field, application: { values } }: StepProps) {
  return (
    <>
      <UploadCard label="Front of your ID" isSaved={values.has_id_front} {...field('id_front')} />
      {values.id_type !== 'passport' && (
        <UploadCard label="Back of your ID" isSaved={values.has_id_back} {...field('id_back')} />
      )}
      <UploadCard
        label="A clear selfie of your face"
        isSaved={values.has_selfie}
        {...field('selfie')}
      />
      <Card style={styles.before}>
        <Text style={type.h3}>Before you continue</Text>
        {PHOTO_TIPS.map((line) => (
          <View key={line} style={styles.line}>
            <Icon name="checkmark" size={18} color={c.green} />
            <Text style={styles.words}>{line}</Text>
          </View>
        ))}
      </Card>
      <Check
        label="I agree to Brivano checking these photos against the details I entered."
        {...field('identity_consent')}
      />
    </>
  );
}

/**
 * The text takes the width beside the tick, so a long tip wraps there.
 */
const styles = StyleSheet.create({
  before: { gap: space.sm, marginTop: space.lg },
  line: { flexDirection: 'row', gap: space.sm },
  words: { ...type.body, flex: 1 },
});

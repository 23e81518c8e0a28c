/*
 * Shows an upload card for each listed document, followed by a confirmation that they belong to
 * the business.
 */
import { StyleSheet, Text } from 'react-native';
import { Check } from '@/screens/merchant/apply/widgets/Check';
import { UploadCard } from '@/screens/merchant/apply/widgets/UploadCard';
import { space, type } from '@/theme/tokens';
import { record } from '@/utils/json';
import type { StepProps } from './step';

/**
 * The name serves as question, React key and key into the saved documents. The " *" at the end of
 * a label carries meaning beyond display: the intro's test takes such documents as required.
 */
export const DOCUMENTS = [
  ['permit_doc', 'County business permit *'],
  ['kra_doc', 'KRA PIN certificate *'],
  ['address_doc', 'Proof of business address *'],
  ['registration_doc', 'Registration certificate (optional)'],
] as const;

export function Documents({ field, application }: StepProps) {
  // Describes what the application already holds, while field covers the answer being given now; a
  // card gets both.
  const docs = record(application.values.docs);
  return (
    <>
      {DOCUMENTS.map(([name, label]) => (
        <UploadCard
          key={name}
          label={label}
          isDoc
          isSaved={record(docs[name]).present}
          {...field(name)}
        />
      ))}
      <Text style={styles.tip}>Use a clear, whole-page scan or photo.</Text>
      <Check label="These documents belong to this business." {...field('ownership_confirmed')} />
    </>
  );
}

const styles = StyleSheet.create({
  tip: { ...type.small, marginTop: space.md, marginBottom: space.sm },
});

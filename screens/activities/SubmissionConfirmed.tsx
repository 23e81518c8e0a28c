/*
 * Confirms that a proof was submitted, tells the member what happens next and offers two ways on.
 * It loads nothing: the reference comes from the page's params, and the rest is fixed text.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { colors, mintType } from '@/theme/colors';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

export default function SubmissionConfirmedScreen({ params, onNavigate }: Props) {
  // The reference is optional. When it is an empty string its card is left out, so the member
  // never sees a heading with nothing below it.
  const reference = text(params.activityName);
  // The page passes no onBack to MintPage, so its own ways on are the two buttons. The reference
  // is selectable so that members can copy it.
  return (
    <MintPage centred>
      <Headline symbol="✅" title="Submitted!" text="Your proof has been submitted for review." />
      {reference !== '' && (
        <Card style={styles.reference}>
          <Text style={styles.label}>REFERENCE</Text>
          <Text selectable style={styles.name}>
            {reference}
          </Text>
        </Card>
      )}
      <Card>
        <Text style={styles.line}>🔔 We'll notify you when it's reviewed</Text>
        <Text style={styles.line}>⏱️ Reviews usually take 24-72 hours</Text>
        <Text style={styles.line}>💰 Payment is instant upon approval</Text>
      </Card>
      <Button title="View My Activities" onPress={() => onNavigate('my-activities')} />
      <Button
        title="Back to Tasks"
        variant="secondary"
        onPress={() => onNavigate('tasks-marketplace')}
        style={styles.second}
      />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  reference: { alignItems: 'center', gap: 4 },
  label: { fontSize: 12, fontWeight: '700', color: colors.text3 },
  name: { ...mintType.h2, textAlign: 'center' },
  line: { fontSize: 14, lineHeight: 26, color: colors.text2 },
  second: { marginTop: 10 },
});

/*
 * Shows who a merchant is at the top of its page: photo, name, category with address, status and
 * ID. It keeps no state and draws what the record holds, leaving out parts that are empty.
 */
import { StyleSheet, Text, View } from 'react-native';
import { merchantLook } from '@/member-frame/cards/shopStates';
import { Card } from '@/member-frame/kit';
import { dayAndTime } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import type { AdminMerchantRecord } from '@/screens/staff/calls';
import { Thumb } from '@/screens/staff/kit/Thumb';
import { type } from '@/theme/tokens';

export function Identity({ merchant }: { merchant: AdminMerchantRecord }) {
  const { name, category, addressText, code, state, statusLabel, photoUrl } = merchant;
  // If this is an empty string, the last line ends after the ID. Otherwise the line continues with
  // a dot and the submission time.
  const submittedText = dayAndTime(merchant.submittedAt);
  return (
    <Card style={styles.card}>
      <Thumb photoUrl={photoUrl} size={72} />
      <View style={styles.words}>
        <Text style={type.h3}>{name}</Text>
        <Text style={type.small}>{[category, addressText].filter(Boolean).join(' · ')}</Text>
        <StatusPill {...merchantLook(state)} label={statusLabel} />
        <Text style={type.small}>
          {`Merchant ID #${code}${submittedText && ` · Submitted ${submittedText}`}`}
        </Text>
      </View>
    </Card>
  );
}

/**
 * `flex: 1` limits the words to the width beside the photo, so long names and addresses wrap
 * there.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 5 },
});

/*
 * Shows a few account figures, a card for a data export and a card for support. It needs only me
 * and go, holds no state and sends no request itself: "Request export" opens the support tickets,
 * where the member can ask for the file.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { mintType } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import type { ViewProps } from './views';

/** Shown next to the views if there is room. */
export function Sidebar({ me, go }: Pick<ViewProps, 'me' | 'go'>) {
  // A withdrawn amount of 0 is falsy, so || turns it into "$0.00", while 40 reads "$40" without
  // decimals. An empty joinDate becomes "Recently", with a capital because it stands alone here,
  // unlike the result of joinedIn.
  return (
    <>
      <Card>
        <Text style={styles.title}>Account at a glance</Text>
        <ValueRow label="Member since" value={me.joinDate || 'Recently'} />
        <ValueRow label="Tier" value={me.tier} />
        <ValueRow label="Badges" value={me.badges.length} />
        <ValueRow label="Approved work" value={formatCount(me.deliveredCount)} />
        <ValueRow label="Withdrawn" value={`$${me.withdrawn || '0.00'}`} />
      </Card>
      <Card style={styles.card}>
        <Text style={styles.title}>Your data</Text>
        <Text style={styles.text}>
          Download everything we hold on you — profile, submissions, wallet ledger and test history
          — as one file. Ready within 48 hours.
        </Text>
        <Button title="Request export" variant="secondary" onPress={() => go('support-tickets')} />
      </Card>
      <Card style={styles.card}>
        <Text style={styles.title}>Need a human</Text>
        <Text style={styles.text}>
          Account, payout and verification questions go to support and get a reply within one
          working day.
        </Text>
        <TextLink title="Contact support" onPress={() => go('help')} />
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  title: mintType.h3,
  text: mintType.body,
});

/*
 * Renders the member's own profile as cards: a header, one card per field, the bio, the skills and
 * the statistics. It holds no state and edits nothing itself, because each press either navigates
 * through go or switches the view through showView. The field cards come from an inline list that
 * FieldCard draws, and the presence of onChange decides whether a card is editable or locked.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Badge, Button, Card, Heading, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { colors, mintType } from '@/theme/colors';
import { localPhone } from '@/utils/phone';
import { Member } from './Member';
import { winRateOf } from './me';
import { Stats } from './Stats';
import type { ViewProps } from './views';

/**
 * Caps the skill badges. They are taken from the front of me.categories in the order given, so a
 * seventh category isn't drawn.
 */
const MAX_SKILLS = 6;

/** What the member has entered about themselves, with links to change it. */
export function OwnView({ me, email, isPhoneVerified, isWide, go, showView }: ViewProps) {
  // Photo, name, username, country and bio share this one screen, while the email has a route of
  // its own.
  const edit = () => go('community-edit-profile');
  // Undefined gives 'Not verified' here too, so the phone field has to test for undefined before
  // it uses this text.
  const phoneState = isPhoneVerified ? 'Verified' : 'Not verified';
  return (
    <>
      <Card style={styles.card}>
        <Member me={me} />
        <Row style={styles.buttons}>
          <Button title="Change photo" variant="secondary" style={styles.button} onPress={edit} />
          <Button title="View as client" style={styles.button} onPress={() => showView('public')} />
        </Row>
      </Card>
      <View style={styles.fields}>
        {[
          {
            label: 'Full name',
            value: me.name,
            note: 'Must match your ID at payout',
            onChange: edit,
          },
          {
            label: 'Username',
            value: me.username,
            note: 'How you appear on leaderboards',
            onChange: edit,
          },
          {
            label: 'Phone',
            value: localPhone(me.phone) || 'Not added',
            note: isPhoneVerified === undefined ? '' : phoneState,
          },
          {
            label: 'Email',
            value: email || 'Not added',
            note: 'Used for receipts and password resets',
            onChange: () => go('change-email'),
          },
          {
            label: 'Country',
            value: me.country,
            note: 'Sets your payout rail and tax fields',
            onChange: edit,
          },
          { label: 'Time zone', value: me.timezone, note: 'Deadlines and round times use this' },
        ].map((field) => (
          <FieldCard key={field.label} {...field} isWide={isWide} />
        ))}
      </View>
      <Card>
        <Row style={styles.head}>
          <Heading style={styles.title}>About you</Heading>
          <TextLink title="Edit" accessibilityLabel="Edit about you" onPress={edit} />
        </Row>
        <Text style={styles.note}>
          Clients see this next to your badges when you apply. Keep it about what you have
          delivered.
        </Text>
        <Text style={[styles.about, !me.bio && styles.none]}>
          {me.bio || 'Describe your skills and experience...'}
        </Text>
      </Card>
      <Card>
        <Row style={styles.head}>
          <Heading style={styles.title}>Skills clients can filter by</Heading>
          <TextLink title="Add a badge" onPress={() => go('badges')} />
        </Row>
        {me.categories.length === 0 && (
          <Text style={styles.note}>Your best categories appear here once you have played.</Text>
        )}
        <Row style={styles.skills}>
          {me.categories.slice(0, MAX_SKILLS).map((category) => (
            <Badge key={category.name} label={`${category.name} ${winRateOf(category)}%`} />
          ))}
        </Row>
      </Card>
      <Stats me={me} streakLabel="Day Streak" />
    </>
  );
}

/**
 * One entry of the field list in OwnView, spread into the card, plus isWide, which is the same for
 * the whole list.
 */
interface FieldCardProps {
  label: string;
  value: string;
  /**
   * An empty text leaves the line out, as for a phone whose verification isn't known yet.
   */
  note: string;
  /** Undefined if the member can't change it. */
  onChange?: () => void;
  isWide: boolean;
}

/**
 * Uses onChange for three things: as the press handler, as the condition for the spoken label, and
 * to choose between "Change" and the Locked badge. An editable country of Kenya is announced as
 * "Change country: Kenya". For a locked field the label stays undefined, so no change is offered
 * to a screen reader.
 */
function FieldCard({ label, value, note, onChange, isWide }: FieldCardProps) {
  return (
    <Card
      onPress={onChange}
      accessibilityLabel={onChange && `Change ${label.toLowerCase()}: ${value}`}
      style={[styles.field, isWide && styles.half]}
    >
      <Row style={styles.head}>
        <Text style={styles.label}>{label}</Text>
        {onChange ? (
          <Text style={styles.change}>Change</Text>
        ) : (
          <Badge tone="grey" label="Locked" />
        )}
      </Row>
      <Text style={styles.value}>{value}</Text>
      {note !== '' && <Text style={styles.note}>{note}</Text>}
    </Card>
  );
}

/**
 * A field starts at 100% width and so fills a row of the wrapping list. On a wide screen half
 * comes later in the style array and replaces that with 40% plus growth: two cards need 80% and
 * the gap, and then grow to fill the row, while a third would make 120% and wraps.
 */
const styles = StyleSheet.create({
  card: { gap: 14 },
  buttons: { gap: 10 },
  button: { flex: 1 },
  fields: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 14 },
  field: { flexBasis: '100%', gap: 3 },
  half: { flexBasis: '40%', flexGrow: 1 },
  head: { justifyContent: 'space-between', gap: 10 },
  label: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  change: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
  value: { fontSize: 16, fontWeight: '600', color: colors.text1 },
  title: { ...mintType.h3, flexShrink: 1 },
  note: mintType.small,
  about: { marginTop: 10, fontSize: 15, lineHeight: 21, color: colors.text1 },
  none: { color: colors.text3 },
  skills: { flexWrap: 'wrap', gap: 8, marginTop: 8 },
});

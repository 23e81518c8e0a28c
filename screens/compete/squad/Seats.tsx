/*
 * Lists the seats of a squad with a status for each, and counts the taken ones in the title. It
 * keeps no state, so it changes only when new seats are passed in.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { SquadSeat } from '@/member-frame/data/squads';
import { Card, Row, Section } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';

/**
 * Stands in for the size while there are no seats to count, so the title says "0/3" and not "0/0".
 */
const USUAL_SIZE = 3;

/**
 * Has an entry for each status of a seat, as `STATUS[status]` is spread into the pill without a
 * fallback.
 */
const STATUS = {
  joined: { label: 'Joined', tone: 'good' },
  pending: { label: 'Pending', tone: 'warn' },
  empty: { label: 'Open', tone: 'quiet' },
} as const;

/** The members of a squad, and how many more can join. */
export function Seats({ seats }: { seats: readonly SquadSeat[] }) {
  // Pending seats don't count: one joined, one pending and one empty seat give "1/3".
  const joinedCount = seats.filter(({ status }) => status === 'joined').length;
  return (
    <Section title={`Squad Members (${joinedCount}/${seats.length || USUAL_SIZE})`} cards>
      <Card>
        {seats.map(({ name, status }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the index identifies the seat
          <Row key={index} style={[styles.seat, status === 'empty' && styles.free]}>
            <Text numberOfLines={2} style={styles.name}>
              {name || 'Waiting...'}
            </Text>
            <View>
              <StatusPill {...STATUS[status]} />
            </View>
          </Row>
        ))}
        {seats.length === 0 && (
          <Text style={styles.line}>Share the invite code to fill your squad.</Text>
        )}
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  seat: { justifyContent: 'space-between', gap: 10, minHeight: 40 },
  free: { opacity: 0.6 },
  name: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
  line: mintType.body,
});

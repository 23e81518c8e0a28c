/*
 * Lists the latest events among members, each with a picture, a text and its age. The list arrives
 * ready in the activity report and is drawn in the order given, with a short line in its place
 * when it is empty. Pressing an event passes the user's ID up, and the parent decides where that
 * leads.
 */
import { StyleSheet, Text } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { Card, MaybeButton } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon } from '@/platform/Icon';
import type { ActivityReport } from '@/screens/staff/calls';
import { c, space, type } from '@/theme/tokens';
import { roundedAgo } from '@/utils/dates';
import { serverTime } from '@/utils/time';

interface RecentEventsProps {
  events: ActivityReport['recent'];
  onMember: (userId: number) => void;
}

/**
 * An event without a user ID gets no press handler, so there is nothing to open. A flagged event
 * has a red warning disc where the others have the member's initials. The spoken label joins the
 * text and the age, so the row is read as one item.
 */
export function RecentEvents({ events, onMember }: RecentEventsProps) {
  return (
    <Card style={styles.panel}>
      {events.length === 0 && <Text style={styles.none}>Nothing yet.</Text>}
      {events.map(({ kind, userId, name, text, at }, index) => {
        // Worked out while drawing, so an age moves on only when the list is drawn again.
        const age = roundedAgo(serverTime(at));
        return (
          <MaybeButton
            // biome-ignore lint/suspicious/noArrayIndexKey: two events can be the same
            key={index}
            label={`${text}, ${age}`}
            onPress={userId ? () => onMember(userId) : undefined}
            pressedOpacity={0.7}
            style={styles.event}
          >
            {kind === 'flagged' ? (
              <Disc size={36} background={c.redSoft}>
                <Icon name="warning-outline" size={18} color={c.red} />
              </Disc>
            ) : (
              <Initials name={name} size={36} />
            )}
            <Text numberOfLines={2} style={styles.text}>
              {text}
            </Text>
            <Text style={type.small}>{age}</Text>
          </MaybeButton>
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  panel: { marginBottom: 0, paddingVertical: 4 },
  none: { ...type.small, paddingVertical: 12 },
  event: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingVertical: space.sm,
  },
  text: { ...type.body, flex: 1 },
});

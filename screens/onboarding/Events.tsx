/*
 * Lists the upcoming events as full-size cards under a line that counts them. One load from
 * useUpcoming feeds both the pull-to-refresh of the screen and Async, which hands the list to the
 * inner function or shows the "Nothing scheduled yet" text.
 */
import { StyleSheet, Text } from 'react-native';
import { EventCard } from '@/member-frame/cards';
import { useUpcoming } from '@/member-frame/data/upcoming';
import { Async, Screen } from '@/member-frame/kit';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';

interface EventsProps {
  onBack: () => void;
  /** Undefined before the visitor signs in. The cards can't be opened then. */
  onNavigate?: Navigate;
}

/**
 * A card hands its event to onPress, and only the id travels on to the event page. Without
 * onNavigate the optional call does nothing, so a press is harmless before signing in.
 */
export default function V1Events({ onBack, onNavigate }: EventsProps) {
  const events = useUpcoming();
  return (
    <Screen title="Upcoming Events" onBack={onBack} refresh={pullToRefresh(events)}>
      <Async
        load={events}
        empty={{
          icon: 'calendar-outline',
          title: 'Nothing scheduled yet',
          hint: 'When there is a hangout, a games night or a merchant meetup near you, it shows up here.',
        }}
      >
        {(list) => (
          <>
            <Text style={styles.lead}>{`${pluralize(list.length, 'event')} coming up`}</Text>
            {list.map((event) => (
              <EventCard
                key={event.id}
                event={event}
                variant="full"
                onPress={({ id }) => onNavigate?.('community-event', { id })}
              />
            ))}
          </>
        )}
      </Async>
    </Screen>
  );
}

const styles = StyleSheet.create({ lead: { ...type.small, marginBottom: 12 } });

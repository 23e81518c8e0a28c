/*
 * Shows an event's programme below the shared event header, with the buttons for answering the
 * invitation as the footer. The loaded content passes through `useRsvp`, which returns the event
 * to draw along with `answer` and `busy`. Two pieces of state, a flag for all days and the chosen
 * day, decide which days are listed.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { isGoing } from '@/member-frame/data/events';
import { EmptyState, Screen } from '@/member-frame/kit';
import { Gate } from '@/member-frame/kit/Gate';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useGated } from '@/member-frame/kit/useGated';
import { space } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Answers } from './Answers';
import { EventHeader } from './EventHeader';
import { eventIdIn, hostOf, readEvent, shareEvent } from './event';
import { Day } from './itinerary/Day';
import { DayPicker } from './itinerary/DayPicker';
import { Poster } from './itinerary/Poster';
import { useRsvp } from './useRsvp';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** Shows the programme of an event, for one day or all days. */
export default function CommunityEventItinerary({ params, onNavigate, onBack }: Props) {
  const id = eventIdIn(params);
  const { content, error, retry, load } = useGated('event', id, readEvent);
  const { event, answer, busy } = useRsvp(content, { alert: 'Could not save' });
  const [areAllShown, setAllShown] = useState(false);
  // Holds the day's text, not its object, so the choice still matches after a reload has replaced
  // the objects. Undefined stands for the first day.
  const [chosenDay, setChosenDay] = useState<string>();
  if (error || !event) return <Gate error={error} onRetry={retry} onBack={onBack} />;

  const { days } = event;
  // Falls back to the first day if none is chosen or the chosen one is no longer in the programme:
  // with Fri and Sat, 'Sat' gives Sat and 'Sun' gives Fri. Without any days it is undefined, and
  // the empty state is shown.
  const currentDay = days.find(({ day }) => day === chosenDay) ?? days[0];
  const pull = pullToRefresh(load);
  // Picking a day also ends the view of all days. The button for all days works as a toggle: its
  // second press calls this with undefined, which leads back to the first day.
  const chooseDay = (day: string | undefined) => {
    setAllShown(false);
    setChosenDay(day);
  };
  return (
    <Screen
      refresh={{
        ...pull,
        // Must follow `...pull`, or the spread would overwrite it. A pull returns to the first
        // day, but a view of all days stays as it is.
        onRefresh: () => {
          setChosenDay(undefined);
          pull.onRefresh();
        },
      }}
      bodyStyle={styles.page}
      footer={
        <Answers
          event={event}
          isInterested={event.myState === 'interested'}
          hasJoined={isGoing(event)}
          busy={busy}
          onAnswer={answer}
          onNavigate={onNavigate}
        />
      }
    >
      <EventHeader
        title={event.title}
        subtitle={hostOf(event)}
        activeTab="Itinerary"
        eventId={id}
        onBack={onBack}
        onNavigate={onNavigate}
        onShare={() => shareEvent(event)}
      />
      <View style={styles.body}>
        <Poster event={event} dayCount={days.length} />
        {days.length > 1 && (
          <DayPicker
            days={days}
            chosenDay={areAllShown ? undefined : currentDay}
            onChoose={({ day }) => chooseDay(day)}
            onAll={() => (areAllShown ? chooseDay(undefined) : setAllShown(true))}
          />
        )}
        {days.length === 0 && (
          <EmptyState
            icon="calendar-outline"
            title="No schedule has been published for this event yet."
          />
        )}
        {days
          .filter((day) => areAllShown || day === currentDay)
          .map((day, index) => (
            <Day key={day.day || index} day={day} />
          ))}
      </View>
    </Screen>
  );
}

/**
 * The page gives up its own padding so that the header can reach the edges; `body` pads the rest.
 */
const styles = StyleSheet.create({
  page: { padding: 0, paddingBottom: 0 },
  body: { gap: space.lg, padding: space.lg },
});

/*
 * Shows the details of one event with a footer button that takes a place or gives it up. The
 * loaded event passes through `useRsvp`, which returns the event to draw and the `answer` call
 * behind the button. Two cases are dealt with before the main page is built: an event that is
 * missing or failed to load goes to Gate, and one that is over gets a notice instead of the
 * button.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { type EventInfo, isGoing, placeOf } from '@/member-frame/data/events';
import { Button, Card, Heading, Screen } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Gate } from '@/member-frame/kit/Gate';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { EventOver } from './Answers';
import { eventIdIn, readEvent } from './event';
import { IconLine } from './IconLine';
import { useRsvp } from './useRsvp';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** Lets the member join an event or give up their place. */
export default function CommunityEventJoin({ params, onNavigate, onBack }: Props) {
  const id = eventIdIn(params);
  // The id is the only dependency, so another event's id causes a new read.
  const load = useAsync(() => readEvent(id), [id]);
  const { event, answer, busy } = useRsvp(load.data, {
    alert: 'Could not save',
    onDone: ({ myState }) => {
      // Only joining leads on to the event's page. After giving up a place, the member stays here
      // and can change their mind.
      if (myState === 'going') onNavigate('community-event', { id });
    },
  });
  // The text is made only when there is an error; otherwise this stays falsy and Gate is shown
  // just for as long as the event is missing.
  const error = load.error && toMemberText(load.error);
  // Retrying is offered only with a usable id, since reading again with the same empty id could
  // not bring up an event.
  if (error || !event)
    return <Gate error={error} onRetry={id ? load.reload : undefined} onBack={onBack} />;

  const { title, description, isOver } = event;
  // Checked before the member's answer, so someone who had joined can't cancel a place at a past
  // event from here either.
  if (isOver) {
    return (
      <Screen title={title} onBack={onBack}>
        <EventOver id={id} onNavigate={onNavigate} />
      </Screen>
    );
  }
  // One button serves both directions, and this value sets its text, icon, look and action
  // together. A member who is going sends null, which gives up the place, and anyone else sends
  // 'going'.
  const hasJoined = isGoing(event);
  const label = hasJoined ? 'You’re going · tap to cancel' : 'Confirm — I’m going';
  return (
    <Screen
      title="Join Event"
      sub="Confirm your place."
      onBack={onBack}
      footer={
        <Button
          title={busy ? 'Saving…' : label}
          accessibilityLabel={hasJoined ? 'Cancel your place' : `Join ${title}`}
          icon={hasJoined ? 'checkmark-circle' : 'add-circle-outline'}
          variant={hasJoined ? 'secondary' : 'primary'}
          busy={busy}
          onPress={() => answer(hasJoined ? null : 'going')}
        />
      }
    >
      <Card style={styles.card}>
        <Picture source={mediaSource(event.image)} style={styles.photo} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={type.h3}>
            {title}
          </Text>
          <IconLine icon="calendar-outline" text={event.when} />
          <IconLine icon="location-outline" text={placeOf(event)} />
          <IconLine icon="people-outline" text={placesOf(event)} />
        </View>
      </Card>
      {description ? (
        <View style={styles.about}>
          <Heading style={type.h2}>About this event</Heading>
          <Text style={styles.text}>{withoutGaps(description)}</Text>
        </View>
      ) : null}
      <View style={styles.notice}>
        <Icon name="information-circle-outline" size={20} color={c.greenDark} />
        <Text style={styles.noticeText}>
          Joining is free. Contributions towards event costs are not open yet — if that changes for
          this event, you will be asked before anything is charged.
        </Text>
      </View>
    </Screen>
  );
}

/** Returns "17 going · 3 spots left", or only "17 going" for events without a limit. */
function placesOf({ going, capacity }: EventInfo): string {
  // A capacity of 0 counts as no limit, just like a missing one, so the text then says nothing
  // about spots.
  if (!capacity) return `${going} going`;
  // Stops at zero because the headcount can exceed the limit. With 17 going and a capacity of 20,
  // 3 are left; with 22 going, the result is 0 and not -2.
  const left = Math.max(0, capacity - going);
  return `${going} going · ${pluralize(left, 'spot')} left`;
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: space.md },
  photo: { width: 92, height: 108, borderRadius: radius.sm, backgroundColor: c.greenSoft },
  words: { flex: 1, gap: 5 },
  about: { gap: space.sm, marginVertical: space.sm },
  text: { fontSize: 15, lineHeight: 22, color: c.textSoft },
  notice: {
    flexDirection: 'row',
    gap: space.sm,
    marginTop: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  noticeText: { flex: 1, fontSize: 14, lineHeight: 20, color: c.textSoft },
});

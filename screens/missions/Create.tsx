/*
 * Collects what a new mission needs and sends it once. `useForm` holds the typed values and
 * derives `form.request` from them; the checks and the fee example read that request, so they
 * judge what would be sent rather than the raw text. The first unmet requirement disables the
 * button and is handed to the screen with the input it concerns. If the reply is lost, the list of
 * missions is searched for the new one, so that it isn't started a second time. Success leads to
 * the page of the mission.
 */
import { useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { createMission, listMissions } from '@/member-frame/data/missions';
import { Button, Card, Heading, Screen } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { Field } from '@/member-frame/kit/forms/Field';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { Notice } from '@/member-frame/kit/Notice';
import { c, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';
import { amountIn } from '@/utils/typed';
import { feeOf, lastDayIn } from './terms';

type CreateProps = Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'>;

/**
 * The number of days is the key, so the selected pill puts the number itself into `days`.
 */
const DURATIONS = [7, 14, 30, 60].map((days) => ({ key: days, label: `${days} days` }));
/** More digits than any goal has. */
const MAX_GOAL_DIGITS = 9;

/**
 * The typed fields are strings, including the goal, which becomes a number only in the request.
 * `days` starts at 30, one of the offered durations, so there is no check for a missing deadline.
 */
const EMPTY_FORM = { title: '', story: '', goal: '', name: '', phone: '', days: 30 };

/** Starts a mission: its purpose, goal and deadline, and who receives the money. */
export default function CommunityMissionCreate(props: CreateProps) {
  const { onNavigate, onForward, onBack } = props;
  const form = useForm({
    name: 'your mission',
    lifetime: { copy: 'mission' },
    initial: EMPTY_FORM,
    // Requests stored by older versions have a `deadline` instead of `days`.
    request: ({ title, story, goal, days, name, phone }) => ({
      title,
      story,
      goal_kes: amountIn(goal),
      days,
      beneficiary_name: name,
      beneficiary_phone: phone,
    }),
    // The chosen duration is turned into a date only when sending. With 7 days, a mission sent on
    // 1 June gets the deadline 2026-06-08. `days` itself is taken out and not passed on.
    send: ({ days, ...mission }) => createMission({ ...mission, deadline: lastDayIn(days) }),
    alert: 'Not created',
    once: {
      name: 'mission',
      // Names the request in messages to the member, as in “Your mission “Books” was started.”
      describe: ({ title }) => [`your mission “${title}”`, 'started'],
      // Used to find out whether a request without a reply has created the mission after all.
      list: () => listMissions(),
      // Only entries that weren't listed before the request are searched, because a member may
      // already have a mission with the same title and goal. If missions 3 and 12 both are “Books”
      // for 1005 and 3 was there before, 12 is the one found. The goal must be compared as the
      // parsed number, since `goalKes` is a number too.
      match: (newEntries, { title, goal_kes }) =>
        newEntries.find((entry) => entry.title === title && entry.goalKes === goal_kes),
      awayButton: {
        title: 'See the mission',
        // For a member who has left this page by the time the outcome is known.
        openPage: ({ id }) => onNavigate('community-mission', { id }),
      },
    },
    // Gets the mission that was created, or the one that `match` found, so both ways lead to the
    // same page.
    onDone: ({ id }) => onForward('community-mission', { id }),
  });
  // Takes the place of the plain `onBack` on the screen, and is told whether the form has changes
  // that leaving could lose.
  const leave = useLeave(form.isChanged, onBack, { form: form.name });
  // Renamed to short names for the checks below. The values are those of the request: a title
  // typed as “ Books ” counts as the five letters “Books”, and a goal of “1 005” as 1005.
  const { title, goal_kes: goal, beneficiary_name: name, beneficiary_phone: phone } = form.request;
  // Only the required fields have a ref. The story is optional, so no message ever has to point to
  // it.
  const inputs = {
    title: useRef<TextInput>(null),
    goal: useRef<TextInput>(null),
    name: useRef<TextInput>(null),
    phone: useRef<TextInput>(null),
  };
  // Listed in the order of the fields on the page, and `find` stops at the first unmet one, so the
  // member is led from top to bottom. Met requirements are `false` and are skipped; if all are met
  // the result is `undefined`, which is what enables the button.
  const missing = [
    title.length < 3 && { text: 'Say what it is for.', field: inputs.title },
    goal <= 0 && { text: 'Set a goal.', field: inputs.goal },
    name.length < 2 && {
      text: 'Enter the name of the person who receives the money.',
      field: inputs.name,
    },
    phone.length < 9 && { text: 'Enter their M-Pesa number.', field: inputs.phone },
  ].find(Boolean);
  // The hint about a missing field is withheld while the request is being sent. The goal field
  // sets its own `onChangeText` after the spread props, so its cut to MAX_GOAL_DIGITS replaces the
  // handler from `form.text`; moving it before the spread could undo that. The number that
  // receives the money can't be edited while sending, so what is on the page stays what was sent.
  return (
    <Screen
      title="Start a Mission"
      onBack={leave}
      missing={!form.busy && missing}
      footer={
        <Button
          title="Start Mission"
          accessibilityLabel="Start this mission"
          busy={form.busy}
          disabled={missing !== undefined}
          onPress={form.submit}
        />
      }
    >
      <Card style={styles.fields}>
        <Field
          {...form.text('title')}
          ref={inputs.title}
          label="What is it for?"
          aria-label="Mission name"
          placeholder="Mama Njeri’s hospital bill"
          maxLength={MAX_LENGTHS.title}
        />
        <Field
          {...form.text('story')}
          label="Why (optional)"
          aria-label="Why this mission exists"
          placeholder="Tell people what happened and what the money is for."
          multiline
          maxLength={MAX_LENGTHS.story}
        />
      </Card>
      <Card style={styles.fields}>
        <AmountField
          {...form.text('goal')}
          ref={inputs.goal}
          onChangeText={(typed) => form.change({ goal: typed.slice(0, MAX_GOAL_DIGITS) })}
          label="Goal"
          aria-label="Goal in shillings"
          prefix="KSh"
          placeholder="0"
        />
        <PillSelector label="Collect for" options={DURATIONS} {...form.field('days')} />
        <Text style={styles.note}>
          Whatever is raised by then goes to the beneficiary, even if the goal is not reached.
        </Text>
      </Card>
      <Card style={[styles.fields, styles.receiver]}>
        <Heading>Who receives the money</Heading>
        <Field
          {...form.text('name')}
          ref={inputs.name}
          label="Their name"
          aria-label="Beneficiary name"
          placeholder="Grace Njeri Kamau"
          autoCapitalize="words"
          maxLength={MAX_LENGTHS.name}
        />
        <Field
          {...form.text('phone')}
          ref={inputs.phone}
          label="Their M-Pesa number"
          aria-label="Beneficiary M-Pesa number"
          placeholder="07XX XXX XXX"
          inputMode="tel"
          editable={!form.busy}
        />
        <View style={styles.warning}>
          <Notice
            tone="orange"
            icon="alert-circle"
            text="Everything raised is sent to this number. Check it now — it is shown to everyone who gives, and contributions cannot be refunded."
          />
        </View>
      </Card>
      <Card>
        <Heading>What Brivano takes</Heading>
        <Text style={styles.note}>
          {`Brivano keeps 10% of what is raised. On a goal of ${kes(goal)} that is ${kes(feeOf(goal))}, and the beneficiary receives ${kes(goal - feeOf(goal))}.`}
        </Text>
      </Card>
    </Screen>
  );
}

/**
 * The negative margin below the warning cancels the same amount of space, and the orange border
 * sets the card about the receiver apart from the others.
 */
const styles = StyleSheet.create({
  // Each field has its own space above it.
  fields: { paddingTop: 0 },
  receiver: { paddingTop: space.md, borderWidth: 1, borderColor: c.orange },
  note: { ...type.small, marginTop: 4, lineHeight: 19 },
  warning: { marginTop: space.md, marginBottom: -space.md },
});

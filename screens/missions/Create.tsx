import { useRef } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { createMission, listMissions } from '../../member-frame/data/missions';
import { Button, Card, Heading, Screen } from '../../member-frame/kit';
import { AmountField } from '../../member-frame/kit/forms/AmountField';
import { Field } from '../../member-frame/kit/forms/Field';
import { PillSelector } from '../../member-frame/kit/forms/PillSelector';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { useLeave } from '../../member-frame/kit/forms/useLeave';
import { Notice } from '../../member-frame/kit/Notice';
import { useAction } from '../../member-frame/kit/useAction';
import { c, space, type } from '../../theme/tokens';
import { kes } from '../../utils/currency';
import { MAX_LENGTHS } from '../../utils/maxLengths';
import type { ScreenProps } from '../../utils/routes';
import { sameContent } from '../../utils/same';
import { amountIn, truncate } from '../../utils/typed';
import { feeOf, lastDayIn } from './terms';

type CreateProps = Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'>;

const DURATIONS = [7, 14, 30, 60].map((days) => ({ key: days, label: `${days} days` }));
/** More digits than any goal has. */
const MAX_GOAL_DIGITS = 9;

const DRAFT_NAME = 'your mission';
const EMPTY_FORM = { title: '', story: '', goal: '', name: '', phone: '', days: 30 };

/** Starts a mission: its purpose, goal and deadline, and who receives the money. */
export default function CommunityMissionCreate(props: CreateProps) {
  const { onNavigate, onForward, onBack } = props;
  const [form, change, forget] = useFormDraft(DRAFT_NAME, () => EMPTY_FORM, { copy: 'mission' });
  const leave = useLeave(!sameContent(form, EMPTY_FORM), onBack, { form: DRAFT_NAME });
  const { days } = form;
  const goal = amountIn(form.goal);
  const title = form.title.trim();
  const name = form.name.trim();
  const phone = form.phone.trim();
  const inputs = {
    title: useRef<TextInput>(null),
    goal: useRef<TextInput>(null),
    name: useRef<TextInput>(null),
    phone: useRef<TextInput>(null),
  };
  const missing = [
    title.length < 3 && { text: 'Say what it is for.', field: inputs.title },
    goal <= 0 && { text: 'Set a goal.', field: inputs.goal },
    name.length < 2 && {
      text: 'Enter the name of the person who receives the money.',
      field: inputs.name,
    },
    phone.length < 9 && { text: 'Enter their M-Pesa number.', field: inputs.phone },
  ].find(Boolean);
  const fieldProps = (field: Exclude<keyof typeof EMPTY_FORM, 'days'>, max?: number) => ({
    value: form[field],
    onChangeText: (text: string) => change({ [field]: max ? truncate(text, max) : text }),
  });

  const mission = {
    title,
    story: form.story.trim(),
    goal_kes: goal,
    deadline: lastDayIn(days),
    beneficiary_name: name,
    beneficiary_phone: phone,
  };
  const starting = useAction(createMission, {
    alert: 'Not created',
    draft: { args: [mission], forget },
    onDone: ({ id }) => onForward('community-mission', { id }),
    once: {
      name: 'mission',
      describe: (draft) => [`your mission “${draft.title}”`, 'started'],
      list: () => listMissions(),
      match: (newEntries, draft) =>
        newEntries.find((one) => one.title === draft.title && one.goalKes === draft.goal_kes),
      awayButton: {
        title: 'See the mission',
        openPage: ({ id }) => onNavigate('community-mission', { id }),
      },
    },
  });
  const startMission = () => void starting.run(mission);

  return (
    <Screen
      title="Start a Mission"
      onBack={leave}
      missing={!starting.busy && missing}
      footer={
        <Button
          title="Start Mission"
          accessibilityLabel="Start this mission"
          busy={starting.busy}
          disabled={missing !== undefined}
          onPress={startMission}
        />
      }
    >
      <Card style={styles.fields}>
        <Field
          {...fieldProps('title', MAX_LENGTHS.title)}
          ref={inputs.title}
          label="What is it for?"
          aria-label="Mission name"
          placeholder="Mama Njeri’s hospital bill"
        />
        <Field
          {...fieldProps('story', MAX_LENGTHS.story)}
          label="Why (optional)"
          aria-label="Why this mission exists"
          placeholder="Tell people what happened and what the money is for."
          multiline
          maxLength={MAX_LENGTHS.story}
        />
      </Card>
      <Card style={styles.fields}>
        <AmountField
          {...fieldProps('goal', MAX_GOAL_DIGITS)}
          ref={inputs.goal}
          label="Goal"
          aria-label="Goal in shillings"
          prefix="KSh"
          placeholder="0"
        />
        <PillSelector
          label="Collect for"
          options={DURATIONS}
          value={days}
          onChange={(newDays) => change({ days: newDays })}
        />
        <Text style={styles.note}>
          Whatever is raised by then goes to the beneficiary, even if the goal is not reached.
        </Text>
      </Card>
      <Card style={[styles.fields, styles.receiver]}>
        <Heading>Who receives the money</Heading>
        <Field
          {...fieldProps('name', MAX_LENGTHS.name)}
          ref={inputs.name}
          label="Their name"
          aria-label="Beneficiary name"
          placeholder="Grace Njeri Kamau"
          autoCapitalize="words"
        />
        <Field
          {...fieldProps('phone', MAX_LENGTHS.phone)}
          ref={inputs.phone}
          label="Their M-Pesa number"
          aria-label="Beneficiary M-Pesa number"
          placeholder="07XX XXX XXX"
          inputMode="tel"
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

const styles = StyleSheet.create({
  // Each field has its own space above it.
  fields: { paddingTop: 0 },
  receiver: { paddingTop: space.md, borderWidth: 1, borderColor: c.orange },
  note: { ...type.small, marginTop: 4, lineHeight: 19 },
  warning: { marginTop: space.md, marginBottom: -space.md },
});

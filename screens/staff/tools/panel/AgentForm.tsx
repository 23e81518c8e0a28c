/*
 * Registers a new agent from a name, a phone number and a national ID. Create checks the required
 * fields and passes the entries to useAction, which sends them and can use findNewAgent to learn
 * whether an agent was made after all. On success the parent is told, the form is emptied and the
 * agent's code is shown. The component has to stay mounted while closed, since its state holds the
 * typed text.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useAction } from '@/member-frame/kit/useAction';
import { LiveRegion } from '@/platform/LiveRegion';
import { useStepChange } from '@/platform/tapRule';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { records, text } from '@/utils/json';
import { kenyanPhone } from '@/utils/phone';
import { type Reply, requireReply } from '@/utils/reply';
import { FiguresHeading, NONE } from './figures';
import { requireChange } from './requireChange';

interface AgentFormProps {
  /** The form keeps its text while it is closed. */
  isOpen: boolean;
  onClose: () => void;
  onChange: () => void;
}

/**
 * Serves as the starting state, as the value after success and, through typeof, as the type of the
 * entries.
 */
const EMPTY_FORM = { name: '', phone: '', nationalId: '' };

export function AgentForm({ isOpen, onClose, onChange }: AgentFormProps) {
  const [entries, setEntries] = useState(EMPTY_FORM);
  const [successText, setSuccessText] = useState('');
  const { name, phone } = entries;
  const failure = 'Failed to create agent';
  // After a fast reply, the form is empty. The second tap of a double tap must not submit that.
  useStepChange(successText);
  const creating = useAction(
    (agent: typeof EMPTY_FORM) =>
      requireChange(api.adminCreateAgent(agent.name, agent.phone, agent.nationalId), failure),
    {
      failure,
      once: {
        name: 'new agent',
        describe: (agent) => [`agent ${agent.name}`, 'registered'],
        check: findNewAgent,
        // The stored entry has its national ID blanked. That is enough for the later check, which
        // compares only name and phone.
        stored: (agent) => [{ ...agent, nationalId: '' }],
      },
      // Receives either the server's reply or the record from findNewAgent, and reads the code
      // from both. The form is emptied only if it still holds the agent that was sent: if 'Ann' is
      // confirmed after 'Ben' has been typed, Ben's entries stay. The national ID is not compared,
      // because a stored entry has it blank.
      onDone: ({ code }, [agent]) => {
        onChange();
        setEntries((previous) =>
          previous.name === agent.name && previous.phone === agent.phone ? EMPTY_FORM : previous,
        );
        setSuccessText(`Agent created! Code: ${text(code) || NONE}`);
      },
    },
  );
  const create = () => {
    if (!name || !phone) {
      bvAlert('Error', 'Name and phone are required');
      return;
    }
    // Removes the last success message, so it can't be read as the result of this attempt. It also
    // makes successText change for every new agent, which useStepChange relies on.
    setSuccessText('');
    void creating.run(entries);
  };
  // Must come after all the hooks, because React needs them to run in the same order in each
  // render, open or closed.
  if (!isOpen) return null;
  const field = (key: keyof typeof EMPTY_FORM) => ({
    value: entries[key],
    // Builds on the previous state, so a change to one field can't overwrite a change to another
    // made before the next render.
    onChangeText: (value: string) => setEntries((previous) => ({ ...previous, [key]: value })),
    editable: !creating.busy,
  });
  // A problem takes precedence over an earlier success. The text turns green if it contains
  // 'created', so the success message must keep that word and failure messages must avoid it.
  const result = creating.problem ?? successText;
  return (
    <Card>
      <FiguresHeading title="New Agent" />
      <Field label="Full Name" autoCapitalize="words" {...field('name')} />
      <Field label="Phone (07...)" keyboardType="phone-pad" {...field('phone')} />
      <Field label="National ID" {...field('nationalId')} />
      <Row style={styles.buttons}>
        <Button
          title={creating.busy ? 'Creating...' : 'Create'}
          busy={creating.busy}
          onPress={create}
          style={styles.button}
        />
        <Button title="Cancel" variant="secondary" onPress={onClose} style={styles.button} />
      </Row>
      <LiveRegion>
        {result !== '' && (
          <Text style={[styles.result, result.includes('created') && styles.well]}>{result}</Text>
        )}
      </LiveRegion>
    </Card>
  );
}

/** Finds the new agent if the reply was lost. */
async function findNewAgent({ name, phone }: typeof EMPTY_FORM): Promise<Reply | undefined> {
  // Both phone numbers go through kenyanPhone, so different ways of writing one number can match,
  // and the typed name is trimmed first. A dropped agent with the same details doesn't count. The
  // result is undefined if there is no match.
  const { agents } = requireReply(await api.getAdminAgents());
  return records(agents).find(
    (agent) =>
      agent.status === 'active' &&
      agent.name === name.trim() &&
      kenyanPhone(text(agent.phone)) === kenyanPhone(phone),
  );
}

const styles = StyleSheet.create({
  buttons: { flexWrap: 'wrap', gap: 10, marginTop: 16 },
  button: { flexGrow: 1, flexBasis: 120 },
  result: { marginTop: 12, fontSize: 14, lineHeight: 20, color: colors.red },
  well: { color: colors.greenVal },
});

/*
 * Lets a member save a squad under a name of their choice. The text lives here, while the saving,
 * its progress and its failure live in one action. A missing name is caught before any request,
 * and shows in the same place under the field as a failed one.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { saveSquadName } from '@/member-frame/data/squads';
import { Button, Card, Section } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useAction } from '@/member-frame/kit/useAction';
import { bvAlert } from '@/services/alert';
import { space } from '@/theme/tokens';
import { MAX_LENGTHS } from '@/utils/maxLengths';

/** Saves the squad as a group, with a name that the member chooses. */
export function SaveGroup({ squadId }: { squadId: number }) {
  const [name, setName] = useState('');
  // Kept apart from `saving.problem`, which only a request can set. If both are there, the missing
  // name is shown.
  const [isNameMissing, setNameMissing] = useState(false);
  // Spaces around the name are dropped, so " Quiz Crew " is saved as "Quiz Crew".
  const saving = useAction(() => saveSquadName(squadId, name.trim()), {
    failure: 'Could not save',
    // Shows the name that the save returned and not the text in the field, which may have changed
    // since.
    onDone: (savedName) => bvAlert('Saved!', `Group "${savedName}" saved for future re-invites.`),
  });
  return (
    <Section title="Save This Group" cards>
      <Card>
        <Field
          label="Group name"
          unlabelled
          placeholder="Group name (e.g. Quiz Night Crew)"
          maxLength={MAX_LENGTHS.name}
          style={styles.name}
          value={name}
          error={isNameMissing ? 'Enter a name for this group' : saving.problem}
          onChangeText={(text) => {
            setName(text);
            // Typing clears both problems, since neither has to be true of the new text.
            setNameMissing(false);
            saving.clear();
          }}
        />
        <Button
          title="Save"
          variant="secondary"
          busy={saving.busy}
          onPress={() => (name.trim() ? saving.run() : setNameMissing(true))}
          style={styles.save}
        />
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  name: { marginTop: 0 },
  save: { marginTop: space.md },
});

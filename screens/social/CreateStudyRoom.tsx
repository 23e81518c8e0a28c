/*
 * Collects a name, an optional description and a number of places, and creates a study room from
 * them. The form hook holds the values and drives the whole path: check, send, then the alert
 * whose OK button goes back. Its once settings tell it how to recognise a room that already
 * exists, using the list of study rooms.
 */
import { api } from '@/api/backend';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { bvAlert } from '@/services/alert';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { listStudyRooms } from './studyRooms/records';

const SIZES = [5, 10, 20, 50].map((size) => ({ key: size, label: String(size) }));

/**
 * The size must be one of SIZES, or no pill would match at the start.
 */
const EMPTY = { name: '', about: '', size: 20 };

const createRoom = ({ name, about, size }: typeof EMPTY) =>
  api.createStudyRoom(name, about, undefined, size).then(requireSuccess);

export default function CreateStudyRoomScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const form = useForm({
    name: 'study room',
    lifetime: 'sent',
    whenSent: 'empty',
    initial: EMPTY,
    // Returns false for a named room, and the alert's title and text for a blank one.
    check: ({ name }) => !name && ['Error', 'Give your room a name'],
    send: createRoom,
    alert: 'Error',
    failure: 'Could not create the room',
    once: {
      name: 'study room',
      describe: ({ name }) => [`the study room “${name}”`, 'created'],
      // Narrowed to rooms the member belongs to, so a stranger's room of the same name is no
      // match.
      list: async () => (await listStudyRooms()).filter(({ isMember }) => isMember),
      // An empty object means found and undefined means not found; the name must be exactly equal.
      match: (newEntries, { name }) =>
        newEntries.some((one) => one.name === name) ? {} : undefined,
    },
    onDone: () =>
      bvAlert('Created!', 'Your study room is open. Others can join it now.', [
        { text: 'OK', onPress: onBack },
      ]),
  });
  return (
    <MintPage
      title="New study room"
      subtitle="Study together and chat with each other."
      onBack={onBack}
      footer={<Button title="Create room" busy={form.busy} onPress={form.submit} />}
    >
      <Field
        label="Name"
        placeholder="e.g. KCSE maths revision"
        maxLength={MAX_LENGTHS.name}
        {...form.text('name')}
      />
      <Field
        label="What is it about? (optional)"
        placeholder="e.g. Past papers, one a day"
        maxLength={MAX_LENGTHS.line}
        {...form.text('about')}
      />
      <PillSelector label="Places" options={SIZES} {...form.field('size')} />
    </MintPage>
  );
}

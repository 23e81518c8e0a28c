/*
 * Lets a merchant edit the shop's details and photos and saves them as one action. Typed values
 * live in `details`, while the stored photos on show are worked out on each render from the stored
 * list, the removals and any upload whose outcome is unknown. `save` hands the current values to
 * `saving.run`, which builds the request against the latest shop through `saveRebased`. When the
 * save is done, `onDone` compares the object that was sent with the current `details`, and either
 * asks for a reload or keeps the form open with what was typed meanwhile.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import type { PickedFile } from '@/member-frame/kit/media';
import { Field, PortalNotice, Select, usePhotos } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import type { StoreProfile } from '@/screens/merchant/calls';
import { PartHeading, PinPicker } from '@/screens/merchant/kit';
import { bvAlert } from '@/services/alert';
import { type } from '@/theme/tokens';
import { mayBeDone } from '@/utils/failure';
import { sameContent } from '@/utils/same';
import { ChangeNote } from './ChangeNote';
import {
  type Details,
  detailsOf,
  filterPhotos,
  MAX_PHOTOS,
  type PhotoFilter,
  reviewedChanges,
  valuesOf,
} from './details';
import { StorePhotos } from './StorePhotos';
import { saveRebased } from './saveRebased';

const FORM_NAME = 'your business details';

/**
 * The starting state has no `only` list, meaning that no upload is in doubt. As a constant it also
 * gives the draft below its type, so `only` stays optional.
 */
const NO_LOST_UPLOAD: Pick<PhotoFilter, 'only'> = {};

interface DetailsFormProps {
  store: StoreProfile;
  /** Loads the shop again. */
  onSaved: () => void;
  onBack: () => void;
}

export function DetailsForm({ store, onSaved, onBack }: DetailsFormProps) {
  // Android may close the app while the owner chooses a photo.
  const copyName = 'business details';
  // The first values come from the shop, and every field below edits this one object through
  // `change` with just the part it owns. `forget` is passed on to the save action together with
  // the draft.
  const [details, change, forget] = useFormDraft(FORM_NAME, () => detailsOf(store), {
    copy: copyName,
  });
  // Turns typed details into details that fit a newer copy of the shop, with `store` as the
  // starting point for the comparison.
  const rebase = useRebasedValues(store, detailsOf);
  const picker = usePhotos('Photo not added', MAX_PHOTOS);
  const { photos } = picker;
  // If the reply to new photos was lost, the shop may already have them. `only` are the stored
  // photos to keep, so that the new ones aren't there twice.
  const [lostUpload, setLostUpload] = useFormDraft('lost photos', () => NO_LOST_UPLOAD);
  // A copy taken on the first render: a later `store` prop doesn't change it, and only `onDone`
  // replaces it after a save that sent photos.
  const [storedPhotos, setStoredPhotos] = useState(store.photos);
  // Removing a photo only notes it here. The shop keeps it until the owner saves, because the list
  // travels in `photoFilter`.
  const [removedPhotos, setRemovedPhotos] = useState<readonly string[]>([]);
  // The limit counts only while new photos are picked. Say the shop had A and B, and the reply to
  // adding C was lost: `only` is [A, B]. If the shop now stores A, B and C, the next try keeps A
  // and B and sends C again, so C is there once. With no picked photos left there is nothing to
  // duplicate, so the limit is dropped.
  const only = photos.length > 0 ? lostUpload.only : undefined;
  const photoFilter = { only, gone: removedPhotos };
  const keptPhotos = filterPhotos(storedPhotos, photoFilter);
  const { latitude: lat, longitude: lng } = details;
  // Both coordinates are needed for a pin. They are compared with undefined because 0 is a real
  // latitude, on the equator, and a plain truth test would treat it as not pinned.
  const position = lat === undefined || lng === undefined ? undefined : { lat, lng };
  const changesForReview = reviewedChanges(store, details);
  // Either a new or a removed photo is enough: 0 picked and 1 removed gives 1, so the photos count
  // as changed. Swapping one photo for another gives 2, although the number of photos stays the
  // same.
  const havePhotosChanged = photos.length + removedPhotos.length > 0;
  const isChanged = havePhotosChanged || !sameContent(details, detailsOf(store));
  // Loading the shop again after a save takes a while. Until then, these details count as saved.
  const [savedDetails, setSavedDetails] = useState<Details>();
  // Compared by identity, not by content: the question goes quiet only while `details` is the very
  // object that was saved. `sameContent` alone isn't enough here, as `store` still holds the old
  // values until the reload is in.
  useLeave(isChanged && details !== savedDetails, onBack, { form: FORM_NAME });

  // `filter` and `newPhotos` are left out when only the details changed. Later steps use a missing
  // `newPhotos` to tell such a save from one that touched photos.
  const saving = useAction(
    async (newDetails: Details, filter?: PhotoFilter, newPhotos?: readonly PickedFile[]) => {
      // Brivano may have approved a new name since. Sending the old one would request it again.
      const valuesFor = (latest: StoreProfile) =>
        valuesOf(latest, rebase(latest, newDetails), filter);
      // The error is thrown again after the note is made, so that the action still sees the
      // failure and `onDone` doesn't run. The note is made only if photos were sent and the save
      // may have gone through, since a certain failure can't have stored them.
      const reply = await saveRebased(valuesFor, newPhotos).catch((error) => {
        if (newPhotos?.length && mayBeDone(error)) setLostUpload({ only: keptPhotos });
        throw error;
      });
      // A reply arrived, so no upload is in doubt any more. Leaving the old list in place would
      // hide the photos just stored as soon as the owner picks another one.
      setLostUpload({ only: undefined });
      // What was sent goes along with the reply, because `details` and `photos` may have changed
      // by the time `onDone` runs.
      return { ...reply, newDetails, newPhotos };
    },
    {
      alert: 'Not saved',
      failure: 'Try again.',
      draft: { args: [details], forget },
      once: {
        name: 'store details',
        describe: () => ['the change to your store', 'saved'],
        isHarmless: true,
      },
      // Runs after a successful save, and `sentForReview` decides only which message is shown.
      // What happens to the form depends on whether the owner typed during the save.
      onDone({ store: latest, sentForReview, newDetails, newPhotos }) {
        setSavedDetails(newDetails);
        if (sentForReview) {
          const text = 'Your other changes are live. Brivano will check the rest and let you know.';
          bvAlert('Saved and sent for review', text);
        } else bvAlert('Saved', 'Customers see the changes now.');
        // The same object means that nothing was typed since the save began, so the shop can be
        // loaded again. Otherwise the form stays as it is, and only a save with photos needs its
        // photo state brought up to date.
        if (details === newDetails) onSaved();
        else if (newPhotos) {
          // Keeps what was typed during the save, without uploading the photos again.
          setStoredPhotos(latest.photos);
          // The list just taken from the reply is the new starting point. Old removals would
          // otherwise keep `havePhotosChanged` true and be sent again with the next save.
          setRemovedPhotos([]);
          picker.clearSent(newPhotos);
        }
      },
    },
  );
  // The check for at least one photo applies only if photos changed, so a shop without any can
  // still save its text. Removing the only stored photo without picking another gives 0 + 0 and
  // stops here, while replacing it gives 1 + 0 and is sent.
  const save = () => {
    if (havePhotosChanged && photos.length + keptPhotos.length === 0) {
      bvAlert('Keep one photo', 'Your shop needs at least one photo to stay listed.');
    } else if (havePhotosChanged) {
      void saving.run(details, photoFilter, photos);
    } else void saving.run(details);
  };
  // Even one change that needs review alters the button title and shows the notice that lists
  // those changes.
  const needsReview = changesForReview.length > 0;
  const title = needsReview ? 'Save and send for review' : 'Save changes';
  return (
    <>
      {store.pendingChange && <ChangeNote change={store.pendingChange} />}
      <PartHeading text="Checked by Brivano" />
      <PortalNotice text="Your name, category and location were checked when your shop was approved, so changes to them are reviewed before customers see them." />
      <Field
        label="Business name"
        maxLength={80}
        value={details.name}
        onChangeText={(name) => change({ name })}
      />
      <Select
        label="Category"
        value={details.categoryId}
        options={store.categories.map(({ id, name }) => ({ value: id, label: name }))}
        onChange={(categoryId) => change({ categoryId })}
      />
      <PinPicker
        position={position}
        name={details.name}
        onPin={(pin) => change({ latitude: pin.lat, longitude: pin.lng })}
        openTitle="Move the pin"
        placeholder="Not pinned"
      />
      <Field
        label="Address"
        maxLength={200}
        placeholder="e.g. Ngong Road, Kilimani"
        value={details.address}
        onChangeText={(address) => change({ address })}
      />
      <PartHeading text="Live as soon as you save" />
      <Field
        label="About your business"
        multiline
        maxLength={1000}
        placeholder="What you sell and what customers love about you"
        value={details.about}
        onChangeText={(about) => change({ about })}
      />
      <Field
        label="Shop phone"
        keyboardType="phone-pad"
        placeholder="07XX XXX XXX"
        value={details.phone}
        onChangeText={(phone) => change({ phone })}
      />
      <Text style={styles.photos}>Photos</Text>
      <StorePhotos
        storedPhotos={keptPhotos}
        picker={picker}
        disabled={saving.busy}
        onRemove={(photo) => setRemovedPhotos([...removedPhotos, photo])}
      />
      {needsReview && (
        <PortalNotice
          icon="hourglass-outline"
          text={`Your ${changesForReview.join(', ')} will be sent for review. Everything else goes live now.`}
        />
      )}
      <Button
        title={saving.busy ? 'Saving…' : title}
        busy={saving.busy}
        disabled={!details.name.trim() || picker.busy}
        onPress={save}
        style={styles.save}
      />
    </>
  );
}

const styles = StyleSheet.create({
  photos: { ...type.body, marginVertical: 8, fontWeight: '700' },
  save: { marginTop: 14 },
});

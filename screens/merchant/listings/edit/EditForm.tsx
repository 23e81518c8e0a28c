/*
 * Lets a merchant edit a live listing in two stages, the fields first and then a review of what
 * will change, within one component. The typed entries live in a form draft and the photos in a
 * picker, and the list of changes is worked out from both on each render. Saving reads the latest
 * listing through the stock hook, puts the edits on top of it and sends the result under the key
 * of the running action. A failed save returns to the fields with the entries kept, and a
 * successful one reports it and leaves.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { Button, Heading, Row } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { MAY_BE_SAVED } from '@/member-frame/kit/forms/useRebasedStock';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { InSight } from '@/member-frame/kit/InSight';
import type { PickedFile } from '@/member-frame/kit/media';
import { Notice } from '@/member-frame/kit/Notice';
import { Field, Select, usePhotos } from '@/member-frame/kit/portal';
import { useAction } from '@/member-frame/kit/useAction';
import { type Listing, type WorkspaceMerchant, workspaceApi } from '@/screens/merchant/calls';
import { PartHeading } from '@/screens/merchant/kit';
import { useStock } from '@/screens/merchant/listings/useStock';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import { sameContent } from '@/utils/same';
import { ChangeList } from './ChangeList';
import { changesIn, type Entries, entriesOf, isComplete, offerWarning, valuesOf } from './changes';
import { FulfilmentChoices, PhotoField, PriceFields } from './fields';

const FORM_NAME = 'your listing';

interface EditFormProps {
  merchant: WorkspaceMerchant;
  listing: Listing;
  onBack: () => void;
  /** Opens the listing's own page. */
  onDone: () => void;
}

export function EditForm({ merchant, listing, onBack, onDone }: EditFormProps) {
  // Android may close the app while the camera is open.
  const copyName = `changes to listing ${listing.id}`;
  const [entries, change, forget] = useFormDraft(FORM_NAME, () => entriesOf(listing), {
    copy: copyName,
  });
  const rebase = useRebasedValues(listing, entriesOf);
  const [isReviewing, setReviewing] = useState(false);
  const picker = usePhotos();
  const { photos } = picker;
  const stock = useStock(listing, (left) => change({ left: String(left) }));
  // The stock hook may know a newer count than the loaded listing, and it writes that count into
  // the form through its callback. Comparing with the same count here keeps the update from
  // looking like an edit by the merchant.
  const currentListing = { ...listing, stockQty: stock.left ?? listing.stockQty };
  const changes = changesIn(currentListing, entries, photos.length);
  // Compares the raw entries with a fresh form, not the rows of the review. A listing stored with
  // a low-stock threshold of 0 opens with 5 in the field, which gives a row from 0 to 5 although
  // nobody typed; leaving such a form must not raise a question.
  const hasChanges = photos.length > 0 || !sameContent(entries, entriesOf(currentListing));
  useLeave(hasChanges, onBack, { form: FORM_NAME });
  const saving = useAction(
    (edits: Entries, newPhotos: readonly PickedFile[]) => {
      // Read before the asynchronous work of the stock hook begins, then set again around the
      // request itself, so that saveListing runs under the key of this action. A repeat after a
      // lost reply can then carry the same key.
      const key = currentIdempotencyKey();
      const request = stock.save(async (latest, rebaseStock) => {
        // A field that the merchant left alone goes out with its newest value. If the price was
        // 100 on loading and somebody has made it 150 since, saving a new description sends 150.
        // The stock has its own rebase, because a count is corrected by sales in the meantime.
        const newEntries = { ...rebase(latest, edits), left: String(rebaseStock(edits.left)) };
        // The changes are those the merchant reviewed, so they still tell whether the count was
        // edited, even if rebasing has altered the number.
        const values = valuesOf(listing, newEntries, changes);
        const result = await withIdempotencyKey(key, () =>
          workspaceApi.saveListing(listing.id, values, newPhotos),
        );
        return result.listing;
      });
      // Closing the review brings back the fields, where a refused value can be corrected. The
      // error has to be thrown again, or the action would take the failed save for a success.
      return request.catch((error) => {
        setReviewing(false);
        throw error;
      });
    },
    {
      alert: 'Not saved',
      failure: 'Check the listing and try again.',
      draft: { args: [entries], forget },
      once: {
        name: `edited listing ${listing.id}`,
        describe: () => [`the change to “${listing.name}”`, 'saved'],
        isHarmless: true,
      },
      onDone() {
        bvAlert('Saved', 'Customers see the changes now.');
        onDone();
      },
    },
  );
  const askToDiscard = () => {
    const discardChanges = () => {
      forget();
      onDone();
    };
    // Without a row to lose there is nothing to confirm, so this goes straight back.
    if (changes.length === 0) return onBack();
    bvAlert('Discard your changes?', 'The live listing stays as it is.', [
      { text: 'Keep editing', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: discardChanges },
    ]);
  };

  // The hooks have to stay above this return, since React needs them in the same order on every
  // render. As both stages belong to this component, the entries and picked photos survive going
  // to the review and back.
  if (isReviewing) {
    return (
      <InSight>
        <ChangeList
          changes={changes}
          warning={offerWarning(listing, entries)}
          busy={saving.busy}
          onBack={() => setReviewing(false)}
          onSave={() => void saving.run(entries, photos)}
        />
      </InSight>
    );
  }
  return (
    <>
      <Row style={styles.top}>
        <Heading level={1} style={type.h1}>
          Edit listing
        </Heading>
        <TextLink title="Discard" onPress={askToDiscard} />
      </Row>
      <Notice
        icon="information-circle-outline"
        title="Changes go live when you save"
        text="You'll see exactly what changes before saving."
      />
      <PartHeading text="Product details" />
      <PhotoField picker={picker} photoUrl={listing.photoUrl} />
      <Field
        label="Product name"
        value={entries.name}
        onChangeText={(name) => change({ name })}
        maxLength={80}
        count={`${entries.name.length}/80`}
      />
      <Select
        label="Category"
        required
        value={entries.category}
        options={merchant.itemCategories.map((one) => ({ value: one, label: one }))}
        onChange={(category) => change({ category })}
      />
      <Field
        label="Description"
        multiline
        value={entries.description}
        onChangeText={(description) => change({ description })}
        maxLength={500}
      />
      <PartHeading text="Pricing & stock" />
      <PriceFields entries={entries} isProduct={listing.type === 'product'} change={change} />
      {stock.mayBeSaved && <Text style={type.small}>{MAY_BE_SAVED}</Text>}
      <PartHeading text="Availability" />
      <FulfilmentChoices entries={entries} store={merchant.store} change={change} />
      {changes.length > 0 && <Text style={styles.unsaved}>● Unsaved changes</Text>}
      <Row style={styles.buttons}>
        <Button title="Discard" variant="secondary" onPress={askToDiscard} style={styles.half} />
        <Button
          title="Review changes"
          disabled={changes.length === 0 || !isComplete(entries)}
          onPress={() => setReviewing(true)}
          style={styles.half}
        />
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  top: { justifyContent: 'space-between', marginBottom: 8 },
  half: { flex: 1 },
  unsaved: { marginTop: 14, fontSize: 13, textAlign: 'center', color: c.goldDark },
  buttons: { alignItems: 'stretch', gap: 10, marginTop: 14 },
});

import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '../../../../api/media';
import { Button, Row } from '../../../../member-frame/kit';
import { TextLink } from '../../../../member-frame/kit/forms/TextLink';
import { useTyped } from '../../../../member-frame/kit/forms/useTyped';
import { Notice } from '../../../../member-frame/kit/Notice';
import { Opened } from '../../../../member-frame/kit/Opened';
import { Field, Select, SwitchRow, usePhotos } from '../../../../member-frame/kit/portal';
import { useAction } from '../../../../member-frame/kit/useAction';
import { Picture } from '../../../../platform/Picture';
import { bvAlert } from '../../../../services/alert';
import { c, radius, type } from '../../../../theme/tokens';
import { digits } from '../../../../utils/typed';
import { type Listing, type WorkspaceMerchant, workspaceApi } from '../../calls';
import { Choice, Heading } from '../../kit';
import { ChangeList } from './ChangeList';
import { changesIn, type Entries, entriesOf, isComplete, ontoLive, valuesOf } from './changes';

interface EditFormProps {
  merchant: WorkspaceMerchant;
  listing: Listing;
  onBack: () => void;
  /** To the listing's own page. */
  onDone: () => void;
}

export function EditForm({ merchant, listing, onBack, onDone }: EditFormProps) {
  const [now, setNow, forget] = useTyped(() => entriesOf(listing));
  const [reviewing, setReviewing] = useState(false);
  const picked = usePhotos();
  const { photos } = picked;
  const changes = changesIn(listing, now, photos.length);
  const change = (some: Partial<Entries>) => setNow((before) => ({ ...before, ...some }));
  const saving = useAction(
    async () => {
      try {
        const live = await workspaceApi.listing(listing.id);
        const entries = ontoLive(live, listing, now);
        const values = valuesOf(listing, entries, changes);
        return await workspaceApi.save(listing.id, values, photos);
      } catch (error) {
        setReviewing(false);
        throw error;
      }
    },
    {
      alert: 'Not saved',
      failure: 'Check the listing and try again.',
      done() {
        forget();
        bvAlert('Saved', 'Customers see the changes now.');
        onDone();
      },
    },
  );
  const discard = () => {
    const leave = () => {
      forget();
      onDone();
    };
    if (changes.length === 0) return onBack();
    bvAlert('Discard your changes?', 'The live listing stays as it is.', [
      { text: 'Keep editing', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: leave },
    ]);
  };

  if (reviewing) {
    return (
      <Opened what="changes">
        <ChangeList
          changes={changes}
          busy={saving.busy}
          onBack={() => setReviewing(false)}
          onSave={saving.run}
        />
      </Opened>
    );
  }
  const isProduct = listing.type === 'product';
  const { fulfilPickup, fulfilDelivery } = merchant.store;
  const [cover] = photos;
  return (
    <Opened what="form">
      <Row style={styles.top}>
        <Text role="heading" style={type.h1}>
          Edit listing
        </Text>
        <TextLink title="Discard" onPress={discard} />
      </Row>
      <Notice
        icon="information-circle-outline"
        title="Changes go live when you save"
        text="You'll see exactly what changes before saving."
      />
      <Heading text="Product details" />
      <Row style={styles.photos}>
        <Picture source={cover?.data ?? mediaSource(listing.photoUrl)} style={styles.photo} />
        <View style={styles.change}>
          <Button
            title="Change photo"
            icon="images-outline"
            variant="secondary"
            busy={picked.busy}
            onPress={picked.choose}
          />
          <TextLink title="Take a photo" disabled={picked.busy} onPress={picked.take} />
          <Text style={styles.hint}>
            {`JPG or PNG · max 5 MB${cover ? ' · replaces the current photos' : ''}`}
          </Text>
        </View>
      </Row>
      <Field
        label="Product name"
        value={now.name}
        onChangeText={(name) => change({ name })}
        maxLength={80}
        count={`${now.name.length}/80`}
      />
      <Select
        label="Category"
        required
        value={now.category}
        options={merchant.itemCategories.map((one) => ({ value: one, label: one }))}
        onChange={(category) => change({ category })}
      />
      <Field
        label="Description"
        multiline
        value={now.description}
        onChangeText={(description) => change({ description })}
        maxLength={500}
      />
      <Heading text="Pricing & stock" />
      <Row style={styles.pair}>
        <Field
          label="Price (KSh)"
          keyboardType="decimal-pad"
          value={now.price}
          onChangeText={(typed) => change({ price: typed.replace(/[^\d.]/g, '') })}
          style={styles.half}
        />
        {isProduct && now.tracked && (
          <Field
            label="Stock quantity"
            keyboardType="number-pad"
            value={now.left}
            onChangeText={(typed) => change({ left: digits(typed) })}
            style={styles.half}
          />
        )}
      </Row>
      {isProduct && now.tracked && (
        <Field
          label="Low-stock alert (items)"
          keyboardType="number-pad"
          value={now.alert}
          onChangeText={(typed) => change({ alert: digits(typed) })}
        />
      )}
      {isProduct && (
        <SwitchRow
          label="Track stock"
          on={now.tracked}
          onChange={(tracked) => change({ tracked })}
        />
      )}
      <SwitchRow
        label="Price includes VAT"
        sub={now.vatIncluded ? 'Customers pay the price shown.' : 'Checkout adds VAT at 16%.'}
        on={now.vatIncluded}
        onChange={(vatIncluded) => change({ vatIncluded })}
      />
      <Heading text="Availability" />
      <View style={styles.ways}>
        <Choice
          tile
          many
          icon="bag-handle-outline"
          title="Pickup"
          sub={fulfilPickup ? 'Available for pickup' : 'Off for your store'}
          chosen={now.pickup}
          onPress={() => (fulfilPickup || now.pickup) && change({ pickup: !now.pickup })}
        />
        <Choice
          tile
          many
          icon="bicycle-outline"
          title="Delivery"
          sub={fulfilDelivery ? 'Available for delivery' : 'Off for your store'}
          chosen={now.delivery}
          onPress={() => fulfilDelivery && change({ delivery: !now.delivery })}
        />
      </View>
      {changes.length > 0 && <Text style={styles.unsaved}>● Unsaved changes</Text>}
      <Row style={styles.buttons}>
        <Button title="Discard" variant="secondary" onPress={discard} style={styles.half} />
        <Button
          title="Review changes"
          disabled={changes.length === 0 || !isComplete(now)}
          onPress={() => setReviewing(true)}
          style={styles.half}
        />
      </Row>
    </Opened>
  );
}

const styles = StyleSheet.create({
  top: { justifyContent: 'space-between', marginBottom: 8 },
  photos: { alignItems: 'flex-start', gap: 14, marginBottom: 12 },
  photo: { width: 110, height: 110, borderRadius: radius.md },
  change: { flex: 1 },
  hint: { ...type.small, textAlign: 'center' },
  pair: { alignItems: 'flex-start', gap: 10 },
  half: { flex: 1 },
  ways: { flexDirection: 'row', gap: 12 },
  unsaved: { marginTop: 14, fontSize: 13, textAlign: 'center', color: c.goldDark },
  buttons: { alignItems: 'stretch', gap: 10, marginTop: 14 },
});

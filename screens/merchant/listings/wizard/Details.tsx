/*
 * Collects the type, name, category, description and photos of a listing and stores them on the
 * server before the merchant goes on. What is typed lives in a form draft, and `details` is the
 * trimmed version that is compared and sent. Both ways of saving pass through `save`, which hands
 * over to `useServerDraft` and names what to open with the stored listing. From then on that
 * stored listing, not the prop, is what unsaved changes and the photo requirement are measured
 * against.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { hasSameArgs } from '@/member-frame/kit/once';
import {
  Check,
  Field,
  MerchantHead,
  PortalNotice,
  Select,
  usePhotos,
} from '@/member-frame/kit/portal';
import { type Listing, type WorkspaceMerchant, workspaceApi } from '@/screens/merchant/calls';
import { Choice, PartHeading, StepBar, Tip } from '@/screens/merchant/kit';
import { useServerDraft } from '@/screens/merchant/useServerDraft';
import { bvAlert } from '@/services/alert';
import { type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { DraftLink } from './DraftLink';
import { Photos } from './Photos';

interface DetailsProps {
  merchant: WorkspaceMerchant;
  /** Undefined while the listing is new. */
  listing?: Listing;
  /**
   * Counts only while the listing has no type of its own.
   */
  initialType: string;
  onNavigate: Navigate;
  onBack: () => void;
}

const FORM_NAME = 'your listing';

/**
 * Limits the input and feeds the counter, so the two can't disagree. The counter takes the name as
 * typed, spaces at the ends included: “Fresh oil 1L” shows 12/80.
 */
const MAX_NAME_LENGTH = 80;

/**
 * Brings a stored listing into the same shape as `details`, with an empty category as undefined,
 * so that the two can be compared field by field. A field added to one must be added to the other,
 * or `hasContent` and `rebase` work on unequal shapes.
 */
const detailsOf = ({ type: kind, name, category, description }: Listing) => ({
  type: kind,
  name,
  category: category || undefined,
  description,
});

/** The first step: what the listing is, and its photos. */
export function Details({ merchant, listing, initialType, onNavigate, onBack }: DetailsProps) {
  // With `||` an empty type gives way to `initialType` and an empty category to undefined. The
  // accuracy box starts ticked for a listing that is already stored, while a new one has to be
  // confirmed by hand.
  const createEntries = () => ({
    kind: listing?.type || initialType,
    name: listing?.name ?? '',
    category: listing?.category || undefined,
    description: listing?.description ?? '',
    accurate: Boolean(listing),
  });
  // Android may close the app while the camera is open.
  const copyName = `details of listing ${listing?.id ?? 'new'}`;
  // The id in the copy's name keeps the entries of different listings apart; all new listings
  // share the name ending in “new”.
  const [entries, change, forget] = useFormDraft(FORM_NAME, createEntries, { copy: copyName });
  const { kind, name, category, description, accurate } = entries;
  const picker = usePhotos();
  const { photos } = picker;
  // Trimmed here and not while typing, since a space typed at the end of a word would otherwise
  // vanish before the next word. “ Oil 1L ” is sent as “Oil 1L”.
  const details = { type: kind, name: name.trim(), category, description: description.trim() };
  const rebase = useRebasedValues(listing, detailsOf);
  const saving = useServerDraft(listing, {
    kind: 'listing',
    content: { details, photos },
    forget,
    nameOf: (content) => content.details.name,
    async save(content, id) {
      // An existing listing is read again first, so that `rebase` has its present state to work
      // with as well as the typed values. For a new one the store's terms are added only while
      // there is no id: the first save sends them, and a later save of the same draft spreads
      // `false`, which adds nothing, and so doesn't send them again.
      const values = listing
        ? rebase(await workspaceApi.listing(listing.id), content.details)
        : { ...content.details, ...(id === undefined && termsOf(merchant, content.details.type)) };
      return (await workspaceApi.saveListing(id, values, content.photos)).listing;
    },
    listDrafts: async (content) =>
      (await workspaceApi.listings(content.details.name, 'draft')).listings,
    // A draft is recognised by its details alone; photos take no part.
    hasContent: (draft, content) => hasSameArgs(detailsOf(draft), content.details),
    openDraft: ({ id }) => onNavigate('merchant-listing-new', { itemId: id }),
  });
  // The draft saved from this page comes first, because the prop is still undefined for a new
  // listing.
  const storedListing = saving.savedDraft ?? listing;
  // `details` is already trimmed, so the stored text is trimmed too, or spaces at its ends would
  // look like a change. With nothing stored the comparison is with an empty text, which leaves an
  // untouched new form unchanged.
  const isChanged = (field: 'name' | 'description') =>
    details[field] !== (storedListing?.[field] ?? '').trim();
  const hasUnsaved = photos.length > 0 || isChanged('name') || isChanged('description');
  useLeave(hasUnsaved, onBack, { form: FORM_NAME });
  // A photo that is already stored is enough; none has to be chosen again.
  const hasPhoto = photos.length > 0 || Boolean(storedListing?.photoUrl);
  const isFilled = Boolean(name.trim() && category && description.trim() && accurate);
  const isReady = isFilled && hasPhoto;

  function save(openNextPage: (savedListing: Listing) => void): void {
    // The name is the one thing demanded here, and spaces alone don't count. The button to pricing
    // is held back by `isReady` as well.
    if (!name.trim()) {
      bvAlert('Add a name', 'Customers need to know what this is.');
      return;
    }
    // `photos` is the list from the moment the save began, so `clearSent` is told what was sent
    // and not what was added meanwhile.
    saving.save(openNextPage, () => picker.clearSent(photos));
  }

  return (
    <>
      <StepBar step={1} label="Details" />
      <View style={styles.head}>
        <MerchantHead
          title={listing ? 'Edit listing' : 'Add listing'}
          sub="Tell customers what you're offering."
        />
      </View>
      <PartHeading text="Listing type" />
      <View role="radiogroup" aria-label="Listing type" style={styles.kinds}>
        <Choice
          tile
          icon="cube-outline"
          title="Product"
          sub="A physical item"
          selected={kind === 'product'}
          onPress={() => change({ kind: 'product' })}
        />
        <Choice
          tile
          icon="construct-outline"
          title="Service"
          sub="An appointment or service"
          selected={kind === 'service'}
          onPress={() => change({ kind: 'service' })}
        />
      </View>
      <Card>
        <Field
          label="Listing name"
          required
          value={name}
          onChangeText={(typed) => change({ name: typed })}
          maxLength={MAX_NAME_LENGTH}
          count={`${name.length}/${MAX_NAME_LENGTH}`}
          placeholder="e.g. Fresh cooking oil 1L"
        />
        <Select
          label="Category"
          required
          value={category}
          options={merchant.itemCategories.map((one) => ({ value: one, label: one }))}
          onChange={(chosen) => change({ category: chosen })}
        />
        <Field
          label="Description"
          required
          multiline
          value={description}
          onChangeText={(typed) => change({ description: typed })}
          maxLength={500}
          placeholder="Describe the item, key details and what customers should know"
        />
      </Card>
      <PartHeading text="Photos" />
      <Text style={styles.sub}>Add clear photos that show the item accurately.</Text>
      <Photos
        picker={picker}
        cover={storedListing?.photoUrl}
        storedCount={storedListing?.photoCount ?? 0}
      />
      <Tip text="Use natural light and avoid adding phone numbers or promotional text to photos." />
      <Check
        isOn={accurate}
        label="This listing accurately represents what I sell."
        onPress={() => change({ accurate: !accurate })}
      />
      {/* Unlike the fields, the photo isn't marked as required. */}
      {isFilled && !hasPhoto && (
        <PortalNotice icon="alert-circle-outline" text="Add a photo to continue." />
      )}
      <Row style={styles.next}>
        <Button
          title={saving.busy ? 'Saving…' : 'Continue to pricing'}
          disabled={!isReady || saving.busy}
          onPress={() => save(({ id }) => onNavigate('merchant-listing-pricing', { itemId: id }))}
          style={styles.wide}
        />
      </Row>
      <DraftLink
        status={storedListing?.status}
        isReady={isReady}
        busy={saving.busy}
        isSaved={saving.savedDraft !== undefined}
        onPress={() =>
          save(({ id }) => {
            // A new listing gets its id only by this save, so the page is opened again with it; an
            // existing listing stays where it is.
            if (!listing) onNavigate('merchant-listing-new', { itemId: id });
          })
        }
      />
    </>
  );
}

/** The store's terms, with which a new listing starts. */
const termsOf = ({ store }: WorkspaceMerchant, kind: string) => ({
  fulfil_pickup: store.fulfilPickup,
  fulfil_delivery: store.fulfilDelivery,
  prep_minutes: store.prepMinutes,
  track_stock: kind === 'product',
});

const styles = StyleSheet.create({
  head: { marginTop: 14 },
  kinds: { flexDirection: 'row', gap: 12, marginBottom: 14 },
  sub: { ...type.small, marginTop: -4, marginBottom: 8 },
  next: { marginTop: 10 },
  wide: { flex: 1 },
});

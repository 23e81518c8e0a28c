/*
 * Edits or creates a listing in two steps, product details and then price and offer, and saves
 * both at once. AdminListingForm loads the options and, for an edit, the record; only then does it
 * mount LoadedForm, whose initial values depend on them. Saving an edit works from the latest
 * record, so that sales made while the form was open aren't undone. After a lost reply, the
 * descriptions at the end name the request and let a created listing be found again.
 */
import { type ReactNode, type Ref, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';
import { Async, Button, Screen } from '@/member-frame/kit';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { useRebasedStock } from '@/member-frame/kit/forms/useRebasedStock';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { hasSameArgs, type Once } from '@/member-frame/kit/once';
import { AdminHead, Steps, usePhotos } from '@/member-frame/kit/portal';
import { useAsync } from '@/member-frame/kit/useAsync';
import {
  type AdminListingRecord,
  type AdminOptions,
  adminApi,
  type ListingRow,
} from '@/screens/staff/calls';
import { useAdminRef } from '@/screens/staff/kit/useAdminRef';
import { bvAlert } from '@/services/alert';
import { space } from '@/theme/tokens';
import { messageOf } from '@/utils/failure';
import { number, text } from '@/utils/json';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { amountIn } from '@/utils/typed';
import { Details } from './Details';
import { checkDetails, checkPrice, inputOf, type ListingValues, valuesOf } from './form';
import { Price } from './Price';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/** Creates a listing together with its diamond offer, or edits both. */
export default function AdminListingForm({ params, ...props }: Props) {
  // A missing or zero id becomes undefined, which makes this a new listing: only the options are
  // loaded.
  const itemId = number(params.itemId) || undefined;
  const load = useAsync(
    () => Promise.all([adminApi.options(), itemId ? loadListing(itemId) : undefined]),
    [itemId],
    { neverAgain: true },
  );
  if (load.data) {
    const [options, listing] = load.data;
    // For an edit the record's own merchant wins, so the page can be opened with just an `itemId`.
    const merchant = {
      id: listing?.merchantId ?? number(params.merchantId),
      name: listing?.merchantName ?? text(params.merchantName),
    };
    return <LoadedForm options={options} listing={listing} merchant={merchant} {...props} />;
  }
  return (
    <Page
      isNew={!itemId}
      merchantName={text(params.merchantName)}
      onBack={props.onBack}
      footer={<Button title="Continue" disabled />}
    >
      <Async load={load}>{() => null}</Async>
    </Page>
  );
}

/**
 * Shows the reason in an alert, then throws again so that `useAsync` sees the failure too. Without
 * the second throw, the load would succeed with undefined and open an empty form for a new
 * listing.
 */
async function loadListing(itemId: number): Promise<AdminListingRecord> {
  try {
    return await adminApi.listing(itemId);
  } catch (error) {
    bvAlert('Not loaded', messageOf(error));
    throw error;
  }
}

interface LoadedFormProps extends Omit<Props, 'params'> {
  options: AdminOptions;
  listing: AdminListingRecord | undefined;
  merchant: { id: number; name: string };
}

/**
 * Holds the state of both steps, so that typed values and picked photos stay when staff go back
 * and forth. `stock`, `form` and `adminRef` refer to one another inside callbacks that run later,
 * after all three are set; reading one directly during render, above its declaration, would throw.
 */
function LoadedForm(props: LoadedFormProps) {
  const { options, listing, merchant, onNavigate, onForward, onBack } = props;
  const [step, setStep] = useState(1);
  const picker = usePhotos('Not added');
  const rebase = useRebasedValues(listing, valuesOf);
  // The values of the last save started from this mounted form. It is empty after a restart, when
  // `onDone` falls back to `form.request`.
  const submittedValues = useRef<ListingValues>(undefined);
  const stock = useRebasedStock({
    source: listing,
    read: () => adminApi.listing(listing?.id ?? 0),
    leftOf: ({ stockQty }) => stockQty,
    // Puts the stock that is left into the field. If the field held another amount, say 20 with 17
    // left, staff are taken back to the first step to see it; if the amount is the same, they stay
    // where they are.
    fill(left) {
      // The field is on the first step.
      if (amountIn(form.values.stock) !== left) setStep(1);
      form.change({ stock: String(left) });
    },
  });
  const form = useForm({
    name: 'the listing',
    // Android may close the app while staff choose a photo.
    lifetime: { copy: `listing ${listing?.id ?? 'new'} of merchant ${merchant.id}` },
    initial: valuesOf(listing),
    check: checkPrice,
    async send(values) {
      // Set before anything is awaited, so that `onDone` can compare the values with those of this
      // form.
      submittedValues.current = values;
      // No picked photos means undefined, not an empty list. The array is copied, so that later
      // changes to the picker's list don't reach a save that is under way.
      const photos = picker.photos.length > 0 ? [...picker.photos] : undefined;
      const args = { merchantId: merchant.id, photos };
      // A new listing has no earlier stock to reckon with, so it skips `stock.save`. It carries
      // `adminRef`, which stays the same for every attempt.
      if (!listing) return adminApi.saveListing({ adminRef, ...args, ...inputOf(values) });
      // `latest` is the record to build on, and `rebaseStock` turns the typed amount into one that
      // allows for sales. Opened at 12, typed 20 and now at 9, it gives 17.
      return stock.save((latest, rebaseStock) => {
        // The stock is spread last, so it wins over the one from `rebase`. With tracking off, the
        // second spread adds nothing.
        const newValues = {
          ...rebase(latest, values),
          ...(values.trackStock && { stock: String(rebaseStock(String(amountIn(values.stock)))) }),
        };
        return adminApi.saveListing({ itemId: listing.id, ...args, ...inputOf(newValues, latest) });
      });
    },
    alert: 'Not saved',
    once: listing ? describeEdit(listing) : describeCreation(merchant.id, onNavigate),
    // `id` and `name` come from the reply, while `listing` is still the prop, which tells an edit
    // from a creation.
    onDone: ({ listing: { id, name } }, [values]) => {
      // The listing was created from a form that the member has left, so this form stays open.
      if (!hasSameArgs(values, submittedValues.current ?? form.request)) return;
      if (listing) bvAlert('Saved', `${name} is updated.`);
      onForward(listing ? 'admin-listing' : 'admin-listing-created', { itemId: id });
    },
  });
  // Stands after `useForm` because it needs `form.isChanged`: typed text that was kept gets its
  // earlier reference back.
  const adminRef = useAdminRef('listing', form.isChanged);
  const leave = useLeave(form.isChanged, onBack, { form: form.name });
  const saveTitle = listing ? 'Save changes' : 'Create listing';
  return (
    <Page
      isNew={!listing}
      merchantName={merchant.name}
      step={step}
      scrollRef={form.scrollRef}
      onBack={step === 1 ? leave : () => setStep(1)}
      footer={
        step === 1 ? (
          <Button
            title="Continue"
            icon="arrow-forward"
            onPress={() => form.showProblems(checkDetails(form.values)) || setStep(2)}
          />
        ) : (
          <View style={styles.buttons}>
            <Button
              title="Back"
              variant="secondary"
              disabled={form.busy}
              onPress={() => setStep(1)}
            />
            <Button
              title={form.busy ? 'Saving…' : saveTitle}
              busy={form.busy}
              onPress={form.submit}
              style={styles.save}
            />
          </View>
        )
      }
    >
      {step === 1 ? (
        <Details
          form={form}
          picker={picker}
          options={options}
          cover={listing?.photoUrl}
          mayBeSaved={stock.mayBeSaved}
        />
      ) : (
        <Price form={form} picker={picker} merchantName={merchant.name} cover={listing?.photoUrl} />
      )}
    </Page>
  );
}

type SaveOnce = Once<[ListingValues], { listing: ListingRow; created: boolean }, ListingRow>;

/**
 * Tells how to recognise a created listing when no reply came. It searches the merchant's listings
 * of every status by name, newest first, and takes a new one with the same name. The name is
 * trimmed throughout, so “Soap ” finds “Soap”.
 */
const describeCreation = (merchantId: number, onNavigate: Navigate): SaveOnce => ({
  name: `listing for merchant ${merchantId}`,
  describe: ({ name }) => [`the listing “${name.trim()}”`, 'created'],
  list: async ({ name }) =>
    (await adminApi.listings({ merchantId, q: name.trim(), status: 'all', sort: 'newest' }))
      .listings,
  match(newEntries, { name }) {
    // The search may also return names that merely contain the text, so only an exact match
    // counts.
    const listing = newEntries.find((row) => row.name === name.trim());
    return listing && { listing, created: true };
  },
  awayButton: {
    title: 'Show the listing',
    openPage: ({ listing }) => onNavigate('admin-listing-created', { itemId: listing.id }),
  },
});

/**
 * Has no `list` or `match`, unlike a creation: the listing is known by its id, and there is no
 * second record to look for.
 */
const describeEdit = ({ id, name }: AdminListingRecord): SaveOnce => ({
  name: `changes of listing ${id}`,
  describe: () => [`“${name}”`, 'updated'],
  isHarmless: true,
});

interface PageProps {
  isNew: boolean;
  merchantName: string;
  step?: number;
  onBack: () => void;
  scrollRef?: Ref<ScrollView>;
  footer: ReactNode;
  children: ReactNode;
}

/**
 * The frame for both steps and for the time before the data is there. Without a `step` it shows
 * the first one, so the heading doesn't jump when loading ends.
 */
function Page({ isNew, merchantName, step = 1, onBack, scrollRef, footer, children }: PageProps) {
  const label = step === 1 ? 'Product details' : 'Price & offer';
  return (
    // The key makes each step start at the top.
    <Screen key={step} step={step} onBack={onBack} footer={footer} scrollRef={scrollRef}>
      <AdminHead
        title={isNew ? 'Add listing' : 'Edit listing'}
        sub={merchantName}
        action={<Steps step={step} total={2} label={label} />}
      />
      {children}
    </Screen>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.sm },
  save: { flex: 1 },
});

/*
 * Draws the outcome of an approval from the result passed in the navigation params, without a
 * request of its own. A type guard picks between a short fallback, which leads to the merchant's
 * page, and the full page. The full page passes the same result to the merchant card, the timeline
 * built by `stepsOf`, the published listings and the notices. The access code comes from that
 * result too, so it is gone once the params are.
 */
import { StyleSheet, Text, View } from 'react-native';
import { merchantLook } from '@/member-frame/cards/shopStates';
import { Button, Card, Screen } from '@/member-frame/kit';
import { AdminHead, PortalNotice } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import type { MerchantApprovalResult } from '@/screens/staff/calls';
import { Hero, Timeline } from '@/screens/staff/kit/result';
import { space, type } from '@/theme/tokens';
import { isRecord, number } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { AccessCode } from './AccessCode';
import { ListingLine } from './ListingLine';
import { MerchantCard } from './MerchantCard';

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

/**
 * Shows the result of an approval, which the previous page passes in `params`. The access code
 * can't be loaded again.
 */
export default function AdminMerchantApproved({ params, onNavigate }: Props) {
  // `result` has no usable type until `isResult` has narrowed it, so it is read alone here and
  // taken apart further down.
  const { result } = params;
  // The guard asks for a `merchant` record and a `published` array, which the code below needs for
  // `merchant.id` and `published.map`.
  if (!isResult(result)) {
    // The id has to come from its own param, because without a valid result there is no
    // `merchant.id` to read.
    const merchantId = number(params.merchantId);
    return (
      <Screen>
        <AdminHead title="Merchant approved" />
        <Card>
          <Text style={type.body}>Open the merchant to see its current state.</Text>
        </Card>
        <Button
          title="View merchant"
          onPress={() => onNavigate('admin-merchant', { merchantId })}
        />
      </Screen>
    );
  }
  const { merchant, published, listed, merchantToken, ownerNotified } = result;
  // This affects two notices. With an empty token it brings up the text about the missing access
  // code, and with `ownerNotified` false it hides the text about the failed notification. A first
  // approval with `ownerNotified` false does show that text.
  const wasApprovedBefore = result.already;
  return (
    <Screen>
      <AdminHead />
      <Hero
        icon="shield-checkmark-outline"
        title="Merchant approved"
        status={
          <StatusPill
            {...merchantLook('approved')}
            label={listed ? 'Active · shown to members' : 'Active'}
          />
        }
      />
      <MerchantCard merchant={merchant} />
      <Timeline steps={stepsOf(result)} />
      {published.map((listing) => (
        <ListingLine
          key={listing.id}
          listing={listing}
          onPress={() => onNavigate('admin-listing', { itemId: listing.id })}
        />
      ))}
      {merchantToken !== '' && <AccessCode code={merchantToken} />}
      {wasApprovedBefore && merchantToken === '' && (
        <PortalNotice text="The access code did not arrive. Issue a new one from the back office." />
      )}
      {(ownerNotified || !wasApprovedBefore) && (
        <PortalNotice
          tone="green"
          text={
            ownerNotified
              ? 'The owner has been notified.'
              : 'The owner could not be notified automatically.'
          }
        />
      )}
      <View style={styles.buttons}>
        <Button
          title="View live merchant"
          disabled={!listed}
          onPress={() => onNavigate('community-merchant', { merchantId: merchant.id })}
        />
        <Button
          title="Manage listings"
          variant="secondary"
          onPress={() => {
            // The route params are called `merchantId` and `merchantName`, so the fields are
            // renamed to allow the shorthand below.
            const { id: merchantId, name: merchantName } = merchant;
            onNavigate('admin-listings', { merchantId, merchantName });
          }}
        />
        <Button
          title="Back to merchants"
          variant="secondary"
          onPress={() => onNavigate('admin-merchants')}
        />
      </View>
    </Screen>
  );
}

/** The params can be anything if the screen was opened by a link. */
const isResult = (value: unknown): value is MerchantApprovalResult =>
  isRecord(value) && isRecord(value.merchant) && Array.isArray(value.published);

/**
 * The reason is shown just while the profile is not live, and an empty reason becomes undefined.
 * With `listed` false and no published listings, the three steps are done, not done, not done.
 */
const stepsOf = ({ listed, listedReason, published }: MerchantApprovalResult) => [
  { title: 'Merchant approved', done: true },
  { title: 'Profile live', done: listed, text: (!listed && listedReason) || undefined },
  { title: `${pluralize(published.length, 'listing')} published`, done: published.length > 0 },
];

const styles = StyleSheet.create({ buttons: { gap: space.sm, marginTop: space.sm } });

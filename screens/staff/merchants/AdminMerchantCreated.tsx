/*
 * Loads a merchant by the id in the params and confirms that it was created. `Async` passes the
 * loaded record to the function inside it, which draws the status, the merchant card, a timeline
 * from `stepsOf` and the next actions. As the record is fetched here and not handed over, pulling
 * down refreshes the state shown. The merchant's id and name then go along to the page for a new
 * listing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { merchantLook } from '@/member-frame/cards/shopStates';
import { Async, Button, Screen } from '@/member-frame/kit';
import { AdminHead, PortalNotice } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { type AdminMerchantRecord, adminApi } from '@/screens/staff/calls';
import { Hero, Timeline } from '@/screens/staff/kit/result';
import { space, type } from '@/theme/tokens';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { MerchantCard } from './MerchantCard';

type Props = Pick<ScreenProps, 'params' | 'onNavigate'>;

export default function AdminMerchantCreated({ params, onNavigate }: Props) {
  // The raw param is the dependency and is converted inside the loader, so another merchant in the
  // params starts another load.
  const load = useAsync(() => adminApi.merchant(number(params.merchantId)), [params.merchantId]);
  return (
    <Screen refresh={pullToRefresh(load)}>
      <AdminHead />
      <Async load={load}>
        {(merchant) => (
          <>
            <Hero
              icon="storefront-outline"
              title="Merchant created"
              status={<StatusPill {...merchantLook(merchant.state)} label={merchant.statusLabel} />}
            />
            <MerchantCard merchant={merchant}>
              {merchant.owner.name !== '' && (
                <Text style={type.small}>{`Owner: ${merchant.owner.name}`}</Text>
              )}
            </MerchantCard>
            <Timeline steps={stepsOf(merchant)} />
            <PortalNotice
              tone="green"
              text="You can add listings now. They stay as drafts until the merchant is approved."
            />
            <View style={styles.buttons}>
              <Button
                title="Add first listing"
                icon="add"
                onPress={() => {
                  // Both values go along under the param names that the other merchant pages use
                  // too.
                  const { id: merchantId, name: merchantName } = merchant;
                  onNavigate('admin-listing-new', { merchantId, merchantName });
                }}
              />
              <Button
                title="View merchant"
                variant="secondary"
                onPress={() => onNavigate('admin-merchant', { merchantId: merchant.id })}
              />
              <Button
                title="Back to merchants"
                variant="secondary"
                onPress={() => onNavigate('admin-merchants')}
              />
            </View>
          </>
        )}
      </Async>
    </Screen>
  );
}

/**
 * Review counts as done just in the state `approved`, while going live depends on `isListed`, so
 * an approved merchant can still have its last step open. For example, `pending_review` with
 * `isListed` false gives done, not done with the waiting text, not done. In other states the
 * review step has no text.
 */
const stepsOf = ({ state, isListed }: AdminMerchantRecord) => [
  { title: 'Submitted', done: true },
  {
    title: 'Admin review',
    done: state === 'approved',
    text: state === 'pending_review' ? 'Waiting for a reviewer' : undefined,
  },
  { title: 'Merchant goes live', done: isListed, text: 'Needs a photo and a live offer' },
];

const styles = StyleSheet.create({ buttons: { gap: space.sm, marginTop: space.sm } });

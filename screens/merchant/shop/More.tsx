/*
 * Shows the merchant's menu: a store card, the owner's tools and settings, support links and
 * sign-out. `loadShop` fetches the merchant first and then the store, and `WorkspaceAsync` hands
 * both to `Shop` once they are there. `Shop` decides by role whether `OwnersPart` or a short
 * notice for team members appears, and the parts below it hold no state of their own. Nearly every
 * row leads to another page through `onNavigate`, which is passed down from the top.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { Button, Card, Heading, Row, Screen, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Notice } from '@/member-frame/kit/Notice';
import { openPrintPage } from '@/member-frame/kit/openOutside';
import { dayAndTime, MerchantHead, Panel } from '@/member-frame/kit/portal';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { APP_VERSION } from '@/platform/settings';
import { type StoreProfile, type WorkspaceMerchant, workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant, WorkspaceAsync } from '@/screens/merchant/gate';
import { shareStore } from '@/screens/merchant/shareStore';
import { c, radius, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { Tools } from './Tools';

/**
 * `onLogout` is optional, and without it the sign-out button isn't drawn at all.
 */
interface Props {
  onNavigate: Navigate;
  onLogout?: () => void;
}

/** Everything about the shop that is not daily selling. */
export default function MerchantMore({ onNavigate, onLogout }: Props) {
  // Loads under the key 'merchant-more'. The empty dependency list fits because `loadShop` uses
  // nothing from the props.
  const load = useCached('merchant-more', loadShop, []);
  return (
    <Screen refresh={pullToRefresh(load)}>
      <MerchantHead title="More" sub="Manage your store and merchant account." />
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(data) => <Shop {...data} onNavigate={onNavigate} onLogout={onLogout} />}
      </WorkspaceAsync>
    </Screen>
  );
}

/**
 * The two calls run one after the other on purpose: the first tells whether this member has a shop
 * workspace, and only then is there a store to ask for. A failure in either call rejects the whole
 * load, so the page never gets a merchant without a store.
 */
async function loadShop() {
  const merchant = await orNotMerchant(workspaceApi.dashboard());
  // The marker is returned as it is, not thrown, so `WorkspaceAsync` gets it as a result and can
  // tell it from a failed load. The early return also leaves `merchant` with its full type for the
  // line below.
  if (merchant === NOT_MERCHANT) return merchant;
  // The reply wraps the store in an object, and it is unwrapped here so that the result can be
  // spread straight into the props of `Shop`.
  return { merchant, store: (await workspaceApi.store()).store };
}

/**
 * Extends the page's props, so `onNavigate` is required here too, while `onLogout` stays optional
 * and `OwnersPart` can leave it out.
 */
interface ShopProps extends Props {
  merchant: WorkspaceMerchant;
  store: StoreProfile;
}

/**
 * Lays out the page for both roles. Sharing, security, help and sign-out are the same for
 * everybody, and only the middle part depends on the role.
 */
function Shop({ merchant, store, onNavigate, onLogout }: ShopProps) {
  const { id, code, name } = store;
  // Any role other than 'owner' gets the team notice, so a role added later would see no money or
  // settings here until this line changes.
  const isOwner = merchant.role === 'owner';
  // Built here from the loaded store, so the shared text names the shop: for a shop called Asha it
  // reads "Shop at Asha on Brivano".
  const share = () => shareStore(id, name, `Shop at ${name} on Brivano`);
  return (
    <>
      <StoreCard store={store} onNavigate={onNavigate} />
      {isOwner ? (
        <OwnersPart merchant={merchant} store={store} onNavigate={onNavigate} />
      ) : (
        <Notice
          tone="orange"
          icon="people-outline"
          title="You're on this shop's team"
          text="You can run orders and listings. Money, offers and store settings stay with the owner."
        />
      )}
      <Section cards title="Account & support">
        <Panel>
          <ListRow icon="share-social-outline" title="Share store" onPress={share} />
          <ListRow
            icon="lock-closed-outline"
            title="Security & login"
            onPress={() => onNavigate('change-password')}
          />
          <ListRow
            icon="help-circle-outline"
            title="Help & support"
            onPress={() => onNavigate('support-tickets')}
          />
          <ListRow
            icon="document-text-outline"
            title="Terms & merchant policies"
            onPress={() => onNavigate('terms')}
          />
          <ListRow
            icon="information-circle-outline"
            title="About Brivano"
            onPress={() => onNavigate('about')}
          />
        </Panel>
      </Section>
      <Notice
        icon="swap-horizontal-outline"
        title="Switch to customer mode"
        text="Your merchant workspace stays signed in."
        onPress={() => onNavigate('community-home')}
      />
      {onLogout && (
        <Pressable
          role="button"
          aria-label="Sign out"
          onPress={onLogout}
          style={({ pressed }) => [styles.out, pressed && styles.pressed]}
        >
          <Icon name="log-out-outline" size={20} color={c.red} />
          <Text style={styles.outWord}>Sign out</Text>
        </Pressable>
      )}
      <Text style={styles.footer}>{`Merchant ID ${code} · Brivano v${APP_VERSION}`}</Text>
    </>
  );
}

/**
 * Shows how the shop presents itself, with a button to its public page. The Verified badge and the
 * address appear only if their strings aren't empty. The comparison with '' matters: `verifiedOn
 * && …` would hand the empty string itself to the surrounding View, and React Native accepts text
 * only inside a Text.
 */
function StoreCard({ store, onNavigate }: Pick<ShopProps, 'store' | 'onNavigate'>) {
  // `id` is renamed because the public page expects it as `merchantId`, which lets the button
  // below pass it in short form.
  const { id: merchantId, name, category, address, verifiedOn } = store;
  return (
    <Card>
      <Row style={styles.store}>
        <Initials name={name} size={56} strong />
        <View style={styles.words}>
          <Heading>{name}</Heading>
          {verifiedOn !== '' && (
            <View style={styles.verified}>
              <Icon name="checkmark-circle" size={14} color={c.greenDark} />
              <Text style={styles.verifiedWord}>Verified</Text>
            </View>
          )}
          <Text style={type.small}>{category}</Text>
          {address !== '' && (
            <Row style={styles.address}>
              <Icon name="location-outline" size={14} color={c.muted} />
              <Text numberOfLines={1} style={[type.small, styles.words]}>
                {address}
              </Text>
            </Row>
          )}
        </View>
      </Row>
      <Button
        title="View public store"
        variant="secondary"
        onPress={() => onNavigate('community-merchant', { merchantId })}
      />
    </Card>
  );
}

/**
 * Holds what only the owner gets to see. The two notices at the top don't depend on each other, so
 * a shop with a waiting change and paused payouts shows both, each leading to the page that
 * explains it. The row for the counter QR code is left out when the store has no page to print.
 */
function OwnersPart({ merchant, store, onNavigate }: ShopProps) {
  // `pendingChange` can hold several changes at once. Their labels are joined into one line, so
  // the labels "Name" and "Category" give "Name, Category · sent …" with the time at the end.
  const { pendingChange, payoutHoldUntil, payoutPhoneMasked, openLabel, counterPage } = store;
  // `||` rather than `??`, so that an empty label also becomes "Not set". The same text goes into
  // the row and its accessibility label, which keeps the two from drifting apart.
  const hoursText = openLabel || 'Not set';
  // The prefix is added only if there is a number. With "0700 *** 012" the row reads "M-Pesa 0700
  // *** 012", and without one it reads "Not set" instead of a lone "M-Pesa".
  const payoutText = payoutPhoneMasked ? `M-Pesa ${payoutPhoneMasked}` : 'Not set';
  return (
    <>
      {pendingChange && (
        <Notice
          tone="orange"
          icon="hourglass-outline"
          title="Change waiting for Brivano review"
          text={`${pendingChange.changes.map(({ label }) => label).join(', ')} · sent ${dayAndTime(pendingChange.at)}`}
          onPress={() => onNavigate('merchant-store-details')}
        />
      )}
      {payoutHoldUntil && (
        <Notice
          tone="orange"
          icon="shield-checkmark-outline"
          title="Payouts paused after your number change"
          text={`They start again ${dayAndTime(payoutHoldUntil)}. This protects your earnings if someone else made the change.`}
          onPress={() => onNavigate('merchant-earnings')}
        />
      )}
      <Section title="Business tools">
        <Tools
          walletKes={merchant.walletKes}
          staffCount={store.staffCount}
          onNavigate={onNavigate}
        />
      </Section>
      <Section cards title="Store settings">
        <Panel>
          <ListRow
            icon="storefront-outline"
            title="Business details"
            onPress={() => onNavigate('merchant-store-details')}
          />
          <ListRow
            icon="time-outline"
            title="Store hours"
            value={hoursText}
            accessibilityLabel={`Store hours: ${hoursText}`}
            onPress={() => onNavigate('merchant-store-hours')}
          />
          <ListRow
            icon="bicycle-outline"
            title="Pickup & delivery"
            onPress={() => onNavigate('merchant-store-delivery')}
          />
          <ListRow
            icon="phone-portrait-outline"
            title="Payout method"
            value={payoutText}
            accessibilityLabel={`Payout method: ${payoutText}`}
            onPress={() => onNavigate('merchant-payout-number')}
          />
          {counterPage !== '' && (
            <ListRow
              icon="qr-code-outline"
              title="Counter QR code"
              onPress={() => openPrintPage(counterPage)}
            />
          )}
        </Panel>
      </Section>
    </>
  );
}

/**
 * `words` is used twice: for the column beside the initials and for the address text. Its `flex:
 * 1` limits both to the width left in their row, which is what makes a long address end in dots
 * after one line instead of pushing past the edge of the card.
 */
const styles = StyleSheet.create({
  store: { gap: 14, marginBottom: 14 },
  words: { flex: 1, gap: 2 },
  verified: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  verifiedWord: { fontSize: 12, fontWeight: '700', color: c.greenDark },
  address: { gap: 4 },
  out: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    minHeight: 48,
    marginTop: 8,
  },
  pressed: { opacity: 0.6 },
  outWord: { fontSize: 15, fontWeight: '700', color: c.red },
  footer: { ...type.tiny, marginTop: 12, textAlign: 'center' },
});

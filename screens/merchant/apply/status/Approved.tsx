/*
 * Builds the status page's content for an approved application: a banner, the shop's card, a look
 * at the parts of a shop, and the buttons that lead on. Two facts from the application shape it
 * independently. A suspended shop changes the banner and the card's pill, and a shop that has
 * published nothing gets a notice and a second button.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Row } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { PortalNotice } from '@/member-frame/kit/portal/PortalNotice';
import { Icon, type IconName } from '@/platform/Icon';
import type { MerchantApplication } from '@/screens/merchant/apply/calls';
import { GreenBanner, PausedNotice } from '@/screens/merchant/kit';
import { c, radius, space, type } from '@/theme/tokens';
import { text } from '@/utils/json';
import type { Navigate } from '@/utils/routes';
import { ShopCard } from './ShopCard';

/**
 * These are plain signposts without a press handler. The label doubles as the React key, so it has
 * to stay unique.
 */
const PARTS: [icon: IconName, label: string][] = [
  ['pricetags-outline', 'Listings'],
  ['diamond-outline', 'Offers'],
  ['bag-handle-outline', 'Orders'],
  ['bar-chart-outline', 'Insights'],
];

interface ApprovedProps {
  /**
   * The caller must pass an approved application, because its state is not checked here.
   */
  application: MerchantApplication;
  onNavigate: Navigate;
}

/** Shown once the application is approved, with the next steps in the new shop. */
export function Approved({ application, onNavigate }: ApprovedProps) {
  const name = text(application.values.name);
  // The shop's state is separate from the application's, so an approved application can belong to
  // a suspended shop. The merchant ID and the dashboard button stay visible in that case.
  const isPaused = application.merchantState === 'suspended';
  // Controls both the notice about customers and the button to the first listing, so the two
  // appear and disappear together, even while the shop is paused.
  const isNew = !application.hasPublished;
  return (
    <>
      {isPaused ? (
        <PausedNotice onNavigate={onNavigate} />
      ) : (
        <GreenBanner
          icon={
            <Disc aria-hidden size={56} background={c.white}>
              <Icon name="storefront" size={28} color={c.green} />
            </Disc>
          }
          title="You're approved!"
          text={`${name} is ready to sell on Brivano.`}
        />
      )}
      <ShopCard
        name={name}
        tone={isPaused ? 'warn' : 'good'}
        state={isPaused ? 'Paused' : 'Approved'}
      >
        <Text style={type.small}>{`Merchant ID ${application.merchantCode}`}</Text>
      </ShopCard>
      <Row style={styles.parts}>
        {PARTS.map(([icon, label]) => (
          <View key={label} style={styles.part}>
            <Icon name={icon} size={22} color={c.green} />
            <Text style={styles.word}>{label}</Text>
          </View>
        ))}
      </Row>
      {isNew && (
        <PortalNotice
          icon="eye-off-outline"
          text="Nothing is shown to customers until you publish your first listing."
        />
      )}
      <View style={styles.ways}>
        <Button title="Go to merchant dashboard" onPress={() => onNavigate('merchant-dashboard')} />
        {isNew && (
          <Button
            title="Create first listing"
            variant="secondary"
            onPress={() => onNavigate('merchant-listing-new')}
          />
        )}
      </View>
    </>
  );
}

/**
 * The 40% basis puts two parts in a row: two take 80% plus the gap, and a third would need 120%
 * and wraps. flexGrow then stretches each pair to the full width.
 */
const styles = StyleSheet.create({
  parts: { flexWrap: 'wrap', gap: 10, marginBottom: space.sm },
  part: {
    flexGrow: 1,
    flexBasis: '40%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 10,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  word: { ...type.body, flexShrink: 1, fontWeight: '700' },
  ways: { gap: 10, marginTop: space.sm },
});

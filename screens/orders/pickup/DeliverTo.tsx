/*
 * Collects where an order should be delivered and shows the shop's terms and the fee. The address,
 * area and position are all held by the parent, which passes in values and handlers; `options`
 * decides which inputs appear. Place asks the device for a position and hands it up through
 * `onChange`. The fee and distance are read from the order, never worked out here.
 */
import { StyleSheet, Text } from 'react-native';
import type { FulfilmentOptions, Order } from '@/member-frame/data/orders';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field, type FieldProps } from '@/member-frame/kit/forms/Field';
import { Select, type SelectProps } from '@/member-frame/kit/forms/Select';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { getCoords } from '@/member-frame/kit/location';
import { useAction } from '@/member-frame/kit/useAction';
import { LiveRegionText } from '@/platform/LiveRegion';
import type { Position } from '@/platform/types';
import { c, space, type } from '@/theme/tokens';
import { ksh } from '@/utils/currency';

/**
 * Keyed by the status `getCoords` gives when it has no coordinates. A new failure status needs an
 * entry here, or the error would have no text.
 */
const LOCATION_PROBLEMS = {
  denied: 'Allow location access to use where you are, or pick up from the shop instead.',
  unavailable: 'Your location could not be found. Try again outside, or choose pickup.',
};

interface DeliverToProps {
  order: Order;
  options: FulfilmentOptions;
  address: Omit<FieldProps, 'label'>;
  area: Omit<SelectProps<string>, 'label' | 'options'>;
  place: { value: Position | undefined; onChange: (place: Position) => void };
  /** The fee shown is for the current choice. */
  isPriced: boolean;
}

export function DeliverTo(props: DeliverToProps) {
  const { order, options, address, area, place, isPriced } = props;
  const { areaMode, areas, feeMode, perKm } = options;
  // Shops with named areas need only the Select, unless the fee grows with distance. So areas with
  // a flat fee show no location button, areas with a distance fee and `perKm` of 50 show both
  // inputs, and any other area mode shows the button alone.
  const hasAreas = areaMode === 'areas';
  const { fee } = order.amounts;
  // The parent's props are spread first, so the label, `required` and the other props written
  // after them win. The fee row waits for a priced choice with a place or area; otherwise a fee of
  // 0 would read "Free" before anything was chosen.
  return (
    <Card>
      <Heading>Deliver to</Heading>
      <Field
        {...address}
        label="Address"
        required
        maxLength={200}
        placeholder="Building, street, floor or house number"
        aria-label="Delivery address"
      />
      {hasAreas && (
        <Select
          {...area}
          label="Area"
          required
          options={areas.map((name) => ({ value: name, label: name }))}
        />
      )}
      {(!hasAreas || (feeMode === 'distance' && perKm > 0)) && (
        <Place {...place} distanceKm={order.fulfilment.distanceKm} />
      )}
      <Text style={styles.terms}>{termsOf(order.merchant.name, options)}</Text>
      {isPriced && (place.value || area.value) && (
        <ValueRow label="Delivery fee" value={fee > 0 ? ksh(fee) : 'Free'} strong />
      )}
    </Card>
  );
}

type PlaceProps = DeliverToProps['place'] & { distanceKm?: number };

function Place({ value, onChange, distanceKm }: PlaceProps) {
  // Throwing turns a missing position into a failed action, whose `problem` is shown below the
  // button. `onChange` is then not reached, so a position set earlier stays in place.
  const locating = useAction(async () => {
    const { status, coords } = await getCoords(true);
    if (!coords) throw new Error(LOCATION_PROBLEMS[status]);
    onChange(coords);
  });
  // The wording depends on whether a position is already set. The distance below is compared with
  // undefined, so 0 km is still shown.
  const title = value ? 'Location set · update' : 'Use my current location';
  return (
    <>
      <Button
        title={locating.busy ? 'Finding you…' : title}
        icon="locate-outline"
        variant="secondary"
        busy={locating.busy}
        accessibilityLabel={value ? 'Update my location' : title}
        onPress={locating.run}
        style={styles.place}
      />
      {distanceKm !== undefined && <Text style={styles.distance}>{`${distanceKm} km away`}</Text>}
      {locating.problem && (
        <LiveRegionText urgent style={styles.problem}>
          {locating.problem}
        </LiveRegionText>
      )}
    </>
  );
}

/**
 * Builds the terms sentence. Named areas take precedence over the radius: areas A and B give "to
 * A, B", while a radius of 5 without areas gives "within 5 km of the shop". A radius of 0 or none
 * reads "nearby", and a minimum order of 0 adds no clause.
 */
function termsOf(shop: string, { areaMode, areas, radiusKm, minOrder }: FulfilmentOptions) {
  const distanceText = radiusKm ? `within ${radiusKm} km of the shop` : 'nearby';
  const placeText = areaMode === 'areas' ? `to ${areas.join(', ')}` : distanceText;
  const minimumText = minOrder ? `, for orders of ${ksh(minOrder)} or more` : '';
  return `${shop} delivers ${placeText}${minimumText}. The shop delivers the order itself.`;
}

const styles = StyleSheet.create({
  place: { marginTop: space.md },
  distance: { ...type.small, marginTop: space.xs, textAlign: 'center' },
  problem: { marginTop: space.sm, fontSize: 13, lineHeight: 18, color: c.red },
  terms: { ...type.small, marginVertical: space.md, lineHeight: 18 },
});

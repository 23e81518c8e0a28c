/*
 * Lays out the admin portal components with fixed sample values, from the page head and figures to
 * status pills and a step indicator. The filter is the one piece of state and filters nothing
 * here; it only moves the selection among the chips. The pills take their look from `merchantLook`
 * and `listingLook`, whose results are spread into the props.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { listingLook, merchantLook } from '@/member-frame/cards/shopStates';
import { Button, Row, Section } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import {
  AdminHead,
  dayAndTime,
  PortalNotice,
  StatCard,
  Steps,
  stockText,
} from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { space, type } from '@/theme/tokens';

export function Portal() {
  // Starts on the key of the first option. The options cover counts above zero, a count of 0 and
  // no count, so the chips can be compared in each case.
  const [filter, setFilter] = useState('all');
  // A `label` written after the spread wins over one from the look, and the approved pill appears
  // both with and without it. `frozen` tries a listing status that the look may not know.
  return (
    <Section title="Portal kit">
      <AdminHead
        title="Merchants"
        sub="Applications, listings and payouts of every shop"
        action={<Button title="Add" icon="add" />}
      />
      <Row style={styles.pair}>
        <StatCard icon="storefront-outline" value={128} label="Live shops" onPress={() => {}} />
        <StatCard icon="time-outline" value="1,204,500" label="Waiting for review" tone="amber" />
      </Row>
      <PortalNotice text="Check the registration number against the certificate before you approve." />
      <PortalNotice icon="checkmark-circle-outline" tone="green" text="Saved." />
      <Chips
        value={filter}
        onChange={setFilter}
        options={[
          { key: 'all', label: 'All', count: 128 },
          { key: 'pending', label: 'Pending review', count: 0 },
          { key: 'live', label: 'Live' },
          { key: 'suspended', label: 'Suspended', count: 3 },
        ]}
      />
      <Row style={[styles.wrap, styles.pair]}>
        <StatusPill {...merchantLook('approved')} label="Approved" />
        <StatusPill {...merchantLook('pending_review')} label="Pending review" />
        <StatusPill {...merchantLook('rejected')} label="Rejected" />
        <StatusPill {...merchantLook('approved')} />
        <StatusPill {...listingLook('active')} />
        <StatusPill {...listingLook('paused')} />
        <StatusPill {...listingLook('archived')} />
        <StatusPill {...listingLook('frozen')} label="Not known yet" />
      </Row>
      <Text style={type.small}>{dayAndTime('2026-03-05 14:05:00')}</Text>
      <Text style={type.small}>{stockText('low', 2.5, 'kg')}</Text>
      <Steps step={2} total={3} label="Pricing and stock" />
    </Section>
  );
}

/**
 * The pill row uses `[styles.wrap, styles.pair]`, and the later style wins, so its gap is
 * `space.sm` and not the `space.xs` from `wrap`.
 */
const styles = StyleSheet.create({
  pair: { gap: space.sm, marginBottom: space.sm },
  wrap: { flexWrap: 'wrap', gap: space.xs },
});

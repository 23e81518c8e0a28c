/*
 * Shows one listing as a card in the merchant's list, in two modes. Normally the card is a button
 * with a separate menu button beside it; in select mode it acts as a checkbox and the menu button
 * goes away. The parent owns the selection and decides what a press does, while the row works out
 * its stock warning from the listing alone. Menu actions report back through onChanged.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Tick } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import type { Listing } from '@/screens/merchant/calls';
import { ListingPhoto, ListingStatusPill } from '@/screens/merchant/kit';
import { priceText } from '@/screens/merchant/texts';
import { c, radius, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { useRowMenu } from './useRowMenu';

interface ListingRowProps {
  listing: Listing;
  /** Undefined outside select mode. */
  selected?: boolean;
  /**
   * Called in both modes. The row does not tell them apart here, so the parent must open the
   * listing or toggle it as fits.
   */
  onPress: () => void;
  onNavigate: Navigate;
  onChanged: () => void;
}

/**
 * Relies on stockState alone and does not compare quantities with a threshold.
 */
const isStockLow = ({ stockState }: Listing) => stockState === 'low' || stockState === 'out';

/**
 * Limits the warning to listings that are on sale or may return to it. A draft or archived listing
 * with low stock keeps its ordinary status pill.
 */
const needsRestock = (listing: Listing) =>
  (listing.status === 'active' || listing.status === 'paused') && isStockLow(listing);

export function ListingRow(props: ListingRowProps) {
  const { listing, selected, onPress, onNavigate, onChanged } = props;
  // Hooks must run in the same order on every render, so the menu is prepared in select mode too,
  // although its button is hidden then.
  const openMenu = useRowMenu(listing, onNavigate, onChanged);
  const { name, category, price, photoUrl, status, stockQty, stockState } = listing;
  // Undefined and false mean different things: undefined is outside select mode, and false is a
  // row in select mode that is not ticked. A plain truth test would turn unticked rows back into
  // buttons.
  const isSelecting = selected !== undefined;
  // Services and untracked products show no stock text, because their quantity says nothing about
  // availability.
  const isStockTracked = listing.type === 'product' && listing.trackStock;
  const left = Math.round(stockQty);
  const needsAttention = needsRestock(listing);
  // A draft's hint comes first. Otherwise the note appears only with a stock warning: an active
  // listing with stockState 'low' and stockQty 3 gets the "Needs attention" pill and "Low stock:
  // 3". In the remaining cases the value is false, and no note is drawn.
  const note = status === 'draft' ? 'Continue editing' : needsAttention && `Low stock: ${left}`;
  return (
    <View style={[styles.card, selected && styles.selected]}>
      <Pressable
        role={isSelecting ? 'checkbox' : 'button'}
        aria-checked={selected}
        onPress={onPress}
        style={({ pressed }) => [styles.body, pressed && styles.pressed]}
      >
        {isSelecting && (
          <View accessible aria-label={selected ? 'Selected' : 'Not selected'}>
            <Tick isOn={selected} />
          </View>
        )}
        <ListingPhoto uri={photoUrl} size={64} label={`Photo of ${name}`} />
        <View style={styles.facts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          {category && (
            <Text numberOfLines={1} style={type.small}>
              {category}
            </Text>
          )}
          <Text style={styles.price}>{priceText(price)}</Text>
          {isStockTracked && (
            <Text style={[styles.stock, stockState !== 'ok' && styles.short]}>
              {stockState === 'out' ? 'Out of stock' : `${left} in stock`}
            </Text>
          )}
          {status === 'active' && (
            <Text style={type.small}>
              {`${pluralize(listing.views, 'view')} · ${pluralize(listing.orders, 'order')}`}
            </Text>
          )}
          <View style={styles.state}>
            {needsAttention ? (
              <StatusPill tone="bad" label="Needs attention" />
            ) : (
              <ListingStatusPill status={status} />
            )}
            {note && <Text style={[type.small, needsAttention && styles.short]}>{note}</Text>}
          </View>
        </View>
      </Pressable>
      {!isSelecting && (
        <Pressable
          role="button"
          aria-label={`Actions for ${name}`}
          onPress={openMenu}
          style={({ pressed }) => [styles.menu, pressed && styles.pressed]}
        >
          <Icon name="ellipsis-vertical" size={20} color={c.textSoft} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * The border changes colour when selected but keeps its width, so ticking a row does not shift the
 * list. The short style follows the base text style in its arrays, because the later colour wins.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    marginBottom: 10,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  selected: { borderColor: c.green, backgroundColor: c.greenSoft },
  body: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, padding: 12 },
  pressed: { opacity: 0.7 },
  facts: { flex: 1, gap: 2 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  price: { fontSize: 15, fontWeight: '800', color: c.text },
  stock: { fontSize: 13, fontWeight: '600', color: c.green },
  short: { color: c.red },
  state: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: 8,
    rowGap: 4,
    marginTop: 4,
  },
  menu: { width: 44, alignItems: 'center', justifyContent: 'center' },
});

/*
 * Offers shortcuts to common staff tasks as a grid of pressable tiles. Each tile only navigates;
 * the work itself happens on the screen it opens. "Review merchants" sends the same pending status
 * as the merchants row in `Attention`, so both open the same filtered list.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

export function QuickActions({ onNavigate }: { onNavigate: Navigate }) {
  return (
    <View style={styles.tiles}>
      <Tile
        icon="storefront-outline"
        label="Add merchant"
        onPress={() => onNavigate('admin-merchant-new')}
      />
      <Tile
        icon="pricetag-outline"
        label="Add listing"
        onPress={() => onNavigate('admin-listings')}
      />
      <Tile
        icon="checkmark-done-outline"
        label="Review merchants"
        onPress={() => onNavigate('admin-merchants', { status: 'pending' })}
      />
      <Tile icon="cube-outline" label="View orders" onPress={() => onNavigate('admin-orders')} />
    </View>
  );
}

interface TileProps {
  icon: IconName;
  label: string;
  onPress: () => void;
}

function Tile({ icon, label, onPress }: TileProps) {
  return (
    <Card onPress={onPress} accessibilityLabel={label} style={styles.tile}>
      <Icon name={icon} size={24} color={c.green} />
      <Text style={styles.label}>{label}</Text>
    </Card>
  );
}

/**
 * A basis of 45% puts two tiles on a line, as a third would need 135%, and `flexGrow` then widens
 * them to fill it. The gap already separates the lines, hence no bottom margin on the tile.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: { flexGrow: 1, flexBasis: '45%', gap: 10, marginBottom: 0 },
  label: { fontSize: 15, fontWeight: '700', color: c.text },
});

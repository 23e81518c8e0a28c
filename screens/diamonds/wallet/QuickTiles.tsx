/*
 * Renders a row of shortcuts from the wallet to other screens, each of which only calls `go` with
 * a route name.
 */
import { StyleSheet, View } from 'react-native';
import { QuickTile } from '@/member-frame/kit/QuickTile';
import { V1_TRANSFERS_ENABLED } from '@/theme/flags';
import type { Navigate } from '@/utils/routes';

export function QuickTiles({ go }: { go: Navigate }) {
  // The tile for sending depends on the same flag as the send button in the wallet's banner, so
  // both entrances appear and vanish together. Without it the row holds two tiles.
  return (
    <View style={styles.row}>
      <QuickTile
        icon="help-circle-outline"
        label="Play quizzes"
        note="Earn diamonds"
        onPress={() => go('community-quizzes')}
      />
      <QuickTile
        icon="storefront-outline"
        label="Find merchants"
        note="Use diamonds"
        onPress={() => go('community-merchants')}
      />
      {V1_TRANSFERS_ENABLED && (
        <QuickTile
          icon="paper-plane-outline"
          label="Send diamonds"
          note="To a member"
          onPress={() => go('community-send-diamonds')}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8, marginTop: 12, marginBottom: 28 },
});

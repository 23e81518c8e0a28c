/*
 * Lists the two kinds of work waiting for staff, flagged accounts and open reports, each as a row
 * that opens the screen where it is handled. The counts come from the parent, and both rows stay
 * in place at zero.
 */
import { StyleSheet } from 'react-native';
import { Card } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { c } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';

const RED = { ink: c.red, tile: c.redSoft };

interface AttentionProps {
  flaggedCount: number;
  /**
   * Reports that are still open, whenever they were made; the count of reports in the chosen
   * period is a different figure.
   */
  reportCount: number;
  go: Navigate;
}

/** The flags and reports that staff have to deal with. */
export function Attention({ flaggedCount, reportCount, go }: AttentionProps) {
  return (
    <Card style={styles.panel}>
      <ListRow
        look={RED}
        icon="warning-outline"
        title={pluralize(flaggedCount, 'flagged account')}
        text="Possible spam, abuse or duplicate accounts"
        value="Review"
        onPress={() => go('admin-users', { filter: 'flagged' })}
      />
      <ListRow
        look={RED}
        icon="flag-outline"
        title={pluralize(reportCount, 'open report')}
        text="Waiting for moderation"
        value="Open"
        last
        onPress={() => go('admin-reports')}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ panel: { marginBottom: 0, paddingVertical: 4 } });

import { StyleSheet, Text, View } from 'react-native';
import { Card } from '../../../member-frame/kit';
import { Icon, type IconName } from '../../../platform/Icon';
import { Touch } from '../../../platform/Touch';
import { c, radius, space, type } from '../../../theme/tokens';
import { counting } from '../../../utils/counting';
import type { Navigate } from '../../../utils/routes';

interface AttentionProps {
  flagged: number;
  reports: number;
  go: Navigate;
}

/** What waits for staff to judge. */
export function Attention({ flagged, reports, go }: AttentionProps) {
  return (
    <Card style={styles.panel}>
      <Line
        icon="warning-outline"
        title={counting(flagged, 'flagged account')}
        sub="Possible spam, abuse or duplicate accounts"
        call="Review"
        onPress={() => go('admin-users', { filter: 'flagged' })}
      />
      <Line
        icon="flag-outline"
        title={counting(reports, 'open report')}
        sub="Waiting for moderation"
        call="Open"
        onPress={() => go('admin-reports')}
      />
    </Card>
  );
}

interface LineProps {
  icon: IconName;
  title: string;
  sub: string;
  call: string;
  onPress: () => void;
}

function Line({ icon, title, sub, call, onPress }: LineProps) {
  return (
    <Touch
      role="button"
      aria-label={`${title}. ${sub}. ${call}`}
      onPress={onPress}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={c.red} />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={type.small}>{sub}</Text>
      </View>
      <Text style={styles.call}>{call}</Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  panel: { marginBottom: 0, paddingVertical: 4 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingVertical: space.sm,
  },
  pressed: { opacity: 0.7 },
  words: { flex: 1, gap: 2 },
  title: { fontSize: 15, fontWeight: '700', color: c.text },
  call: {
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: c.green,
    borderRadius: radius.pill,
    fontSize: 13,
    fontWeight: '700',
    color: c.greenDark,
  },
});

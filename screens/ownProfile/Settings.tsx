import { StyleSheet, Text, View } from 'react-native';
import { listBlocks } from '../../api/chat';
import { Card, Heading, Screen, Toggle } from '../../member-frame/kit';
import { Disc } from '../../member-frame/kit/Disc';
import { inWords } from '../../member-frame/kit/errorText';
import { ListRow } from '../../member-frame/kit/ListRow';
import { Problem } from '../../member-frame/kit/Problem';
import { useAsync } from '../../member-frame/kit/useAsync';
import { Icon } from '../../platform/Icon';
import { c, type } from '../../theme/tokens';
import { lookUp } from '../../utils/lookUp';
import type { ScreenProps } from '../../utils/routes';
import { CHOICES, GROUPS, nextChoice, type SettingRow } from './settings/rows';
import { useSettings } from './settings/useSettings';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Who can find, see and write to the member. Each change is saved immediately. */
export default function CommunitySettings({ onNavigate, onBack }: Props) {
  const { load, settings, apply } = useSettings();
  const blocks = useAsync(listBlocks, []);

  function draw(row: SettingRow) {
    const { icon, label, line } = row;
    const look = { icon, title: label, text: line, accessibilityLabel: label };
    if ('toggle' in row) {
      return (
        <ListRow
          key={label}
          {...look}
          control={
            <Toggle
              accessibilityLabel={label}
              value={Boolean(settings?.[row.toggle])}
              disabled={!settings}
              onChange={(isOn) => void apply({ [row.toggle]: isOn })}
            />
          }
        />
      );
    }
    if ('choice' in row) {
      const current = settings?.[row.choice];
      const change = () => void apply({ [row.choice]: nextChoice(row.choice, current) });
      const value = lookUp(CHOICES[row.choice], current ?? '') ?? current;
      return <ListRow key={label} {...look} value={value} onPress={change} />;
    }
    const { to, danger } = row;
    const count = to === 'community-blocked' ? blocks.data?.length.toString() : undefined;
    return (
      <ListRow key={label} {...look} value={count} danger={danger} onPress={() => onNavigate(to)} />
    );
  }

  return (
    <Screen
      title="Chat & Discovery Settings"
      sub="Control your experience. Connect on your terms."
      onBack={onBack}
    >
      {load.error && (
        <Problem
          text={`Your settings could not be loaded. ${inWords(load.error)}`}
          onRetry={load.reload}
        />
      )}
      {GROUPS.map(({ icon, title, line, rows }) => (
        <Card key={title}>
          <View style={styles.head}>
            <Disc size={42}>
              <Icon name={icon} size={21} color={c.green} />
            </Disc>
            <View style={styles.words}>
              <Heading>{title}</Heading>
              <Text style={type.small}>{line}</Text>
            </View>
          </View>
          {rows.map(draw)}
        </Card>
      ))}
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 12 },
  words: { flex: 1 },
});

/*
 * Draws the settings page from the GROUPS table, one card per group and one row per entry. Values
 * come from useSettings, which already merges in changes that are still being saved, so a row
 * shows a press before the server has answered. renderRow picks the kind of row, and its handlers
 * send a one-key change back through applyChange. If loading fails, the problem with its retry
 * button appears above the cards, which are still drawn.
 */
import { StyleSheet, Text, View } from 'react-native';
import { listBlocks } from '@/api/chat';
import { Card, Heading, Screen, Toggle } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { toMemberText } from '@/member-frame/kit/errorText';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Problem } from '@/member-frame/kit/Problem';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';
import { CHOICES, GROUPS, nextChoice, type SettingRow } from './settings/rows';
import { useSettings } from './settings/useSettings';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Who can find, see and write to the member. Each change is saved immediately. */
export default function CommunitySettings({ onNavigate, onBack }: Props) {
  // Undefined until the first load succeeds. Until then the toggles are disabled, and applyChange
  // returns without sending anything if a choice row is pressed.
  const { load, settings, applyChange } = useSettings();
  const blocks = useAsync(listBlocks, []);

  // The kind of row follows from which key it has. After the toggle and choice checks have
  // returned, TypeScript knows that only a row with `to` is left.
  function renderRow(row: SettingRow) {
    const { icon, label, description } = row;
    const props = { icon, title: label, text: description, accessibilityLabel: label };
    if ('toggle' in row) {
      return (
        <ListRow
          key={label}
          {...props}
          control={
            <Toggle
              accessibilityLabel={label}
              value={Boolean(settings?.[row.toggle])}
              disabled={!settings}
              onChange={(isOn) => void applyChange({ [row.toggle]: isOn })}
            />
          }
        />
      );
    }
    if ('choice' in row) {
      const current = settings?.[row.choice];
      const selectNext = () => void applyChange({ [row.choice]: nextChoice(row.choice, current) });
      // A value that CHOICES doesn't list is shown as the server sent it, and the next press moves
      // on to the first option.
      const value = lookUp(CHOICES[row.choice], current ?? '') ?? current;
      return <ListRow key={label} {...props} value={value} onPress={selectNext} />;
    }
    const { to, danger } = row;
    // Stays undefined until the blocks have loaded, so that the row shows no count rather than a
    // false 0. An empty list does give "0".
    const count = to === 'community-blocked' ? blocks.data?.length.toString() : undefined;
    return (
      <ListRow
        key={label}
        {...props}
        value={count}
        danger={danger}
        onPress={() => onNavigate(to)}
      />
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
          text={`Your settings could not be loaded. ${toMemberText(load.error)}`}
          onRetry={load.reload}
        />
      )}
      {GROUPS.map(({ icon, title, description, rows }) => (
        <Card key={title}>
          <View style={styles.head}>
            <Disc size={42}>
              <Icon name={icon} size={21} color={c.green} />
            </Disc>
            <View style={styles.words}>
              <Heading>{title}</Heading>
              <Text style={type.small}>{description}</Text>
            </View>
          </View>
          {rows.map(renderRow)}
        </Card>
      ))}
    </Screen>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 12 },
  words: { flex: 1 },
});

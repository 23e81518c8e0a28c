/*
 * Draws a row of chips for choosing one interest, with `All` in front and `More` at the end. The
 * selection belongs to the caller: a press only reports a label, and the chips follow the
 * `interest` that comes back.
 */
import { StyleSheet } from 'react-native';
import type { CommunityInterest } from '@/member-frame/data/interests';
import { useMetrics } from '@/member-frame/kit/metrics';
import { Strip } from '@/member-frame/kit/Strip';
import { TabChip } from '@/member-frame/kit/TabChip';

interface InterestsProps {
  interests: CommunityInterest[];
  /** The selected label. Empty for all interests. */
  interest: string;
  /**
   * Receives an empty string when `All` is pressed.
   */
  onChoose: (label: string) => void;
  onMore: () => void;
}

/** Shows the first few interests as filters for the people below. */
export function Interests({ interests, interest, onChoose, onMore }: InterestsProps) {
  const { gutter, gap } = useMetrics();
  // Only the first six interests get a chip. If the selected one comes later in the list, no chip
  // is shown as on, not even `All`.
  return (
    <Strip role="tablist" gap={gap} gutter={gutter} style={styles.row}>
      <TabChip
        label="All"
        icon="grid-outline"
        isOn={interest === ''}
        onPress={() => onChoose('')}
      />
      {interests.slice(0, 6).map(({ id, label }) => (
        <TabChip key={id} label={label} isOn={label === interest} onPress={() => onChoose(label)} />
      ))}
      <TabChip label="More" endIcon="chevron-down" onPress={onMore} />
    </Strip>
  );
}

const styles = StyleSheet.create({ row: { marginVertical: 14 } });

/*
 * Shows four tiles that lead to the owner's pages for insights, payouts, the business profile and
 * staff. Tools fixes the texts and targets and fills in the balance and the number of people; Tool
 * draws one tile and reports the press.
 */
import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import type { IconName } from '@/platform/Icon';
import { IconDisc } from '@/screens/merchant/kit';
import { balanceText } from '@/screens/merchant/texts';
import { c, radius, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';

interface ToolsProps {
  /**
   * May be missing; it goes to balanceText as it is, so that function decides what a missing
   * balance looks like.
   */
  walletKes?: number;
  staffCount: number;
  onNavigate: Navigate;
}

/** Links to the pages with which the owner runs the business. */
export const Tools = ({ walletKes, staffCount, onNavigate }: ToolsProps) => (
  <View style={styles.tools}>
    <Tool
      icon="bar-chart-outline"
      title="Insights"
      sub="Sales & customers"
      onPress={() => onNavigate('merchant-insights')}
    />
    <Tool
      icon="wallet-outline"
      title="Payouts"
      sub={`${balanceText(walletKes)} available`}
      onPress={() => onNavigate('merchant-earnings')}
    />
    <Tool
      icon="storefront-outline"
      title="Business profile"
      sub="Public store details"
      onPress={() => onNavigate('merchant-store-details')}
    />
    <Tool
      icon="people-outline"
      title="Staff & access"
      sub={pluralize(staffCount, 'person', 'people')}
      onPress={() => onNavigate('merchant-staff')}
    />
  </View>
);

interface ToolProps {
  icon: IconName;
  title: string;
  sub: string;
  onPress: () => void;
}

/**
 * The label joins both texts, so a screen reader says “Insights. Sales & customers” as one button.
 * Tests find the tiles by this label, so changing a title or `sub` changes what they must look
 * for.
 */
const Tool = ({ icon, title, sub, onPress }: ToolProps) => (
  <MaybeButton
    label={`${title}. ${sub}`}
    onPress={onPress}
    pressedOpacity={0.75}
    style={styles.tool}
  >
    <IconDisc icon={icon} />
    <Text style={styles.title}>{title}</Text>
    <Text numberOfLines={2} style={type.small}>
      {sub}
    </Text>
  </MaybeButton>
);

/**
 * A basis of 45% leaves room for the gap between two tiles, and growing fills up the rest of the
 * row.
 */
const styles = StyleSheet.create({
  tools: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  // Two in a row, unless the text needs more space.
  tool: {
    flexGrow: 1,
    flexBasis: '45%',
    gap: 4,
    padding: 12,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  title: { ...type.body, marginTop: 4, fontWeight: '700' },
});

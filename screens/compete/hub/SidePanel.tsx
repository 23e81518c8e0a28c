/*
 * Lists the entry rules, the fairness promise and where winnings go, with a link to the wallet.
 * The entry range is the one figure taken from the hub data; the rest is fixed text.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { CardHeading } from '@/member-frame/kit/mint/hub';
import { colors, mintType } from '@/theme/colors';
import type { ViewProps } from './views';

/** The rules that apply in every view, beside or below it. */
export default function SidePanel({ hub, onNavigate: go }: Pick<ViewProps, 'hub' | 'onNavigate'>) {
  // The diamonds and the pool split are typed in, not derived. The range of 1 to 4 matches the
  // rewards offered with the duel stakes, and the split is also spelled out in the pool payment
  // sheet, so a change to either has to be made in those places too.
  return (
    <>
      <Card>
        <CardHeading title="Entry rules" />
        <ValueRow label="Entry range" value={hub.entryRange} />
        <ValueRow label="Diamonds per correct" value="1◇ – 4◇" color={colors.blueVal} />
        <ValueRow label="Pool split" value="50 / 30 / 20" color={colors.greenVal} />
      </Card>
      <Card>
        <CardHeading title="Skill, not chance" />
        <Text style={styles.text}>
          Every tasker in a pool answers the same questions in the same order. No random draws, no
          house edge, no bonus for spending more — the only variable is what you know and how fast
          you answer it.
        </Text>
      </Card>
      <Card>
        <CardHeading title="Where winnings land" />
        <Text style={styles.text}>
          Pool and duel winnings go to <Text style={styles.strong}>Pool Winnings</Text>, which is
          withdrawable with no unlock threshold. Entry fees come out of My Deposits and are spent
          the moment the round is created.
        </Text>
        <TextLink title="Open wallet →" onPress={() => go('wallet')} />
      </Card>
    </>
  );
}

/**
 * The emphasised words sit in a Text nested in another, which inherits the outer font, so only
 * weight and colour need setting.
 */
const styles = StyleSheet.create({
  text: mintType.body,
  strong: { fontWeight: '800', color: colors.text1 },
});

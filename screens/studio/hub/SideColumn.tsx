/*
 * Draws a stack of cards from the `hub` object that it is given, so it shows the same figures as
 * the views next to it. The figures come from `hub.stats`, while the code comes from `hub.code`,
 * which can be known earlier because it falls back to the one in the header. The wallet card is
 * fixed text, and its link passes the move to another screen to `onNavigate`.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { placeholderFor } from '@/member-frame/kit/Loaded';
import { CardHeading } from '@/member-frame/kit/mint/hub';
import { CopyLink } from '@/screens/studio/cards/CodeNote';
import { POST_LINK_HINT } from '@/screens/studio/ownCode';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { type ViewProps, WIDE } from './views';

/**
 * Beside or below each view: the code, this month's figures, and which wallets the money goes into.
 */
export function SideColumn({ hub, onNavigate }: Pick<ViewProps, 'hub' | 'onNavigate'>) {
  const { fmtWalletUSD } = useMoney();
  // Compared on each render, so the large code comes and goes when the page width crosses `WIDE`.
  const isWide = usePageWidth() >= WIDE;
  const { data: stats } = hub.stats;
  // Stands in for a missing value only: `??` lets a real 0 through, so 0 clips show as "0".
  // Challenge pay checks `stats` as a whole instead, because the amount has to exist before it can
  // be formatted.
  const placeholder = placeholderFor(hub.stats);
  return (
    <>
      {isWide && hub.code !== '' && <LargeCode code={hub.code} />}
      <Card>
        <CardHeading title="This month" />
        <ValueRow label="Clips published" value={String(stats?.clips ?? placeholder)} />
        <ValueRow
          label="Taskers brought"
          value={String(stats?.taskers ?? placeholder)}
          color={colors.purpleSub}
        />
        <ValueRow
          label="Challenge pay"
          value={stats ? fmtWalletUSD(stats.earnings) : placeholder}
          color={colors.greenVal}
        />
        <ValueRow label="Gold" value={String(stats?.gold ?? placeholder)} color={colors.goldVal} />
      </Card>
      <Card>
        <CardHeading title="Where creator money lands" />
        <Text style={styles.text}>
          Clip payouts go to your Creator Wallet, which unlocks for withdrawal at $100.00. Contest
          prizes go to Task Earnings, which unlock at $40.00. Gold from challenges is not cashable
          -- it buys power-ups and cosmetics.
        </Text>
        <TextLink title="Open wallet" onPress={() => onNavigate('wallet')} />
      </Card>
    </>
  );
}

/**
 * Expects a code that isn't empty, which `SideColumn` checks before it renders this. The code is
 * selectable, so a member can also copy it by hand, without the link.
 */
function LargeCode({ code }: { code: string }) {
  return (
    <Card>
      <Text style={styles.label}>YOUR REFERRAL CODE</Text>
      <Text selectable style={styles.code}>
        {code}
      </Text>
      <Text style={styles.text}>{`Shown under your videos in the feed. ${POST_LINK_HINT}`}</Text>
      <CopyLink code={code} style={styles.button} />
    </Card>
  );
}

const styles = StyleSheet.create({
  text: mintType.body,
  label: { fontSize: 12, fontWeight: '700', color: colors.text2 },
  button: { marginTop: 12 },
  code: { marginVertical: 6, fontSize: 28, fontWeight: '800', color: colors.greenVal },
});

import { StyleSheet, Text } from 'react-native';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Async, Button, Card, Heading, Row } from '@/member-frame/kit';
import { copyText } from '@/member-frame/kit/copy';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Steps } from '@/member-frame/kit/mint/Steps';
import { offerToShare } from '@/member-frame/kit/share';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { Nudge } from './referral/Nudge';
import { reportCopy, useReferrals } from './referral/referrals';

const STEPS = [
  'Share your referral link with friends',
  'They sign up and play their first quiz',
  'You earn rewards automatically',
];

const SHARE_BUTTONS = [
  ['WhatsApp', colors.mpesa],
  ['Tweet', colors.blueVal],
  ['Share', colors.purple],
] as const;

async function copyLink(link: string) {
  const isCopied = await copyText(link, 'Copied!', 'Referral link copied to clipboard');
  if (isCopied) reportCopy();
}

export default function ReferralScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const load = useReferrals();
  return (
    <MintPage onBack={onBack} backLabel="Back" refresh={pullToRefresh(load)}>
      <Async
        load={load}
        loadingText="Loading referral stats..."
        failure={{ retryTitle: 'Try Again' }}
      >
        {(referrals) => {
          const { friendCount, earnings } = referrals;
          const link = referrals.link || referralLink('/play');
          const share = () =>
            offerToShare({ message: `Join Brivano and earn rewards by playing quizzes! ${link}` });
          return (
            <>
              <Headline
                symbol="👥"
                title="Refer & Earn"
                text="Invite friends and earn rewards when they play"
              />
              <Row style={styles.figures}>
                <Figure label="FRIENDS REFERRED" value={formatWhole(friendCount)} />
                <Figure label="PROMO EARNED" value={formatWhole(earnings)} color={colors.goldVal} />
              </Row>
              <Card>
                <Heading style={styles.title}>Your referral link</Heading>
                <Text style={styles.text}>
                  Share your link and earn Gold when your friends sign up and play.
                </Text>
                <Row style={styles.row}>
                  <Text numberOfLines={1} style={styles.link}>
                    {link}
                  </Text>
                  <Button title="Copy" variant="secondary" onPress={() => copyLink(link)} />
                </Row>
                <Row style={styles.row}>
                  {SHARE_BUTTONS.map(([title, color]) => (
                    <Button
                      key={title}
                      title={title}
                      color={color}
                      style={styles.place}
                      onPress={share}
                    />
                  ))}
                </Row>
              </Card>
              {friendCount === 0 && (
                <Nudge
                  symbol="🎯"
                  title="No referrals yet"
                  text="Share your link above to start earning rewards!"
                />
              )}
              <Steps steps={STEPS} />
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  figures: { gap: 10, marginBottom: 14 },
  title: mintType.h3,
  text: { ...mintType.body, marginTop: 4 },
  row: { gap: 8, marginTop: 12 },
  link: { flex: 1, minWidth: 0, fontSize: 15, color: colors.text1 },
  place: { flexGrow: 1, flexShrink: 1, paddingHorizontal: 4 },
});

import { StyleSheet, Text } from 'react-native';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Async, Button, Card, Row } from '@/member-frame/kit';
import { useCopied } from '@/member-frame/kit/copy';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Steps } from '@/member-frame/kit/mint/Steps';
import { offerToShare } from '@/member-frame/kit/share';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { Nudge } from './referral/Nudge';
import { reportCopy, useReferrals } from './referral/referrals';

const STEPS = [
  'Share your referral link with friends',
  'They sign up and play their first quiz',
  'You earn Gold — use them to boost your profile for tasks',
];

export default function ReferEarnScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const load = useReferrals();
  const clipboard = useCopied(2000);
  return (
    <MintPage onBack={onBack} backLabel="Back" refresh={pullToRefresh(load)}>
      <Async load={load} loadingText="Loading referral stats...">
        {(referrals) => {
          const { link, signupCount, earnings } = referrals;
          const share = () =>
            offerToShare({
              message: `Join Brivano and earn rewards from quizzes!\n${link || referralLink()}`,
            });
          return (
            <>
              <Text style={styles.badge}>REFER & EARN</Text>
              <Headline
                symbol="🎁"
                title="Invite Friends, Earn Gold"
                text="Share Brivano with friends and earn Gold when they play. Use promo to boost your task applications and get ahead."
              />
              <Row style={styles.row}>
                <Figure label="Friends Referred" value={formatWhole(signupCount)} />
                <Figure label="Promo Earned" value={formatWhole(earnings)} color={colors.goldVal} />
              </Row>
              {link !== '' && (
                <Card>
                  <Text style={styles.label}>Your Referral Link</Text>
                  <Text numberOfLines={1} style={styles.link}>
                    {link}
                  </Text>
                  <Row style={styles.row}>
                    <Button
                      title={clipboard.copied ? 'Copied!' : 'Copy'}
                      icon="copy-outline"
                      variant="secondary"
                      style={styles.button}
                      onPress={() => {
                        void clipboard.copy(link);
                        reportCopy();
                      }}
                    />
                    <Button title="Share" style={styles.button} onPress={share} />
                  </Row>
                </Card>
              )}
              {signupCount === 0 && earnings === 0 && (
                <Nudge
                  symbol="👋"
                  title="Invite Friends to Get Started"
                  text="Share your referral link and start earning when friends join and play."
                >
                  <Button title="Share Now" onPress={share} />
                </Nudge>
              )}
              <Steps steps={STEPS} />
              <Button title="Share on WhatsApp" color="#25D366" onPress={share} />
            </>
          );
        }}
      </Async>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  row: { gap: 10, marginVertical: 12 },
  badge: { fontSize: 13, fontWeight: '700', textAlign: 'center', color: colors.greenVal },
  label: { fontSize: 13, fontWeight: '700', color: colors.text2 },
  link: { marginTop: 6, fontSize: 15, color: colors.text1 },
  button: { flex: 1 },
});

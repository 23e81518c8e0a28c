/*
 * Loads one badge by the id in the route and shows its facts, with a single button for the next
 * step. The member's standing decides the button's title, whether it can be pressed and which page
 * it opens. The id and name of the badge go along to that page.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, ErrorState, Row } from '@/member-frame/kit';
import { Async } from '@/member-frame/kit/Async';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { badgeFrom, CLOSED_LABELS, type SkillBadge, type Standing, toBadgeDetail } from './badge';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Stands in when the badge brings no benefits text of its own. The lines are also their keys, so
 * they must differ.
 */
const BENEFITS = [
  '✓ Earns a shareable badge on your profile',
  '✓ Counts toward your Skill Passport',
  '✓ Visible to verified employers',
];

/** A badge, and the member's next step to earn it. */
export default function BadgeDetailScreen({ params, onNavigate: go, onBack }: Props) {
  const { badgeId } = badgeFrom(params);
  const load = useAsync(() => readBadge(badgeId), [badgeId]);
  // Before the data arrives there is no badge, which keeps the footer with its button away. The
  // same holds if the reply contains no badge.
  const { badge, standing = 'unknown' } = load.data ?? {};
  const badgeParams = { badgeId, badgeName: badge?.name ?? '' };
  return (
    <MintPage
      backLabel="‹ Back"
      onBack={onBack}
      footer={
        badge && (
          <Button
            title={CLOSED_LABELS[standing] ?? buttonTitleOf(standing, badge)}
            disabled={standing in CLOSED_LABELS}
            onPress={() => go(standing === 'ready' ? 'badge-test' : 'badge-purchase', badgeParams)}
          />
        )
      }
    >
      <Async load={load} failure={{ text: load.error, retryTitle: 'Try Again' }}>
        {(data) =>
          data.badge ? (
            <Facts badge={data.badge} />
          ) : (
            <ErrorState title="Badge not found" text=" " />
          )
        }
      </Async>
    </MintPage>
  );
}

/**
 * A request that rejects gets one fixed message, whatever the cause. A reply that reports a
 * failure is handled apart from that, with "Badge not found" as its fallback text.
 */
async function readBadge(badgeId: number) {
  const reply = await api.getBadgeDetail(badgeId).catch(() => {
    throw new Error('Could not connect to server');
  });
  return toBadgeDetail(requireSuccessOr(reply, 'Badge not found'));
}

/**
 * Used only for standings without an entry in `CLOSED_LABELS`. "Retake" leads to the purchase
 * page, as only `ready` opens the test. In the remaining cases the price is named: 50 gives
 * "Purchase · 50 credits".
 */
function buttonTitleOf(standing: Standing, { price }: SkillBadge): string {
  if (standing === 'ready') return 'Take the test';
  return standing === 'failed' ? 'Retake' : `Purchase · ${price} credits`;
}

/**
 * A pass mark of 0 or none shows as a dash. The badge's own benefits text is shown as one line and
 * replaces the whole standard list.
 */
function Facts({ badge }: { badge: SkillBadge }) {
  const { name, category, level, passMark, attempts, price, holders, benefits } = badge;
  return (
    <>
      <Headline symbol="🏅" title={name} text={`${category} · ${level}`} />
      <Row style={styles.figures}>
        <Figure label="Pass mark" value={passMark ? `${passMark}%` : '—'} />
        <Figure label="Attempts" value={attempts} />
        <Figure label="Cost" value={`${price} credits`} color={colors.goldVal} />
        <Figure label="Holders" value={holders} />
      </Row>
      <Card>
        {(benefits ? [benefits] : BENEFITS).map((line) => (
          <Text key={line} style={styles.line}>
            {line}
          </Text>
        ))}
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: space.sm, marginBottom: space.md },
  line: { fontSize: 14, lineHeight: 24, color: colors.text1 },
});

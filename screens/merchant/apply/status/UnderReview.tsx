/*
 * Builds the status page's content for an application that the reviewers are working on. If the
 * member has just sent something, it opens with thanks, or else with a plain heading; the card,
 * timeline and buttons below are the same in both cases. One flag, isUpdate, keeps the thanks and
 * the timeline in step, so that both speak either of the first submission or of later updates.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { dayAndTime } from '@/member-frame/kit/portal';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import type { MerchantApplication } from '@/screens/merchant/apply/calls';
import { c, space, type } from '@/theme/tokens';
import { text } from '@/utils/json';
import type { Navigate } from '@/utils/routes';
import { ShopCard } from './ShopCard';
import { Timeline } from './Timeline';

interface UnderReviewProps {
  application: MerchantApplication;
  /** "submitted" or "updated" if the member has just sent it, or else an empty text. */
  recentAction: string;
  /**
   * Only these two members are needed, so the result of any useAsync call fits, whatever it loads.
   * The flag marks the refresh button as busy while a reload runs.
   */
  load: Pick<AsyncState<unknown>, 'refreshing' | 'refresh'>;
  onNavigate: Navigate;
}

export function UnderReview({ application, recentAction, load, onNavigate }: UnderReviewProps) {
  const { ref, submittedAt, resubmittedAt } = application;
  const name = text(application.values.name);
  // What the member has just done outranks the stored dates. After "submitted" this is false even
  // if a resubmission date exists; with an empty recentAction, the date alone decides.
  const isUpdate = recentAction ? recentAction === 'updated' : resubmittedAt !== '';
  // Without a resubmission the && yields the empty text itself, so the line ends after the first
  // date. Otherwise it reads like "Submitted 5 Mar … · updated 9 Mar …".
  const updateText = resubmittedAt && ` · updated ${dayAndTime(resubmittedAt)}`;
  return (
    <>
      {recentAction ? (
        <Thanks isUpdate={isUpdate} name={name} />
      ) : (
        <Heading level={1} style={styles.title}>
          Application status
        </Heading>
      )}
      <ShopCard name={name} tone="warn" state="Under review">
        <Text style={type.body}>{`Application ${ref}`}</Text>
        <Text style={type.small}>{`Submitted ${dayAndTime(submittedAt)}${updateText}`}</Text>
      </ShopCard>
      <Timeline isUpdate={isUpdate} since={isUpdate ? resubmittedAt : submittedAt} />
      <Card style={styles.card}>
        <Text style={type.h3}>Nothing needed from you right now</Text>
        <Text style={styles.text}>
          We will notify you when there is a decision, or if we need more information. Reviews
          usually take a few working days.
        </Text>
      </Card>
      <View style={styles.ways}>
        <Button
          title="Refresh status"
          icon="refresh"
          variant="secondary"
          busy={load.refreshing}
          onPress={load.refresh}
        />
        <Button
          title="Back to Home"
          variant="secondary"
          onPress={() => onNavigate('community-home')}
        />
        <Button
          title="Contact Brivano support"
          variant="secondary"
          onPress={() => onNavigate('support')}
        />
      </View>
    </>
  );
}

/**
 * Stands in for the "Application status" heading and is itself a level 1 heading, so the content
 * has exactly one in either case. The name appears only in the text for a first submission.
 */
const Thanks = ({ isUpdate, name }: { isUpdate: boolean; name: string }) => (
  <View style={styles.thanks}>
    <Disc aria-hidden size={64} background={c.green}>
      <Icon name="checkmark" size={36} color={c.white} />
    </Disc>
    <Heading level={1} style={[type.h1, styles.centred]}>
      {isUpdate ? 'Updates submitted' : 'Application submitted'}
    </Heading>
    <Text style={[styles.text, styles.centred]}>
      {isUpdate
        ? 'Thanks. Your application is back in review. The new information is received, not yet accepted.'
        : `Thanks. We have received the application for ${name}.`}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  title: { ...type.h1, marginBottom: space.md },
  thanks: { alignItems: 'center', gap: space.sm, marginBottom: space.lg },
  centred: { textAlign: 'center' },
  card: { gap: 4 },
  text: { ...type.body, lineHeight: 20 },
  ways: { gap: 10 },
});

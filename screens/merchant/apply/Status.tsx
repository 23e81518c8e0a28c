/*
 * Shows where the member's application stands and offers the next step for it. The loaded
 * application runs through a chain of checks: none at all, approved, changes requested, draft, and
 * finally everything else, which counts as being under review. Each check returns its own view, so
 * the last part is reached only by the states left over.
 */
import { StyleSheet, Text } from 'react-native';
import { Async, Button, Card, Heading } from '@/member-frame/kit';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { space, type } from '@/theme/tokens';
import { text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { ApplyScreen } from './ApplyScreen';
import { applyApi, LAST_STEP } from './calls';
import { Approved } from './status/Approved';
import { UnderReview } from './status/UnderReview';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** The state of the application after the member has submitted it. */
export default function MerchantApplicationStatus({ params, onNavigate, onBack }: Props) {
  // Pulling to refresh repeats this load, so the page can move from one view to another while it
  // is open, for example from review to approved.
  const load = useAsync(applyApi.get, []);
  return (
    <ApplyScreen onBack={onBack} refresh={pullToRefresh(load)}>
      <Async load={load}>
        {({ application }) => {
          // This has to come before the fields are unpacked below, which would throw without an
          // application.
          if (!application) {
            return (
              <Card style={styles.card}>
                <Text style={type.body}>You have not applied yet.</Text>
                <Button
                  title="Become a merchant"
                  onPress={() => onNavigate('merchant-apply-intro')}
                />
              </Card>
            );
          }
          const { state, step, requests } = application;
          if (state === 'approved') {
            return <Approved application={application} onNavigate={onNavigate} />;
          }
          if (state === 'changes') {
            return (
              <Card tone="warn" style={styles.card}>
                <Heading level={1}>More information needed</Heading>
                <Text style={styles.text}>
                  {`The reviewer asked about ${pluralize(requests.length, 'thing')}. Review is paused until you reply.`}
                </Text>
                <Button
                  title="Answer the reviewer"
                  onPress={() => onNavigate('merchant-apply-changes')}
                />
              </Card>
            );
          }
          // A draft has not been sent, so it must not fall through to the review view. The button
          // leads back to the step where the member stopped.
          if (state === 'draft') {
            return (
              <Card style={styles.card}>
                <Text style={styles.text}>
                  {`Your application is not submitted yet (step ${step} of ${LAST_STEP}).`}
                </Text>
                <Button
                  title="Continue application"
                  onPress={() => onNavigate('merchant-apply', { step })}
                />
              </Card>
            );
          }
          // UnderReview gets the load itself along with the application. recentAction comes from
          // the route, for example "updated" after the member has answered the reviewer.
          return (
            <UnderReview
              application={application}
              recentAction={text(params.just)}
              load={load}
              onNavigate={onNavigate}
            />
          );
        }}
      </Async>
    </ApplyScreen>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  text: { ...type.body, lineHeight: 20 },
});

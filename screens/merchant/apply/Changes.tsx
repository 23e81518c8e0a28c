/*
 * Lists what the reviewers want changed in a merchant application and lets the member send the
 * updates. One load decides everything: only an application in the "changes" state shows requests
 * and a submit button, and otherwise NothingToDo takes their place. Tapping a request opens the
 * matching step of the application, marked with fromChanges. The fixes are made there, while this
 * page just submits the application as a whole.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Async, Button, Heading } from '@/member-frame/kit';
import { PortalNotice } from '@/member-frame/kit/portal/PortalNotice';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { ApplyScreen } from './ApplyScreen';
import { applyApi, type ReviewerRequest, STEP_TITLES } from './calls';
import { NothingToDo } from './NothingToDo';
import { SUBMISSION } from './submission';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** What the reviewers asked for. Each request opens the step where the member can fix it. */
export default function MerchantApplyChanges({ onNavigate, onBack }: Props) {
  const load = useAsync(applyApi.get, []);
  // False as well while nothing has loaded or when there is no application. The footer also waits
  // until loading has ended without an error, so the button is not offered next to a list that is
  // being refreshed or failed to load.
  const hasRequests = load.data?.application?.state === 'changes';
  return (
    <ApplyScreen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      footer={
        hasRequests && !load.loading && !load.error && <SubmitUpdates onNavigate={onNavigate} />
      }
    >
      <Heading level={1} style={type.h1}>
        More information required
      </Heading>
      <Text style={styles.sub}>
        Fix only what the reviewer asked about. Everything else stays as you sent it.
      </Text>
      <Async load={load}>
        {({ application }) =>
          application?.state === 'changes' ? (
            <>
              <PortalNotice
                icon="pause-circle-outline"
                text="Review is paused until you send your updates."
              />
              <Text style={styles.ref}>{`Application ${application.ref}`}</Text>
              {application.requests.map((request, index) => (
                <RequestRow
                  // biome-ignore lint/suspicious/noArrayIndexKey: two requests may have the same text
                  key={index}
                  request={request}
                  onPress={() =>
                    onNavigate('merchant-apply', { step: request.step, fromChanges: true })
                  }
                />
              ))}
              <Text style={styles.sub}>
                Documents you upload are seen only by the Brivano review team.
              </Text>
            </>
          ) : (
            <NothingToDo onNavigate={onNavigate} />
          )
        }
      </Async>
    </ApplyScreen>
  );
}

/**
 * Takes no input, as the edits are made in the steps. The result pairs the returned application
 * with an empty list of missing items, and a failed request rejects and so reaches useAction.
 */
const submit = async () => ({ application: await applyApi.submit(), missing: [] });

function SubmitUpdates({ onNavigate }: { onNavigate: Navigate }) {
  const submitting = useAction(submit, {
    alert: 'Not submitted',
    once: SUBMISSION,
    // The status page reads "just" from its route parameters and passes it to UnderReview as the
    // recent action.
    onDone: () => onNavigate('merchant-application-status', { just: 'updated' }),
  });
  return (
    <Button
      title={submitting.busy ? 'Submitting…' : 'Submit updates'}
      busy={submitting.busy}
      onPress={() => submitting.run()}
    />
  );
}

interface RequestRowProps {
  request: ReviewerRequest;
  onPress: () => void;
}

/**
 * The whole row is one button, so its label joins the reason, the note and the step into a single
 * phrase. filter(Boolean) drops an absent note, which would otherwise leave a stray comma.
 */
function RequestRow({ request: { step, reason, note }, onPress }: RequestRowProps) {
  // A request without a step looks up entry 0. Using || instead of ?? means that an empty title,
  // and not just a missing one, becomes "Review".
  const stepText = `Fix in: ${STEP_TITLES[step ?? 0] || 'Review'}`;
  return (
    <Pressable
      role="button"
      aria-label={[reason, note, stepText].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [styles.request, pressed && styles.pressed]}
    >
      <View style={styles.words}>
        <Text style={type.h3}>{reason}</Text>
        {note && <Text style={styles.note}>{note}</Text>}
        <Text style={type.small}>{stepText}</Text>
      </View>
      <Text style={styles.fix}>Fix</Text>
      <Icon name="chevron-forward" size={18} color={c.green} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  sub: { ...type.small, marginVertical: space.sm, lineHeight: 19 },
  ref: { ...type.small, marginVertical: space.sm },
  request: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    marginBottom: 10,
    padding: space.md,
    borderWidth: 1.5,
    borderColor: c.orange,
    borderRadius: radius.md,
    backgroundColor: c.white,
  },
  pressed: { opacity: 0.7 },
  words: { flex: 1, gap: 4 },
  note: { ...type.body, lineHeight: 20 },
  fix: { fontSize: 14, fontWeight: '700', color: c.greenDark },
});

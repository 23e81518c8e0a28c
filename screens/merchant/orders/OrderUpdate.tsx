/*
 * Lets the shop move an accepted order on by one step at a time: preparing, ready, then handover.
 * The order's own actions decide which steps are offered, and the chosen step decides which input
 * is shown, what counts as valid and what is sent. Saving goes through useAction to updateOrder,
 * and the order that comes back leads to the next step or, once collected, to the order's page.
 * The footer stands outside the loaded content, so it works from the order of useShopOrder, which
 * can still be undefined.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { Button, Card, Row, Screen, Section } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { WorkspaceAsync } from '@/screens/merchant/gate';
import { Choice } from '@/screens/merchant/kit';
import { bvAlert } from '@/services/alert';
import { c, type } from '@/theme/tokens';
import { timeOfDay } from '@/utils/dates';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';
import { Note } from './Note';
import { NEXT_STATUSES, type NextStatus, textsFor } from './nextStatus';
import { minutesOf, ReadyTime, type TimeChoice } from './ReadyTime';
import { CurrentStatus, CustomerNotice, HandoverCode, Summary } from './UpdateParts';
import { useShopOrder } from './useShopOrder';

const DAY_MINUTES = 24 * 60;

/**
 * Shown while the input of the chosen step is invalid. Ready needs no input, so its text stays
 * empty and isn't reached.
 */
const MISSING_TEXTS: Record<NextStatus, string> = {
  preparing: 'Enter how many minutes it will take, up to 1,440 (24 hours).',
  ready: '',
  handover: 'Enter the customer’s code.',
};

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/** Updates an accepted order until the customer's code proves that they have it. */
export default function MerchantOrderUpdate({ params, onNavigate, onForward, onBack }: Props) {
  const orderId = number(params.orderId);
  // The updates and the load come from the same hook, so an order returned by a step also changes
  // the choices below.
  const { load, order, updateOrder, once } = useShopOrder(orderId);
  const [tappedStatus, setTappedStatus] = useState<NextStatus>();
  const [timeChoice, setTimeChoice] = useState<TimeChoice>({ choice: 30, custom: '' });
  const [code, setCode] = useState('');
  // Ready time and handover code share this ref. That works because at most one of the two fields
  // is on the screen at a time.
  const missingField = useRef<TextInput>(null);
  // Until the order has loaded there are no choices. Filtering this way round keeps the order of
  // NEXT_STATUSES, whatever the order of the actions, and drops actions that belong to other
  // pages, such as cant_fulfil.
  const choices = NEXT_STATUSES.filter((next) => order?.actions.includes(next));
  // A tap counts only while its step is still on offer. If the merchant tapped preparing and the
  // saved order now offers just ready, the old tap finds no match and ready is chosen without an
  // effect to reset the state.
  const nextStatus = choices.find((next) => next === tappedStatus) ?? choices[0];
  const minutes = minutesOf(timeChoice);
  const clock = useClockIn(minutes);
  const statusTexts = order && textsFor(order);
  const readyText =
    nextStatus === 'preparing' && clock !== '' ? `Expected ready time: ${clock}.` : '';

  const saving = useAction(updateOrder, {
    once,
    // The code is cleared after every successful step, but the page stays open until the order is
    // collected. Only then do the message and the move to the order's page follow.
    onDone: (latest) => {
      setCode('');
      if (latest.state !== 'collected') return;
      // The shop's staff don't see its earnings.
      const earningsText =
        latest.amounts.net === undefined ? '' : ' Your earnings are in your balance.';
      // The state is collected for deliveries too, so the wording has to come from the mode.
      const title = latest.mode === 'delivery' ? 'Delivered' : 'Collected';
      bvAlert(title, `Order ${latest.number} is complete.${earningsText}`);
      onForward('merchant-order', { orderId });
    },
  });
  // If the reply to the last step was lost, the order itself shows whether it worked.
  const problem = nextStatus || !saving.lostArgs ? saving.problem : undefined;
  // What is sent along with each step. The keys match NextStatus, so the confirm button can look
  // up both this and isValid by the chosen step.
  const extras = { preparing: { etaMinutes: minutes }, ready: undefined, handover: { code } };
  // The limits are inclusive: 1 and 1,440 minutes pass, 0 and 1,441 don't. Text that isn't a
  // number becomes NaN, which fails both comparisons and so keeps the button disabled.
  const isValid = {
    preparing: minutes >= 1 && minutes <= DAY_MINUTES,
    ready: true,
    handover: code.length === 6,
  };
  // The footer outlives the last step if there is still a problem to show. When a colleague has
  // completed the order first, the refusal and the Back button remain while the confirm button
  // goes.
  return (
    <Screen
      title="Update order status"
      sub={order?.number}
      onBack={onBack}
      refresh={pullToRefresh(load)}
      missing={
        nextStatus &&
        !isValid[nextStatus] &&
        !saving.busy && { text: MISSING_TEXTS[nextStatus], field: missingField }
      }
      footer={
        statusTexts &&
        (nextStatus || problem) && (
          <>
            {/* On a small phone, the field with the problem can be out of sight. */}
            {problem && (
              <LiveRegionText urgent style={styles.problem}>
                {problem}
              </LiveRegionText>
            )}
            {/* The customer is told this time, and its field can be out of sight too. */}
            {readyText !== '' && <Text style={styles.expected}>{readyText}</Text>}
            <Row style={styles.footer}>
              <Button
                title="Back"
                variant="secondary"
                onPress={() => onNavigate('merchant-order', { orderId })}
                style={styles.back}
              />
              {nextStatus && (
                <Button
                  title={saving.busy ? 'Saving…' : statusTexts[nextStatus].buttonTitle}
                  busy={saving.busy}
                  disabled={!isValid[nextStatus]}
                  onPress={() => saving.run(nextStatus, extras[nextStatus])}
                  style={styles.confirm}
                />
              )}
            </Row>
          </>
        )
      }
    >
      <WorkspaceAsync load={load} onNavigate={onNavigate}>
        {(current) => {
          const texts = textsFor(current);
          return (
            <>
              <Note text={current.note} />
              <Summary order={current} />
              <Section cards title="Current status">
                <CurrentStatus order={current} />
              </Section>
              {!nextStatus && (
                <Card>
                  <Text style={type.body}>There is nothing more to update on this order.</Text>
                </Card>
              )}
              {nextStatus && (
                <>
                  <Section title="Choose next status">
                    <View role="radiogroup" aria-label="Next status" style={styles.choices}>
                      {choices.map((next) => (
                        <Choice
                          key={next}
                          title={texts[next].title}
                          sub={texts[next].text}
                          selected={next === nextStatus}
                          onPress={() => {
                            // The problem on display belonged to the step chosen before, so it is
                            // cleared together with the choice.
                            setTappedStatus(next);
                            saving.clear();
                          }}
                        />
                      ))}
                    </View>
                  </Section>
                  {nextStatus === 'preparing' && (
                    <Section title="Estimated ready time">
                      <ReadyTime
                        ref={missingField}
                        value={timeChoice}
                        onChange={setTimeChoice}
                        clock={clock}
                      />
                    </Section>
                  )}
                  {nextStatus === 'handover' && (
                    <HandoverCode
                      ref={missingField}
                      value={code}
                      onChange={(newCode) => {
                        // An edited code is a new attempt, so the message about the previous one
                        // goes away.
                        setCode(newCode);
                        saving.clear();
                      }}
                    />
                  )}
                  <CustomerNotice
                    order={current}
                    text={`${texts[nextStatus].notice(current.number)} ${readyText}`.trim()}
                  />
                  <Text style={type.small}>
                    Status changes are recorded in the order timeline and cannot be backdated.
                  </Text>
                </>
              )}
            </>
          );
        }}
      </WorkspaceAsync>
    </Screen>
  );
}

/** Returns the time of day in this many minutes, or an empty text for 0 minutes. */
function useClockIn(minutes: number): string {
  // Passing the function itself makes React read the server's time once, on the first render, and
  // not on every render.
  const [now, setNow] = useState(serverNow);
  useEffect(() => {
    // Without this tick the expected time would go stale while the page stays open. At 14:00 with
    // 30 minutes chosen it is 14:30, and five minutes later it has to be 14:35.
    const timer = setInterval(() => setNow(serverNow()), 10_000);
    return () => clearInterval(timer);
  }, []);
  // A change of minutes shows at once, since only the current time waits for the timer. NaN fails
  // the comparison too and gives an empty text.
  return minutes > 0 ? timeOfDay(now + minutes * 60_000) : '';
}

const styles = StyleSheet.create({
  footer: { gap: 10 },
  choices: { gap: 10 },
  back: { flex: 1 },
  confirm: { flex: 1.4 },
  expected: { ...type.small, marginBottom: 10 },
  problem: { marginBottom: 10, fontSize: 14, fontWeight: '600', color: c.red },
});

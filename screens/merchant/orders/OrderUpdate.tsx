import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '../../../member-frame/cards/Initials';
import { Button, Card, Row, Screen, Section } from '../../../member-frame/kit';
import { CodeField } from '../../../member-frame/kit/forms/CodeField';
import { when } from '../../../member-frame/kit/portal';
import { useAction } from '../../../member-frame/kit/useAction';
import { pulling } from '../../../member-frame/kit/useAsync';
import { Icon } from '../../../platform/Icon';
import { bvAlert } from '../../../services/alert';
import { c, space, type } from '../../../theme/tokens';
import { counting } from '../../../utils/counting';
import { timeOfDay } from '../../../utils/dates';
import { number } from '../../../utils/json';
import type { Forward, ScreenProps } from '../../../utils/routes';
import type { MerchantOrderRecord } from '../calls';
import { WorkspaceAsync } from '../gate';
import { Choice } from '../kit';
import { shillings } from '../texts';
import { NEXT, type Next, wordsFor } from './next';
import { OrderStepper } from './OrderStepper';
import { minutesOf, type Ready, ReadyTime } from './ReadyTime';
import { useShopOrder } from './useShopOrder';

const A_DAY = 24 * 60;

interface Props extends Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'> {
  onForward: Forward;
}

/** Moves an accepted order on, until the customer's code proves that they have it. */
export default function MerchantOrderUpdate({ params, onNavigate, onForward, onBack }: Props) {
  const orderId = number(params.orderId);
  const { page, order, act } = useShopOrder(orderId);
  const [picked, setPicked] = useState<Next>();
  const [ready, setReady] = useState<Ready>({ choice: 30, custom: '' });
  const [code, setCode] = useState('');
  const choices = NEXT.filter((next) => order?.actions.includes(next));
  const chosen = choices.find((next) => next === picked) ?? choices[0];
  const minutes = minutesOf(ready);
  const clock = useClockIn(minutes);
  const words = order && wordsFor(order);

  const saving = useAction(
    (next: Next) => {
      if (next === 'preparing') return act(next, { etaMinutes: minutes });
      return next === 'handover' ? act(next, { code }) : act(next);
    },
    {
      failure: 'Check your connection and try again.',
      done: (now) => {
        setCode('');
        if (now.state !== 'collected') return;
        const text = `Order ${now.number} is complete. Your earnings are in your balance.`;
        bvAlert(now.mode === 'delivery' ? 'Delivered' : 'Collected', text);
        onForward('merchant-order', { orderId });
      },
    },
  );
  const isValid = {
    preparing: minutes >= 1 && minutes <= A_DAY,
    ready: true,
    handover: code.length === 6,
  };
  return (
    <Screen
      title="Update order status"
      sub={order?.number}
      onBack={onBack}
      refresh={pulling(page)}
      footer={
        chosen &&
        words && (
          <>
            {/* On a small phone the field that it is about can be out of sight. */}
            {saving.problem && (
              <Text role="alert" style={styles.problem}>
                {saving.problem}
              </Text>
            )}
            <Row style={styles.footer}>
              <Button
                title="Back"
                variant="secondary"
                onPress={() => onNavigate('merchant-order', { orderId })}
                style={styles.back}
              />
              <Button
                title={saving.busy ? 'Saving…' : words[chosen].confirm}
                busy={saving.busy}
                disabled={!isValid[chosen]}
                onPress={() => saving.run(chosen)}
                style={styles.confirm}
              />
            </Row>
          </>
        )
      }
    >
      <WorkspaceAsync state={page} onNavigate={onNavigate}>
        {(shown) => {
          const texts = wordsFor(shown);
          return (
            <>
              <Summary order={shown} />
              <Section cards title="Current status">
                <Status order={shown} />
              </Section>
              {!chosen && (
                <Card>
                  <Text style={type.body}>There is nothing more to update on this order.</Text>
                </Card>
              )}
              {chosen && (
                <>
                  <Section title="Choose next status">
                    <View role="radiogroup" aria-label="Next status" style={styles.choices}>
                      {choices.map((next) => (
                        <Choice
                          key={next}
                          title={texts[next].title}
                          sub={texts[next].text}
                          chosen={next === chosen}
                          onPress={() => {
                            setPicked(next);
                            saving.clear();
                          }}
                        />
                      ))}
                    </View>
                  </Section>
                  {chosen === 'preparing' && (
                    <Section title="Estimated ready time">
                      <ReadyTime value={ready} onChange={setReady} clock={clock} />
                    </Section>
                  )}
                  {chosen === 'handover' && (
                    <Section title="Customer's code">
                      <CodeField
                        large
                        unlabelled
                        label="Customer's code"
                        placeholder="6 digits"
                        autoComplete="off"
                        value={code}
                        onChangeText={(typed) => {
                          setCode(typed);
                          saving.clear();
                        }}
                      />
                      <Text style={[type.small, styles.hint]}>
                        Ask the customer to show the code in their Brivano order. It proves they
                        have the order.
                      </Text>
                    </Section>
                  )}
                  <Section cards title="Customer notification">
                    <Card style={styles.notice}>
                      <Icon name="notifications-outline" size={22} color={c.green} />
                      <View style={styles.words}>
                        <Text style={styles.bold}>
                          {`${shown.customer.split(' ')[0]} will be told`}
                        </Text>
                        <Text style={type.small}>
                          {texts[chosen].told(shown.number) +
                            (chosen === 'preparing' && clock
                              ? ` Expected ready time: ${clock}.`
                              : '')}
                        </Text>
                      </View>
                    </Card>
                  </Section>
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

/** The time of day so many minutes from now; none for no minutes. */
function useClockIn(minutes: number): string {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 10_000);
    return () => clearInterval(timer);
  }, []);
  return minutes > 0 ? timeOfDay(now + minutes * 60_000) : '';
}

function Summary({ order }: { order: MerchantOrderRecord }) {
  const { customer, itemCount, mode, payment, total } = order;
  const way = mode === 'delivery' ? 'Delivery' : 'Pickup';
  return (
    <Card style={styles.summary}>
      <Initials name={customer} />
      <View style={styles.words}>
        <Text style={styles.bold}>{customer}</Text>
        <Text style={type.small}>{`${counting(itemCount, 'item')} · ${way}`}</Text>
        {payment.paid && <Text style={styles.paid}>✓ Paid</Text>}
      </View>
      <Text style={styles.total}>{shillings(total)}</Text>
    </Card>
  );
}

function Status({ order: { timeline, label } }: { order: MerchantOrderRecord }) {
  const at = when(timeline.findLast(({ done }) => done)?.at);
  return (
    <Card>
      <OrderStepper timeline={timeline} />
      <Text style={type.small}>{at ? `${label} · ${at}` : label}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 10 },
  choices: { gap: 10 },
  back: { flex: 1 },
  confirm: { flex: 1.4 },
  summary: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.xl,
  },
  words: { flexGrow: 1, flexShrink: 1, flexBasis: 120, gap: 2 },
  bold: { fontSize: 15, fontWeight: '700', color: c.text },
  paid: { fontSize: 13, fontWeight: '700', color: c.green },
  total: { fontSize: 20, fontWeight: '800', color: c.text },
  hint: { marginTop: 8 },
  problem: { marginBottom: 10, fontSize: 14, fontWeight: '600', color: c.red },
  notice: { flexDirection: 'row', alignItems: 'center', gap: 12 },
});

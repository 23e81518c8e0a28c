/*
 * Shows who placed an order and lets the shop reach that person by chat or phone. Opening a chat
 * runs as an action, so its button can show that it is busy and a failure has an alert. A call is
 * handed to the device through a tel: link instead, with nothing to wait for.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { Button, Card, Row } from '@/member-frame/kit';
import { useGoIfOpen } from '@/member-frame/kit/historyStep';
import { openOutside } from '@/member-frame/kit/openOutside';
import { useAction } from '@/member-frame/kit/useAction';
import type { MerchantOrderRecord } from '@/screens/merchant/calls';
import { openThreadWith } from '@/services/chat/openThread';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';
import { onlyDigits } from '@/utils/typed';

interface CustomerProps {
  customer: MerchantOrderRecord['customerDetail'];
  onNavigate: Navigate;
}

export function Customer({ customer, onNavigate }: CustomerProps) {
  const { name, phone, memberId, previousOrders } = customer;
  const goIfOpen = useGoIfOpen(onNavigate);
  // The chat is opened by the member's id; the name goes with it. The result is not used here, as
  // openThreadWith is given the function that navigates.
  const chatting = useAction(() => openThreadWith({ userId: memberId, name }, goIfOpen), {
    alert: 'Chat not opened',
    failure: 'Try again.',
  });
  // An empty phone leaves out the Call button, and Chat then fills the row, as both have flex 1.
  // The plus is added in front of the digits, so the stored number must include its country code
  // for the link to work.
  return (
    <Card>
      <Row style={styles.row}>
        <Initials name={name} />
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={type.small}>
            {previousOrders > 0
              ? pluralize(previousOrders, 'previous order')
              : 'First order with you'}
          </Text>
        </View>
      </Row>
      <Row style={styles.buttons}>
        <Button
          title="Chat"
          icon="chatbubble-outline"
          variant="secondary"
          busy={chatting.busy}
          onPress={chatting.run}
          style={styles.button}
        />
        {phone !== '' && (
          <Button
            title="Call"
            icon="call-outline"
            variant="secondary"
            onPress={() => openOutside(`tel:+${onlyDigits(phone)}`)}
            style={styles.button}
          />
        )}
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { gap: 12 },
  words: { flex: 1, gap: 2 },
  name: { fontSize: 15, fontWeight: '700', color: c.text },
  buttons: { gap: 10, marginTop: space.md },
  button: { flex: 1 },
});

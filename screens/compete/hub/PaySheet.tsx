import { useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { Button, Row, Sheet } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { isBlindTap } from '@/platform/tapRule';
import { colors } from '@/theme/colors';
import { bp, space } from '@/theme/tokens';

/** What the member agrees to before money leaves their wallet. */
export interface Payment {
  title: string;
  lines: readonly { label: string; value: string }[];
  note?: string;
  /** The text on the button that pays. */
  button: string;
  /** Pays, and tells the member how it ended. It never throws. */
  pay: () => Promise<void>;
}

interface PaySheetProps {
  /** The sheet is open while this is defined. */
  payment: Payment | undefined;
  onClose: () => void;
}

export function PaySheet({ payment, onClose }: PaySheetProps) {
  const isWide = usePageWidth() >= bp.tablet;
  const lastPayment = useLastDefined(payment);
  const [busy, setBusy] = useState(false);
  if (!lastPayment) return null;
  const pay = async () => {
    // Otherwise, the payment would be ignored, but the sheet would close.
    if (isBlindTap()) return;
    setBusy(true);
    await lastPayment.pay();
    setBusy(false);
    onClose();
  };
  return (
    <Sheet
      open={Boolean(payment)}
      onClose={() => busy || onClose()}
      title={lastPayment.title}
      maxHeight="88%"
      isFloating={isWide}
    >
      <ScrollView style={styles.body}>
        {lastPayment.lines.map((line) => (
          <ValueRow key={line.label} {...line} />
        ))}
        {lastPayment.note && <Text style={styles.note}>{lastPayment.note}</Text>}
      </ScrollView>
      <Row style={styles.buttons}>
        <Button
          title="Cancel"
          variant="secondary"
          disabled={busy}
          onPress={onClose}
          style={styles.cancel}
        />
        <Button
          title={busy ? 'Working…' : lastPayment.button}
          busy={busy}
          onPress={pay}
          style={styles.pay}
        />
      </Row>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  body: { flexGrow: 0, flexShrink: 1 },
  note: { marginTop: space.sm, fontSize: 13, lineHeight: 19, color: colors.text2 },
  buttons: { flexWrap: 'wrap', gap: 10, marginTop: space.md },
  cancel: { flexGrow: 1, flexBasis: 90 },
  pay: { flexGrow: 2, flexBasis: 180 },
});

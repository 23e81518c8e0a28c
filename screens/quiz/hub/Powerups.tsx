import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import {
  POWERUP_USED,
  type PowerupStock,
  readPowerups,
  spendPowerup,
} from '@/member-frame/data/powerups';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAction } from '@/member-frame/kit/useAction';
import { usePolling } from '@/member-frame/kit/usePolling';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { NoReply } from '@/utils/failure';
import { lookUp } from '@/utils/lookUp';
import { withSpaces } from '@/utils/pluralize';
import { Refused } from '@/utils/reply';

const EMOJIS: Record<string, string> = { life: '❤️', freeze: '❄️', skip: '⏩', fifty_fifty: '🎯' };

/** How long the server may still be working on a request whose reply was lost. */
const SETTLE_MS = 3_000;
const PAUSE_MS = 2_000;

interface PowerupsProps {
  stock: readonly PowerupStock[];
  /** By code. */
  uses: Readonly<Record<string, number>>;
  configId: number;
  /** The index of the current question. */
  questionIndex: number;
  onUsed: (code: string, questionIndex: number) => void;
  /** Goes to the next question. */
  onSkip: () => void;
}

/** A power-up that is used on a question. */
interface PowerupUse {
  code: string;
  questionIndex: number;
  skip: () => void;
}

/** The member's power-ups. Each can be used once in a round. */
export function Powerups({ stock, uses, configId, questionIndex, onUsed, onSkip }: PowerupsProps) {
  /** Used, but without a reply. Using it again could take a second one. */
  const [lostUse, setLostUse] = useState<PowerupUse>();
  const countOf = (powerups: PowerupsProps['stock'], code: string) =>
    powerups.find((one) => one.code === code)?.quantity ?? 0;
  function confirmUse({ code, skip }: PowerupUse, message: string): void {
    if (code === 'skip') skip();
    bvAlert(message);
  }
  const using = useAction(
    async (use: PowerupUse) => {
      try {
        const message = await spendPowerup(use.code, configId, use.questionIndex);
        // Here and not in `onDone`, which isn't called if the member has left the page.
        onUsed(use.code, use.questionIndex);
        return message;
      } catch (error) {
        // No alert for a lost reply: the question's time is running.
        if (error instanceof NoReply) setLostUse(use);
        else if (error instanceof Refused) showFailure('Error', error);
        throw error;
      }
    },
    {
      // The alerts above have said everything.
      onFailure: () => true,
      onDone: (message, [use]) => confirmUse(use, message),
    },
  );
  usePolling(readPowerups, {
    isOn: lostUse !== undefined,
    firstPause: SETTLE_MS,
    pause: PAUSE_MS,
    onReply(latest) {
      if (lostUse && countOf(latest, lostUse.code) < countOf(stock, lostUse.code)) {
        onUsed(lostUse.code, lostUse.questionIndex);
        confirmUse(lostUse, POWERUP_USED);
      }
      setLostUse(undefined);
    },
  });
  const visiblePowerups = stock.filter(({ code, quantity }) => quantity > 0 || code in uses);
  if (visiblePowerups.length === 0) return null;
  return (
    <View style={styles.bar}>
      {visiblePowerups.map(({ code, quantity }) => {
        const isDisabled = code in uses || using.busy || lostUse !== undefined;
        return (
          <Pressable
            key={code}
            role="button"
            aria-label={`Use ${withSpaces(code)}, ${quantity} left`}
            aria-disabled={isDisabled}
            disabled={isDisabled}
            onPress={() => using.run({ code, questionIndex, skip: onSkip })}
            style={({ pressed }) => [styles.powerup, (isDisabled || pressed) && styles.dimmed]}
          >
            <Text style={styles.sign}>{lookUp(EMOJIS, code) ?? '⚡'}</Text>
            <Text style={styles.count}>{quantity}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: space.md },
  powerup: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minWidth: 58,
    minHeight: 44,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.pill,
    backgroundColor: colors.bg1,
  },
  dimmed: { opacity: 0.4 },
  sign: { fontSize: 17 },
  count: mintType.label,
});

import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { api } from '../../api/backend';
import { Button, Screen } from '../../member-frame/kit';
import { useAsync } from '../../member-frame/kit/useAsync';
import { authStore } from '../../services/auth';
import { colors } from '../../theme/colors';
import { list, number, present, record } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { useStore } from '../../utils/store';

/** What waits for a returning member. A call that fails counts as nothing there. */
async function readFigures() {
  const [rewards, wallet, boxes] = await Promise.all(
    [api.getDailyRewards(), api.getCoinWallet(), api.getGiftBoxPending()].map((reading) =>
      reading.catch(() => undefined),
    ),
  );
  const { balance_earned, diamonds } = record(wallet);
  return {
    streak: number(record(rewards).current_day),
    coins: number(present(balance_earned, diamonds)),
    gifts: list(Array.isArray(boxes) ? boxes : record(boxes).boxes).length,
  };
}

export default function WelcomeBackScreen({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const fullName = useStore(authStore, ({ user }) => user?.name);
  const figures = useAsync(readFigures, []);
  const name = fullName?.split(' ')[0] || 'Member';
  return (
    <Screen footer={<Button title="Jump back in" onPress={() => onNavigate('home')} />}>
      <View style={styles.page}>
        <View style={styles.badge}>
          <Text style={styles.letter}>{[...name][0]}</Text>
        </View>
        <Text style={styles.title} role="heading">
          Welcome back, {name}!
        </Text>
        <Text style={styles.line}>{streakLine(figures.data?.streak)}</Text>
        {figures.data ? (
          <View style={styles.cards}>
            <Figure color={colors.goldVal} value={`● ${figures.data.coins}`} label="coins" />
            {figures.data.gifts > 0 && (
              <Figure
                color={colors.greenVal}
                value={String(figures.data.gifts)}
                label={figures.data.gifts === 1 ? 'gift waiting' : 'gifts waiting'}
              />
            )}
          </View>
        ) : (
          <ActivityIndicator color={colors.greenVal} style={styles.loading} />
        )}
      </View>
    </Screen>
  );
}

function streakLine(day: number | undefined): string {
  if (day === undefined) return 'Ready when you are.';
  return day > 0
    ? `You've got a 🔥 ${day}-day streak going. Play today's challenge to keep it alive!`
    : 'Play today’s challenge to start a streak.';
}

function Figure({ color, value, label }: { color: string; value: string; label: string }) {
  return (
    <View style={styles.card} accessible aria-label={`${value.replace('● ', '')} ${label}`}>
      <Text style={[styles.value, { color }]}>{value}</Text>
      <Text style={styles.label}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
  badge: {
    width: 84,
    height: 84,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 42,
    backgroundColor: colors.greenVal,
  },
  letter: { fontSize: 36, fontWeight: '800', color: colors.bg1 },
  title: {
    marginTop: 20,
    fontSize: 25,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  line: {
    maxWidth: 320,
    marginTop: 8,
    fontSize: 15,
    lineHeight: 22,
    textAlign: 'center',
    color: colors.text2,
  },
  loading: { marginTop: 32 },
  cards: { flexDirection: 'row', gap: 12, marginTop: 28 },
  card: {
    minWidth: 124,
    alignItems: 'center',
    paddingHorizontal: 16,
    paddingVertical: 14,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 16,
    backgroundColor: colors.bg2,
  },
  value: { fontSize: 22, fontWeight: '800' },
  label: { marginTop: 2, fontSize: 13, color: colors.text2 },
});

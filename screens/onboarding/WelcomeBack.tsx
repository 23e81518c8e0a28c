/*
 * Greets a returning member by first name and shows the streak, coins and waiting gifts.
 * readFigures runs three reads side by side and merges them into one object, which useAsync hands
 * to the screen. The greeting and button are drawn straight away, while the cards have a loading
 * placeholder until that object exists.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { readDailyReward } from '@/member-frame/data/dailyReward';
import { readGiftBoxes } from '@/member-frame/data/giftBoxes';
import { Button, Card, LoadingState } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { authStore } from '@/services/auth';
import { colors } from '@/theme/colors';
import { firstPresent, number, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';

/** Loads what is waiting for a returning member. Leaves out what could not be loaded. */
async function readFigures() {
  // Each read has its own catch, because Promise.all rejects as soon as one of its promises does.
  // The fallbacks match what the screen can show: undefined gives the neutral streak line, the
  // dash takes the place of the coin number, and an empty list counts as 0 gifts, which hides that
  // card.
  const [reward, coins, boxes] = await Promise.all([
    readDailyReward().catch(() => undefined),
    readCoins().catch(() => '—'),
    readGiftBoxes().catch(() => []),
  ]);
  return { streak: reward?.currentDay, coins, gifts: boxes.length };
}

/**
 * Being async, it turns an exception at any step into a rejection, which the catch in readFigures
 * replaces with the dash.
 */
async function readCoins(): Promise<number> {
  const { balance_earned, diamonds }: Wire = requireReply(await api.getCoinWallet());
  // balance_earned is offered ahead of diamonds; swapping them could change the figure for a
  // wallet that has both.
  return number(firstPresent(balance_earned, diamonds));
}

export default function WelcomeBackScreen({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  const fullName = useStore(authStore, ({ user }) => user?.name);
  const figures = useAsync(readFigures, [], { neverAgain: true });
  // 'Full Name' gives 'Full'. A missing name, an empty one or one with a leading space gives
  // undefined or '', and `||` replaces both, so the title and the letter in the disc have
  // something to show.
  const name = fullName?.split(' ')[0] || 'Member';
  // Spreading the name splits it by code point, so a first character made of a surrogate pair,
  // such as an emoji, isn't cut in half.
  return (
    <MintPage centred footer={<Button title="Jump back in" onPress={() => onNavigate('home')} />}>
      <Headline
        symbol={
          <Disc size={84} background={colors.greenVal}>
            <Text style={styles.letter}>{[...name][0]}</Text>
          </Disc>
        }
        title={`Welcome back, ${name}!`}
        text={streakLine(figures.data?.streak)}
      />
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
        <LoadingState height={76} />
      )}
    </MintPage>
  );
}

/**
 * Undefined means not loaded yet or failed, and must stay apart from 0, which is a known absence
 * of a streak. So 5 gives "5-day streak", 0 invites the member to start one, and undefined claims
 * neither.
 */
function streakLine(day: number | undefined): string {
  if (day === undefined) return 'Ready when you are.';
  return day > 0
    ? `You've got a 🔥 ${day}-day streak going. Play today's challenge to keep it alive!`
    : 'Play today’s challenge to start a streak.';
}

/**
 * `accessible` joins both texts into one element for screen readers. The label drops the
 * decorative dot, so '● 120' with 'coins' is read as "120 coins".
 */
function Figure({ color, value, label }: { color: string; value: string; label: string }) {
  return (
    <Card style={styles.card}>
      <View accessible aria-label={`${value.replace('● ', '')} ${label}`}>
        <Text style={[styles.value, { color }]}>{value}</Text>
        <Text style={styles.label}>{label}</Text>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  letter: { fontSize: 36, fontWeight: '800', color: colors.bg1 },
  cards: { flexDirection: 'row', justifyContent: 'center', gap: 12 },
  card: { minWidth: 124 },
  value: { fontSize: 22, fontWeight: '800', textAlign: 'center' },
  label: { marginTop: 2, fontSize: 13, textAlign: 'center', color: colors.text2 },
});

/*
 * Presents the content of a box: a tile on a pulsing glow with dots flying outwards, then a name,
 * a text and up to three figures. Everything shown is derived from the reward, the balance and
 * `isClaimed`; the only state is the direction of the glow. What the server sent for name, text
 * and emoji comes first, and the helpers below fill in what is absent.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { GiftReward } from '@/member-frame/data/giftBoxes';
import { Heading } from '@/member-frame/kit/Heading';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

/**
 * Twelve end points, 30 degrees apart on a circle with a radius of 110, moved up by 40. Index 0
 * ends at x 110, y -40. Index 3 is at 90 degrees and ends at about x 0, y 70, which is below the
 * centre because y grows downwards.
 */
const PARTICLES = Array.from({ length: 12 }, (_, index) => {
  const angle = (index * 30 * Math.PI) / 180;
  return { index, x: 110 * Math.cos(angle), y: 110 * Math.sin(angle) - 40 };
});
/**
 * There are half as many tints as dots, so dots 0 and 6, which fly in opposite directions, share a
 * colour.
 */
const TINTS = [
  colors.gold,
  colors.green,
  colors.purple,
  colors.red,
  colors.orange,
  colors.cyan,
] as const;

interface RevealProps {
  reward: GiftReward;
  /** The balance of the cash wallet, as the server wrote it. Empty if it isn't known. */
  balance: string;
  /**
   * Only affects the fallback text: a reward with its own `about` shows that in both cases.
   */
  isClaimed: boolean;
}

export function Reveal({ reward, balance, isClaimed }: RevealProps) {
  const { coins, cash } = reward;
  // Cash decides the colours, even if the reward also has coins.
  const look = cash
    ? { ink: colors.goldVal, glow: colors.goldBorder, tile: '#FEF9E2', edge: colors.gold }
    : { ink: colors.greenVal, glow: colors.greenBorder, tile: colors.bg3, edge: colors.green };
  // An absent part yields false and is filtered out. Coins are compared with undefined, so a count
  // of 0 still gets its figure. If nothing is left, the whole block is omitted.
  const figures = [
    coins !== undefined && { value: `🪙 ${coins}`, label: 'Coins earned', color: colors.goldVal },
    cash !== undefined && { value: `$ ${cash}`, label: 'Cash prize', color: colors.greenVal },
    balance !== '' && { value: `$ ${balance}`, label: 'Wallet balance' },
  ].filter((figure) => figure !== false);
  // The glow comes first so that the dots and the tile are painted over it. Scale and opacity of
  // the tile sit in separate wrappers, because only the scale uses a spring.
  return (
    <View style={styles.reveal}>
      <Eased from={{ opacity: 0 }} to={{}} ms={300}>
        <Text style={styles.got}>YOU GOT</Text>
      </Eased>
      <View style={styles.stage}>
        <Glow color={look.glow} />
        {PARTICLES.map(({ index, x, y }) => (
          <Particle key={index} x={x} y={y} color={TINTS[index % TINTS.length] ?? colors.gold} />
        ))}
        <Eased from={{ opacity: 0 }} to={{}} ms={300}>
          <Eased from={{ scale: 0.5 }} to={{}} ms={300} spring={{ tension: 80, friction: 5 }}>
            <View style={[styles.tile, { backgroundColor: look.tile, borderColor: look.edge }]}>
              <Text allowFontScaling={false} style={styles.sign}>
                {reward.emoji || (reward.isCash ? '💸' : '🪙')}
              </Text>
            </View>
          </Eased>
        </Eased>
      </View>
      <Eased from={{ opacity: 0 }} to={{}} ms={300} style={styles.words}>
        <Heading level={1} style={[styles.name, { color: look.ink }]}>
          {nameOf(reward)}
        </Heading>
        <Text style={styles.about}>{reward.about || aboutOf(reward, isClaimed)}</Text>
        {figures.length > 0 && <Figures figures={figures} />}
      </Eased>
    </View>
  );
}

/**
 * The first match wins, so a nameless reward of 50 coins and some cash is called "50 Coins". Zero
 * coins fall through to the cash.
 */
function nameOf({ name, coins, cash }: GiftReward): string {
  if (name) return name;
  if (coins) return `${coins} Coins`;
  return cash ? `$ ${cash}` : 'Mystery Reward';
}

/** Returns the text under the reward. It says "added" only after the server has credited it. */
function aboutOf({ coins, cash }: GiftReward, isClaimed: boolean): string {
  if (!isClaimed) return 'Claim it to add it to your account.';
  // Coins are checked before cash here too, which keeps this text in line with the name.
  if (coins) {
    return 'Added to your coin wallet. Spend on cosmetics & power-ups in the Coin Shop.';
  }
  return cash
    ? 'Cash sent straight to your Brivano wallet, ready to claim your rewards.'
    : 'Your reward has been added to your account.';
}

/** A glow that pulses while the page is open. */
function Glow({ color }: { color: string }) {
  // It starts bright, so the first run goes from 0.6 to 1. Each time a run comes to rest the flag
  // flips, which starts the next run the other way. At 900 ms a run, a full pulse takes 1.8
  // seconds.
  const [isBright, setBright] = useState(true);
  return (
    <Eased
      from={{ opacity: 0.6 }}
      to={{ opacity: isBright ? 1 : 0.6 }}
      ms={900}
      onRest={() => setBright((previous) => !previous)}
      style={[styles.glow, { backgroundColor: color }]}
    />
  );
}

/**
 * Movement and fading need separate wrappers because their timing differs: the dot travels for 600
 * ms, while the fade starts at 300 ms and ends at 800 ms.
 */
function Particle({ x, y, color }: { x: number; y: number; color: string }) {
  return (
    <Eased from={{}} to={{ x, y }} ms={600} style={styles.particle}>
      <Eased from={{ opacity: 1 }} to={{ opacity: 0 }} ms={500} delay={300}>
        <View style={[styles.dot, { backgroundColor: color }]} />
      </Eased>
    </Eased>
  );
}

const styles = StyleSheet.create({
  reveal: { alignItems: 'center', gap: space.md, marginBottom: space.md },
  got: { fontSize: 15, fontWeight: '800', letterSpacing: 2, color: colors.text2 },
  stage: { width: 240, height: 240, alignItems: 'center', justifyContent: 'center' },
  glow: { position: 'absolute', width: 210, height: 210, borderRadius: 105 },
  particle: { position: 'absolute' },
  dot: { width: 12, height: 12, borderRadius: 6 },
  tile: {
    width: 130,
    height: 130,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: 30,
  },
  sign: { fontSize: 64 },
  words: { alignSelf: 'stretch', gap: space.md },
  name: { fontSize: 30, fontWeight: '800', textAlign: 'center' },
  about: { fontSize: 15, lineHeight: 22, textAlign: 'center', color: colors.text2 },
});

/*
 * Shows the time until a pool starts in a large disc. The caller passes the seconds left and this
 * code runs no timer, so the display changes only when a new value comes in. The same number
 * selects the time format, the text size, the spoken label and whether the screen is kept on.
 */
import { StyleSheet, Text } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Heading } from '@/member-frame/kit/Heading';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useKeepScreenOn } from '@/member-frame/kit/useKeepScreenOn';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { minutesAndSeconds } from '@/utils/dates';

const HOUR = 3_600;

/** "45", "4:05" or "4 h 31 min" */
function formatTime(seconds: number): string {
  // 99 stays "99", while 100 goes on to the minutes format.
  if (seconds < 100) return String(seconds);
  if (seconds < HOUR) return minutesAndSeconds(seconds);
  // Leftover seconds are dropped: 16,290 gives 4 hours, and the remaining 1,890 seconds give 31
  // minutes.
  return `${Math.floor(seconds / HOUR)} h ${Math.floor((seconds % HOUR) / 60)} min`;
}

/** With less time left than this, the member waits on the page. */
const SOON_SECONDS = 600;

export function StartingIn({ seconds }: { seconds: number }) {
  useKeepScreenOn(seconds < SOON_SECONDS);
  const time = formatTime(seconds);
  // The spoken label adds "seconds" below the same limit of 100 that `formatTime` uses for plain
  // numbers, so the two must change together. Anything longer than two characters, such as "4:05",
  // takes the smaller font to fit the disc.
  return (
    <MintPage centred>
      <Heading level={1} style={styles.title}>
        Pool starting in...
      </Heading>
      <Disc
        accessible
        role="timer"
        aria-label={seconds < 100 ? `${time} seconds` : time}
        size={150}
        background={colors.greenVal}
        style={styles.disc}
      >
        <Text allowFontScaling={false} style={[styles.count, time.length > 2 && styles.long]}>
          {time}
        </Text>
      </Disc>
      <Text style={styles.ready}>Get ready!</Text>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  title: { ...mintType.h1, textAlign: 'center' },
  disc: { alignSelf: 'center', marginVertical: space.lg },
  count: { fontSize: 60, fontWeight: '800', color: colors.btnInk },
  long: { fontSize: 30, textAlign: 'center' },
  ready: { fontSize: 17, fontWeight: '700', textAlign: 'center', color: colors.text2 },
});

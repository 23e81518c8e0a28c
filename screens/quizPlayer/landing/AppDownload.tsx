/*
 * Asks the server for the latest app version and, if that differs from the running one, shows a
 * card whose button opens the download. While there is no version to offer, and in Play builds, it
 * renders nothing. Size and changelog have fallbacks, so the version alone is enough to show the
 * card.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card, Heading } from '@/member-frame/kit';
import { useAsync } from '@/member-frame/kit/useAsync';
import { APP_VERSION, IS_PLAY_BUILD } from '@/platform/settings';
import { openDownload, packageAddress } from '@/services/download';
import { colors, mintType } from '@/theme/colors';
import { number, record, text } from '@/utils/json';

const USUAL_MB = 49;
const USUAL_CHANGELOG = 'Record clips, earn Diamonds, get paid — all from your phone.';

/** Offers another version of the app if the server has one. Hidden otherwise. */
export function AppDownload() {
  // Has to stay above the early return, because React hooks must run in the same order on each
  // render.
  const { data } = useAsync(async () => record(await api.read('/app/version')), [], {
    neverAgain: true,
  });
  const latestVersion = text(data?.latest_version);
  // The versions are compared as plain strings, without any notion of newer or older.
  if (IS_PLAY_BUILD || !latestVersion || latestVersion === APP_VERSION) return null;
  // A size that is missing or 0 shows as 49 MB.
  const size = number(data?.apk_size_mb) || USUAL_MB;
  return (
    <Card style={styles.card}>
      <Text aria-hidden style={styles.sign}>
        🔄
      </Text>
      <Heading style={styles.title}>Update Available!</Heading>
      <Text style={styles.text}>{`v${APP_VERSION} → v${latestVersion}`}</Text>
      <Text style={styles.text}>{text(data?.changelog) || USUAL_CHANGELOG}</Text>
      <Button
        title={`Update to v${latestVersion}`}
        onPress={() => openDownload(packageAddress(text(data?.apk_url)))}
      />
      <Text style={styles.text}>{`v${latestVersion} · ${size} MB · Android 7+`}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: 8 },
  sign: { fontSize: 34 },
  title: { fontSize: 19, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, textAlign: 'center' },
});

/*
 * Reads the latest version and its download address from the server, and turns them into a banner
 * that starts the download. The banner has two wordings, one for a newer version and one for a
 * member who is up to date. It renders nothing in Play builds, before the data is there, or if
 * `packageAddress` doesn't return the address unchanged.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Banner } from '@/member-frame/cards/Banner';
import { Disc } from '@/member-frame/kit/Disc';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { APP_VERSION, IS_PLAY_BUILD, PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { openDownload, packageAddress } from '@/services/download';
import { c, type } from '@/theme/tokens';
import { record, text } from '@/utils/json';
import { compareVer } from '@/utils/version';

/** Shows the app's version, and offers the latest one. */
export function UpdateCard() {
  // Stays above the early return, because React needs the same hooks in the same order on each
  // render.
  const { data } = useCached('app version', readVersion, []);
  // Members must only install the app from the store or over a secure connection.
  if (IS_PLAY_BUILD || !data?.url || packageAddress(data.url) !== data.url) return null;
  const { url, version } = data;
  // Strictly greater, so an equal or older version on the server gets the "Get the latest version"
  // wording.
  const isNewer = compareVer(version, APP_VERSION) > 0;
  // Strips the scheme, so that the text shows a short host name.
  const host = PUBLIC_WEB_ORIGIN.replace(/^https?:\/\//, '');
  return (
    <Banner
      label={isNewer ? `Update available, version ${version}` : 'Download the latest version'}
      onPress={() => void openDownload(url)}
      style={isNewer && styles.newer}
    >
      <Disc size={40} background={c.greenCircle}>
        <Icon
          name={isNewer ? 'arrow-down-circle-outline' : 'refresh-outline'}
          size={22}
          color={c.green}
        />
      </Disc>
      <View style={styles.words}>
        <Text style={type.h3}>{isNewer ? `Update to v${version}` : 'Get the latest version'}</Text>
        <Text style={type.small}>
          You are on v{APP_VERSION}
          {isNewer ? `. Downloads from ${host}.` : ', the current version.'}
        </Text>
      </View>
      <Icon name="chevron-forward" size={18} color={c.muted} />
    </Banner>
  );
}

/**
 * Turns the untyped reply into two strings. Without a version it reports the installed one, so the
 * banner offers a plain download instead of an update.
 */
async function readVersion(): Promise<{ url: string; version: string }> {
  const reply = record(await api.appVersion());
  return { url: text(reply.apk_url), version: text(reply.latest_version) || APP_VERSION };
}

const styles = StyleSheet.create({
  newer: { borderColor: c.green, backgroundColor: c.greenSoft },
  words: { flex: 1, minWidth: 0 },
});

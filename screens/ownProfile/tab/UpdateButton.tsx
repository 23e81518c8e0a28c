/*
 * Compares the server's latest version with the running one and offers a download, with a line
 * below that names the installed version. The comparison sets the icon, the title and the
 * accessibility label of the button. In a Play build the button is left out and only the line
 * remains.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { Button } from '@/member-frame/kit';
import { useCached } from '@/member-frame/kit/useCached';
import { APP_VERSION, IS_PLAY_BUILD } from '@/platform/settings';
import { openDownload, packageAddress } from '@/services/download';
import { type } from '@/theme/tokens';
import { record, text } from '@/utils/json';
import { compareVer } from '@/utils/version';

/**
 * Downloads the newest version, or the same one again. Not for builds from an app store, where this
 * isn't allowed.
 */
export function UpdateButton() {
  // Runs in a Play build too, because a hook can't be called conditionally.
  const { data } = useCached('version', api.appVersion, []);
  const { latest_version, apk_url } = record(data);
  const latestVersion = text(latest_version);
  // The empty check comes first, so compareVer never gets an empty version. With 1.4.0 installed,
  // 1.5.0 from the server turns the title into "Update to v1.5.0"; another 1.4.0 keeps the plain
  // download title.
  const isNewer = latestVersion !== '' && compareVer(latestVersion, APP_VERSION) > 0;
  return (
    <View style={styles.update}>
      {!IS_PLAY_BUILD && (
        <Button
          variant="secondary"
          icon={isNewer ? 'arrow-down-circle-outline' : 'cloud-download-outline'}
          title={isNewer ? `Update to v${latestVersion}` : 'Download the latest version'}
          accessibilityLabel={isNewer ? `Update available, version ${latestVersion}` : undefined}
          onPress={() => void openDownload(packageAddress(text(apk_url)))}
        />
      )}
      <Text style={[type.small, styles.version]}>
        {`You are on version ${APP_VERSION}${isNewer || IS_PLAY_BUILD ? '' : ', the current version'}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  update: { gap: 6 },
  version: { textAlign: 'center' },
});

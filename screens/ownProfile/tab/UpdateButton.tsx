import { StyleSheet, Text, View } from 'react-native';
import { api } from '../../../api/backend';
import { Button } from '../../../member-frame/kit';
import { useCached } from '../../../member-frame/kit/useCached';
import { APP_VERSION } from '../../../platform/settings';
import { openDownload, packageAddress } from '../../../services/download';
import { type } from '../../../theme/tokens';
import { record, text } from '../../../utils/json';
import { compareVer } from '../../../utils/version';

/** Fetches the app's newest version, or the same one again. */
export function UpdateButton() {
  const { data } = useCached('version', api.appVersion, []);
  const { latest_version, apk_url } = record(data);
  const latest = text(latest_version);
  const isNewer = latest !== '' && compareVer(latest, APP_VERSION) > 0;
  return (
    <View style={styles.update}>
      <Button
        variant="secondary"
        icon={isNewer ? 'arrow-down-circle-outline' : 'cloud-download-outline'}
        title={isNewer ? `Update to v${latest}` : 'Download the latest version'}
        accessibilityLabel={isNewer ? `Update available, version ${latest}` : undefined}
        onPress={() => void openDownload(packageAddress(text(apk_url)))}
      />
      <Text style={[type.small, styles.version]}>
        {`You are on version ${APP_VERSION}${isNewer ? '' : ', the current version'}`}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  update: { gap: 6 },
  version: { textAlign: 'center' },
});

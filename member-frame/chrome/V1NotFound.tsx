/*
 * Stands in for a screen that the app can't show: it names the requested key and offers one
 * button, which calls onHome.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit/Button';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { c, centredPage, space, type } from '@/theme/tokens';

interface V1NotFoundProps {
  /**
   * Shown to the member between quotation marks exactly as it was passed in.
   */
  screenKey: string;
  onHome: () => void;
}

export function V1NotFound({ screenKey, onHome }: V1NotFoundProps) {
  return (
    <View style={styles.page}>
      <Icon name="help-circle-outline" size={44} color={c.muted} />
      <Heading level={1} style={[type.h2, styles.centred]}>
        That screen is not available
      </Heading>
      <Text style={[type.small, styles.centred, styles.words]}>
        “{screenKey}” is not part of this version of the app.
      </Text>
      <Button title="Go home" onPress={onHome} style={styles.button} />
    </View>
  );
}

/**
 * The shared page style is spread first, so the gap and background set here win over its own. The
 * limit of 300 keeps the sentence in short lines on a wide window.
 */
const styles = StyleSheet.create({
  page: {
    ...centredPage,
    gap: space.sm,
    backgroundColor: c.white,
  },
  centred: { textAlign: 'center' },
  words: { maxWidth: 300 },
  button: { marginTop: space.md, paddingHorizontal: space.xl },
});

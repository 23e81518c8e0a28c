import { StyleSheet, Text } from 'react-native';
import { Button } from '../../../member-frame/kit';
import { useCopied } from '../../../member-frame/kit/copy';
import { Notice } from '../../../member-frame/kit/Notice';
import { colors } from '../../../theme/colors';
import { burnsCode } from '../ownCode';

/** How the member's code gets into what they post. */
export function CodeNote({ code }: { code: string }) {
  const { copied, copy } = useCopied();
  if (burnsCode) {
    return (
      <Text
        style={styles.code}
      >{`🔑 Your code ${code || '...'} is burned into the video on export.`}</Text>
    );
  }
  return (
    <Notice
      tone="orange"
      text={`Your code can’t be put into the video here. Write ${code || 'it'} into your post.`}
    >
      {code !== '' && (
        <Button
          title={copied ? 'Copied' : 'Copy'}
          variant="secondary"
          onPress={() => void copy(code)}
        />
      )}
    </Notice>
  );
}

const styles = StyleSheet.create({
  code: { marginBottom: 10, fontSize: 13, lineHeight: 18, color: colors.text2 },
});

import { View } from 'react-native';
import { Notice } from '../../member-frame/kit/Notice';

/** Diamonds may have moved or not: the next try, under the same key, tells. */
export function NoAnswer({ title, text }: { title: string; text: string }) {
  return (
    <View role="alert">
      <Notice tone="orange" icon="alert-circle-outline" title={title} text={text} />
    </View>
  );
}

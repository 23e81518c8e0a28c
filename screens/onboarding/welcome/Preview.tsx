import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Section } from '../../../member-frame/kit/layout';
import { Rail, type RailHeight, SeeAll } from '../../../member-frame/kit/Rail';
import { space } from '../../../theme/tokens';

interface PreviewProps<T> {
  title: string;
  load: { loading: boolean };
  list: readonly T[] | undefined;
  height: RailHeight;
  onAll: () => void;
  children: (item: T) => ReactNode;
}

/** A heading with a row of cards. Renders nothing if there are no cards. */
export function Preview<T>({ title, onAll, ...cards }: PreviewProps<T>) {
  const rail = <Rail {...cards} />;
  if (cards.load.loading) return rail;
  if (!cards.list?.length) return null;
  return (
    <View style={styles.preview}>
      <Section title={title} action={<SeeAll of={title.toLowerCase()} onPress={onAll} />}>
        {rail}
      </Section>
    </View>
  );
}

const styles = StyleSheet.create({
  preview: { marginTop: space.lg, marginBottom: -space.md },
});

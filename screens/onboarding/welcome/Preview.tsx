import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Section } from '@/member-frame/kit/layout';
import { Rail, type RailHeight, SeeAll } from '@/member-frame/kit/Rail';
import { Strip } from '@/member-frame/kit/Strip';
import { space } from '@/theme/tokens';

interface PreviewProps<T> {
  title: string;
  load: { loading: boolean };
  list: readonly T[] | undefined;
  height: RailHeight;
  onAll: () => void;
  children: (item: T) => ReactNode;
}

/** A heading with a row of cards. Renders nothing if there are no cards. */
export function Preview<T>({ title, onAll, ...railProps }: PreviewProps<T>) {
  const { load, list = [], children } = railProps;
  if (load.loading) return <Rail {...railProps} />;
  if (list.length === 0) return null;
  return (
    <View style={styles.preview}>
      <Section title={title} action={<SeeAll listName={title.toLowerCase()} onPress={onAll} />}>
        {/* Not a `Rail`, whose virtual list would make the app's first page slower to load. */}
        <Strip gap={0}>{list.map(children)}</Strip>
      </Section>
    </View>
  );
}

const styles = StyleSheet.create({
  preview: { marginTop: space.lg, marginBottom: -space.md },
});

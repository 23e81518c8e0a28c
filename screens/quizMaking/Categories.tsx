/*
 * Lets the member pick a quiz category from chips, or shows the loading state or a link to try
 * again. The caller owns both the loading and the chosen id.
 */
import { StyleSheet, Text } from 'react-native';
import type { QuizCategory } from '@/member-frame/data/quizEconomy';
import { LoadingState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import type { AsyncState } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';

interface CategoriesProps {
  load: AsyncState<QuizCategory[]>;
  value: number;
  onChange: (id: number) => void;
  required?: boolean;
}

/**
 * Data that is already there keeps its chips even if there is also an error, since the link needs
 * an error without data. Chips use string keys, so id 6 becomes "6" and Number turns it back.
 */
export function Categories({ load, value, onChange, required }: CategoriesProps) {
  return (
    <>
      <Text style={styles.label}>{required ? 'Category *' : 'Category'}</Text>
      {load.loading && <LoadingState />}
      {load.error && !load.data && (
        <TextLink title="The categories could not be loaded. Try again" onPress={load.reload} />
      )}
      {load.data && (
        <Chips
          value={String(value)}
          options={load.data.map(({ id, name }) => ({ key: String(id), label: name }))}
          onChange={(id) => onChange(Number(id))}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  label: { marginTop: 16, marginBottom: 8, fontSize: 14, fontWeight: '700', color: colors.text2 },
});

/*
 * Shows a list of quiz categories in whichever states its async source reports: a placeholder, the
 * chips or an error with a retry. The three conditions are independent, so chips stay visible
 * beside the error if old data is still there.
 */
import type { QuizCategory } from '@/member-frame/data/quizEconomy';
import { Button, LoadingState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { Notice } from '@/member-frame/kit/Notice';
import type { AsyncState } from '@/member-frame/kit/useAsync';

interface QuizCategoryChipsProps {
  categories: AsyncState<QuizCategory[]>;
  /** 0 means the first category. */
  value: number;
  /**
   * Chips use string keys, so id 3 goes in as "3" and comes back through `Number` as 3.
   */
  onChange: (id: number) => void;
}

/** Lets the member choose the category of a new quiz. */
export function QuizCategoryChips({ categories, value, onChange }: QuizCategoryChipsProps) {
  // While `value` is 0, the first category only looks chosen: `onChange` isn't called, so the
  // parent still holds 0.
  const { data, loading, error, reload } = categories;
  return (
    <>
      {loading && <LoadingState height={40} />}
      {data && (
        <Chips
          value={`${value || data[0]?.id}`}
          options={data.map(({ id, name }) => ({ key: `${id}`, label: name }))}
          onChange={(key) => onChange(Number(key))}
        />
      )}
      {error && (
        <Notice tone="red" text="Could not load the categories">
          <Button title="Retry" variant="secondary" onPress={reload} />
        </Notice>
      )}
    </>
  );
}

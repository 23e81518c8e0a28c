/*
 * Asks for the basics of a business: name, category, type, history and public description. The
 * step keeps no state: field(name) supplies the value, change handler, error and ref of a
 * question, and these are spread onto the widget that shows it. The categories come from the
 * caller, while the other two lists of options are fixed here.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Category } from '@/screens/merchant/apply/calls';
import { Choices } from '@/screens/merchant/apply/widgets/Choices';
import { Field } from '@/screens/merchant/apply/widgets/Field';
import { Label } from '@/screens/merchant/apply/widgets/Label';
import { Problem } from '@/screens/merchant/apply/widgets/Problem';
import { c, radius, space, type } from '@/theme/tokens';
import type { Question, StepProps } from './step';

/**
 * The key identifies the option and the label is what the member reads, so a label can be reworded
 * without touching stored answers, but a key cannot.
 */
const TYPES = [
  { key: 'sole', label: 'Sole proprietor' },
  { key: 'company', label: 'Registered company' },
  { key: 'partnership', label: 'Partnership' },
];

/**
 * The ranges follow each other without overlap, from not yet trading to more than three years.
 */
const HISTORIES = [
  { key: 'new', label: 'Just starting' },
  { key: 'under1', label: 'Under 1 year' },
  { key: '1to3', label: '1–3 years' },
  { key: 'over3', label: 'Over 3 years' },
];

/**
 * The names given to field are the keys of the answers. Its result is spread last, so it would
 * override a prop of the same name written before it.
 */
export function Business({ field, categories }: StepProps) {
  return (
    <>
      <Field label="Business name *" maxLength={80} {...field('name')} />
      <Categories categories={categories} {...field('category_id')} />
      <Choices label="Business type *" options={TYPES} {...field('business_type')} />
      <Choices
        label="How long have you been operating?"
        options={HISTORIES}
        {...field('operating_history')}
      />
      <Field
        label="Short public description *"
        placeholder="What you sell and what makes you worth a visit"
        multiline
        maxLength={300}
        {...field('description')}
      />
      <Text style={styles.tip}>Tip: say what you sell, and what customers love about you.</Text>
    </>
  );
}

/**
 * Extends the props that field returns, so one spread connects the chips to their question just
 * like the shared widgets.
 */
interface CategoriesProps extends Question {
  categories: readonly Category[];
}

/**
 * Behaves as a radio group: pressing a chip reports its id, and pressing the chosen one reports
 * the same id again, so a choice can be changed but not cleared. With an empty list, only the
 * label and any problem remain.
 */
function Categories({ categories, value, onChange, error, ref }: CategoriesProps) {
  return (
    <View ref={ref}>
      <Label text="Category *" />
      <View role="radiogroup" aria-label="Category" style={styles.chips}>
        {categories.map(({ id, name }) => {
          // The comparison is strict, so the answer must have the same type as the category's id;
          // the text "3" would not select the id 3. Without a match, no chip is chosen.
          const isChosen = id === value;
          return (
            <Pressable
              key={id}
              role="radio"
              aria-checked={isChosen}
              onPress={() => onChange(id)}
              style={[styles.chip, isChosen && styles.chosen]}
            >
              <Text style={[styles.name, isChosen && styles.chosenName]}>{name}</Text>
            </Pressable>
          );
        })}
      </View>
      <Problem error={error} />
    </View>
  );
}

/**
 * The chosen styles come second in the style arrays above and so override the white background and
 * dark text of a normal chip.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  chip: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.pill,
    backgroundColor: c.white,
  },
  chosen: { borderColor: c.green, backgroundColor: c.green },
  name: { fontSize: 14, fontWeight: '600', color: c.text },
  chosenName: { color: c.white },
  tip: { ...type.small, marginTop: space.sm, lineHeight: 19 },
});

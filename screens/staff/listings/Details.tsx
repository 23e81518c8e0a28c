/*
 * Draws the first step of the listing form: photos, name, category, unit, description and stock.
 * The fields are bound to the shared `form` by name, so typed values outlive this component when
 * the second step takes its place. It checks and saves nothing itself.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { MAY_BE_SAVED } from '@/member-frame/kit/forms/useRebasedStock';
import { Field, type PickedPhotos, Select, SwitchRow } from '@/member-frame/kit/portal';
import type { AdminOptions } from '@/screens/staff/calls';
import { space, type } from '@/theme/tokens';
import type { ListingForm } from './form';
import { Photos } from './Photos';

interface DetailsProps {
  form: ListingForm;
  picker: PickedPhotos;
  options: AdminOptions;
  /** The cover photo that the listing already has. */
  cover: string | undefined;
  /** The reply to a save was lost. */
  mayBeSaved: boolean;
}

/**
 * The stock field is drawn only while stock is tracked. The switch changes `trackStock` alone, so
 * an amount typed before is there again when tracking is turned back on. The note about a lost
 * reply sits below the stock but doesn't depend on the switch.
 */
export function Details({ form, picker, options, cover, mayBeSaved }: DetailsProps) {
  // `category` and `unit` are also handed to `optionsWith`, which adds them to the choices. With
  // “Groceries” and “Drinks” on offer and “Snacks” as the present value, all three can be chosen.
  // A value already in the list isn't repeated, thanks to the Set, and an empty one is filtered
  // out.
  const { trackStock, unit, category } = form.values;
  return (
    <>
      <Photos picker={picker} cover={cover} />
      <Field
        {...form.text('name')}
        label="Product or service name"
        required
        maxLength={80}
        autoCapitalize="sentences"
      />
      <Select
        {...form.field('category')}
        label="Category"
        required
        options={optionsWith(options.itemCategories, category)}
      />
      <Select {...form.field('unit')} label="Unit" options={optionsWith(options.itemUnits, unit)} />
      <Field {...form.text('description')} label="Description" multiline maxLength={500} />
      <Card>
        <SwitchRow
          label="Track stock"
          sub="Show members when it is running low or sold out."
          isOn={trackStock}
          onChange={(isOn) => form.change({ trackStock: isOn })}
        />
        {trackStock && (
          <AmountField
            {...form.text('stock')}
            boxed
            label={unit ? `In stock (${unit})` : 'In stock'}
            required
            maxDecimals={2}
            style={styles.stock}
          />
        )}
        {mayBeSaved && <Text style={type.small}>{MAY_BE_SAVED}</Text>}
      </Card>
    </>
  );
}

/** Includes the listing's own value, even if it isn't in the list any more. */
const optionsWith = (names: readonly string[], current: string) =>
  [...new Set([...names, current])].filter(Boolean).map((value) => ({ value, label: value }));

const styles = StyleSheet.create({ stock: { marginTop: space.md } });

import { Pressable, View } from 'react-native';
import { Icon } from '../../platform/Icon';
import { radius, space } from '../../theme/tokens';
import { Input } from './Input';
import { painted, usePalette } from './palette';

interface SearchFieldProps {
  value: string;
  onChange: (typed: string) => void;
  placeholder: string;
}

/** Names are typed as they come: no capitals or corrections are forced on them. */
export function SearchField({ value, onChange, placeholder }: SearchFieldProps) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  return (
    <View style={styles.field}>
      <Icon name="search" size={18} color={palette.muted} />
      <Input
        value={value}
        onChangeText={onChange}
        placeholder={placeholder}
        aria-label={placeholder}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        style={styles.input}
      />
      {value !== '' && (
        <Pressable
          role="button"
          aria-label="Clear search"
          onPress={() => onChange('')}
          style={styles.clear}
        >
          <Icon name="close-circle" size={18} color={palette.muted} />
        </Pressable>
      )}
    </View>
  );
}

const stylesFor = painted((p) => ({
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 46,
    paddingLeft: space.md,
    borderRadius: radius.md,
    backgroundColor: p.sunken,
  },
  input: {
    flex: 1,
    minHeight: 46,
    paddingHorizontal: space.sm,
    fontSize: 15,
  },
  clear: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
}));

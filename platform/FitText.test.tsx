import { render, screen } from '@testing-library/react-native';
import { FitText } from './FitText';

test.each([
  ['Wanjiku Kamau Otieno', 2],
  // One line more would let it break.
  ['wanjiku_kamau', 1],
  // On one line nobody could read it.
  ['the_quickest_player_of_nairobi', 2],
])('a name takes no line in which a word of it could go on: %s', (name, lines) => {
  render(
    <FitText size={14} lines={2}>
      {name}
    </FitText>,
  );
  expect(screen.getByText(name).props.numberOfLines).toBe(lines);
});

import { render, screen } from '@testing-library/react-native';
import { FitText } from './FitText';

test.each([
  ['Wanjiku Kamau Otieno', 2],
  // With one more line, the word could break.
  ['wanjiku_kamau', 1],
  // On one line, it would be too small to read.
  ['the_quickest_player_of_nairobi', 2],
])('a name gets no extra line in which a word could break: %s', (name, lines) => {
  render(
    <FitText size={14} maxLines={2}>
      {name}
    </FitText>,
  );
  expect(screen.getByText(name).props.numberOfLines).toBe(lines);
});

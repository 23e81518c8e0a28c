import { render, screen } from '@testing-library/react-native';
import KitGallery from './KitGallery';

type Drawn = string | null | Drawn[] | { type: string; children: Drawn[] | null };

/** Texts that stand outside of a text element: Android ends the app, the browser draws them. */
function looseTexts(drawn: Drawn, within?: string): string[] {
  if (typeof drawn === 'string') return within === 'Text' ? [] : [drawn];
  if (Array.isArray(drawn)) return drawn.flatMap((one) => looseTexts(one, within));
  return looseTexts(drawn?.children ?? [], drawn?.type);
}

it('draws every piece of the kits as Android wants it', async () => {
  render(<KitGallery />);
  await screen.findByText('Form');
  expect(looseTexts(screen.toJSON())).toEqual([]);
});

import { flag, part, recordOf, words } from '../../api/fields';
import { faToEmoji } from '../../utils/faToEmoji';

const toCosmetics = recordOf({
  /** The colour of a frame around the picture; empty without one. */
  border: words('border'),
  flair: words('flair_icon'),
  nameColor: words('name_color'),
  nameStyle: flag('name_style'),
  theme: flag('theme'),
});

export type Cosmetics = ReturnType<typeof toCosmetics>;

/** What a member wears, where the server knows of such things. */
export const cosmeticsIn = part('cosmetics', toCosmetics);

export const frameOf = ({ border = '' }: Partial<Cosmetics> = {}): string | undefined =>
  /^#[\da-f]{6}$/i.test(border) ? border : undefined;

export const withFlair = (name: string, { flair = '' }: Partial<Cosmetics> = {}): string =>
  [name, faToEmoji(flair, '')].filter(Boolean).join(' ');

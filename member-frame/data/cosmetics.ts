import { flag, nested, recordOf, textFrom } from '@/api/fields';
import { faToEmoji } from '@/utils/faToEmoji';

const toCosmetics = recordOf({
  /** The colour of the frame around the picture, or "". */
  border: textFrom('border'),
  flair: textFrom('flair_icon'),
  nameColor: textFrom('name_color'),
  nameStyle: flag('name_style'),
  theme: flag('theme'),
});

export type Cosmetics = ReturnType<typeof toCosmetics>;

/** Reads the cosmetics that a member uses. Undefined if the server sends none. */
export const cosmeticsIn = nested('cosmetics', toCosmetics);

export const frameOf = ({ border = '' }: Partial<Cosmetics> = {}): string | undefined =>
  /^#[\da-f]{6}$/i.test(border) ? border : undefined;

export const withFlair = (name: string, { flair = '' }: Partial<Cosmetics> = {}): string =>
  [name, faToEmoji(flair, '')].filter(Boolean).join(' ');

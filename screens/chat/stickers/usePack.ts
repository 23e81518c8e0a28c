import { useState } from 'react';
import {
  createStickerPack,
  listStickerPacks,
  type StickerPack,
} from '../../../member-frame/data/stickers';
import { useAsync } from '../../../member-frame/kit/useAsync';

/** The pack for a new sticker: one of the member's own, a new one, or none. */
export function usePack() {
  const { data: known = [] } = useAsync(listStickerPacks, []);
  const [made, setMade] = useState<readonly StickerPack[]>([]);
  const [chosen, setChosen] = useState<number>();
  const [newName, setNewName] = useState('');
  return {
    list: [...known, ...made],
    chosen,
    newName,
    choose(id: number) {
      setChosen(id === chosen ? undefined : id);
      setNewName('');
    },
    name(typed: string) {
      setChosen(undefined);
      setNewName(typed);
    },
    /** Makes the new one. It stays chosen, so that another attempt makes no second. */
    async id(): Promise<number | undefined> {
      const name = newName.trim();
      if (chosen !== undefined || !name) return chosen;
      const pack = await createStickerPack({ name });
      setMade([...made, pack]);
      setChosen(pack.id);
      setNewName('');
      return pack.id;
    },
  };
}

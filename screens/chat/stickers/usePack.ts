import { useState } from 'react';
import { createStickerPack, listStickerPacks } from '../../../member-frame/data/stickers';
import { useAsync } from '../../../member-frame/kit/useAsync';

/** The pack for a new sticker: one of the member's own, a new one, or none. */
export function usePack() {
  const { data: list = [] } = useAsync(listStickerPacks, []);
  const [chosen, setChosen] = useState<number>();
  const [newName, setNewName] = useState('');
  return {
    list,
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
    /** An earlier attempt may have made the new one already. */
    async id(): Promise<number | undefined> {
      const name = newName.trim();
      if (chosen !== undefined || !name) return chosen;
      const made = (await listStickerPacks()).find((pack) => pack.name === name);
      return (made ?? (await createStickerPack({ name }))).id;
    },
  };
}

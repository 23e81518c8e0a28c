import { createStickerPack, listStickerPacks } from '../../../member-frame/data/stickers';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { useAsync } from '../../../member-frame/kit/useAsync';

const NONE = { chosen: undefined as number | undefined, newName: '' };

/** The pack for a new sticker: one of the member's own, a new one, or none. */
export function usePack() {
  const { data: list = [] } = useAsync(listStickerPacks, []);
  const [{ chosen, newName }, change] = useTyped('pack', () => NONE);
  return {
    list,
    chosen,
    newName,
    choose: (id: number) => change({ chosen: id === chosen ? undefined : id, newName: '' }),
    name: (typed: string) => change({ chosen: undefined, newName: typed }),
    /** An earlier attempt may have made the new one already. */
    async id(): Promise<number | undefined> {
      const name = newName.trim();
      if (chosen !== undefined || !name) return chosen;
      const made = (await listStickerPacks()).find((pack) => pack.name === name);
      return (made ?? (await createStickerPack({ name }))).id;
    },
  };
}

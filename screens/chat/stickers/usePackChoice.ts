import { createStickerPack, listStickerPacks } from '@/member-frame/data/stickers';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useAsync } from '@/member-frame/kit/useAsync';

const NO_PACK = { chosen: undefined as number | undefined, newName: '' };

/** Chooses the pack for a new sticker: one of the member's packs, a new one, or none. */
export function usePackChoice() {
  const { data: packs = [] } = useAsync(listStickerPacks, []);
  const [{ chosen: chosenId, newName }, change] = useFormDraft('pack', () => NO_PACK);
  return {
    packs,
    chosenId,
    newName,
    choose: (id: number) => change({ chosen: id === chosenId ? undefined : id, newName: '' }),
    setNewName: (name: string) => change({ chosen: undefined, newName: name }),
    /** Returns the pack's id, and creates a new pack unless an earlier attempt has done so. */
    async getId(): Promise<number | undefined> {
      const name = newName.trim();
      if (chosenId !== undefined || !name) return chosenId;
      const existing = (await listStickerPacks()).find((pack) => pack.name === name);
      return (existing ?? (await createStickerPack({ name }))).id;
    },
  };
}

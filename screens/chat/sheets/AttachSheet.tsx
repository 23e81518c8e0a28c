/*
 * Offers two rows, one for a photo or video and one for any other file, and reports the tapped one
 * through a callback. It keeps no state: the parent owns `visible` and does the picking.
 */
import { ListRow } from '@/member-frame/kit/ListRow';
import { Sheet } from '@/member-frame/kit/Sheet';
import { c } from '@/theme/tokens';

interface AttachSheetProps {
  visible: boolean;
  onClose: () => void;
  onPhoto: () => void;
  onFile: () => void;
}

const PHOTO_LOOK = { ink: c.green, tile: c.tintGreen };
const FILE_LOOK = { ink: c.blue, tile: c.tintBlue };

export function AttachSheet({ visible, onClose, onPhoto, onFile }: AttachSheetProps) {
  // Builds a press handler that closes the sheet first and then starts the choice, so whatever the
  // choice opens is requested after the parent was told to hide this sheet.
  const closeThen = (choose: () => void) => () => {
    onClose();
    choose();
  };
  return (
    <Sheet open={visible} onClose={onClose} title="Attach" untitled>
      <ListRow
        icon="image"
        look={PHOTO_LOOK}
        title="Photo or video"
        text="From your gallery"
        accessibilityLabel="Photo or video — From your gallery"
        onPress={closeThen(onPhoto)}
      />
      <ListRow
        icon="document-text"
        look={FILE_LOOK}
        title="File"
        text="Documents, PDFs and more"
        accessibilityLabel="File — Documents, PDFs and more"
        onPress={closeThen(onFile)}
      />
    </Sheet>
  );
}

import { ListRow } from '../../../member-frame/kit/ListRow';
import { Sheet } from '../../../member-frame/kit/Sheet';
import { c } from '../../../theme/tokens';

interface AttachSheetProps {
  visible: boolean;
  onClose: () => void;
  onPhoto: () => void;
  onFile: () => void;
}

const PHOTO = { ink: c.green, tile: c.tintGreen };
const FILE = { ink: c.blue, tile: c.tintBlue };

export function AttachSheet({ visible, onClose, onPhoto, onFile }: AttachSheetProps) {
  const pick = (choose: () => void) => () => {
    onClose();
    choose();
  };
  return (
    <Sheet open={visible} onClose={onClose} title="Attach" untitled>
      <ListRow
        icon="image"
        look={PHOTO}
        title="Photo or video"
        text="From your gallery"
        accessibilityLabel="Photo or video — From your gallery"
        onPress={pick(onPhoto)}
      />
      <ListRow
        icon="document-text"
        look={FILE}
        title="File"
        text="Documents, PDFs and more"
        accessibilityLabel="File — Documents, PDFs and more"
        onPress={pick(onFile)}
      />
    </Sheet>
  );
}

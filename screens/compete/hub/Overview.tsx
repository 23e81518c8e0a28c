import { ListRow } from '../../../member-frame/kit/ListRow';
import { VIEWS, type ViewProps } from './views';

export default function OverviewView({ onShow }: ViewProps) {
  return VIEWS.slice(1).map(({ key, title, line }) => (
    <ListRow key={key} title={title} text={line} onPress={() => onShow(key)} />
  ));
}

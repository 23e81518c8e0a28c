import { useState } from 'react';
import { shareTypeFor } from '../../member-frame/data/shares';
import { Button, ErrorState, Screen } from '../../member-frame/kit';
import { inWords } from '../../member-frame/kit/errorText';
import { List } from '../../member-frame/kit/List';
import { useAsync, useDebounced } from '../../member-frame/kit/useAsync';
import type { RouteParams, ScreenProps } from '../../utils/routes';
import { shareCatalogueFor } from './catalogues';
import type { CatalogueItem, ShareCatalogue } from './catalogues/catalogue';
import { ItemCard } from './ItemCard';
import { recipientIn } from './recipient';
import ShareReview from './ShareReview';

export { ShareReview };

type CatalogueProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

const PAUSE_MS = 280;

/** The first step of sharing in a chat: choose the item. */
export default function CommunityShareCatalogue({ params, onNavigate, onBack }: CatalogueProps) {
  const catalogue = shareCatalogueFor(params.shareType);
  if (!catalogue) {
    return (
      <Screen title="Share" onBack={onBack}>
        <ErrorState title="That cannot be shared yet." text="" retry="Go back" onRetry={onBack} />
      </Screen>
    );
  }
  return (
    <Choice
      catalogue={catalogue}
      params={params}
      onBack={onBack}
      onChoose={(item) =>
        onNavigate('community-share-review', { ...params, shareType: catalogue.key, item })
      }
    />
  );
}

interface ChoiceProps {
  catalogue: ShareCatalogue;
  params: RouteParams;
  onBack: () => void;
  onChoose: (item: CatalogueItem) => void;
}

function Choice({ catalogue, params, onBack, onChoose }: ChoiceProps) {
  const { heading, blurb, filters, searchPlaceholder, rowVisual } = catalogue;
  const look = { round: rowVisual === 'avatar', icon: shareTypeFor(catalogue.key)?.icon };
  const [typed, setTyped] = useState('');
  const [filter, setFilter] = useState(filters[0]?.key ?? '');
  const [chosen, setChosen] = useState<CatalogueItem>();
  const q = useDebounced(typed, PAUSE_MS);
  const { id: to, name } = recipientIn(params);
  const load = useAsync(() => catalogue.load({ q, filter, to }), [catalogue, q, filter, to]);
  return (
    <Screen
      title={heading}
      sub={blurb(name)}
      onBack={onBack}
      scroll={false}
      missing={!chosen && Boolean(load.data?.length) && { words: 'Choose one from the list.' }}
      footer={
        <Button title="Continue" disabled={!chosen} onPress={() => chosen && onChoose(chosen)} />
      }
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }, index) => `${id}/${index}`}
        search={{ value: typed, onChange: setTyped, placeholder: searchPlaceholder }}
        filters={
          filters.length > 1
            ? {
                value: filter,
                options: filters,
                onChange: (key) => {
                  setFilter(key);
                  setChosen(undefined);
                },
              }
            : undefined
        }
        failed={{ text: inWords(load.error) }}
        empty={{ title: q ? `Nothing matches “${q}”.` : catalogue.empty }}
      >
        {(item) => (
          <ItemCard
            item={item}
            look={look}
            chosen={item.id === chosen?.id}
            onPress={() => setChosen(item.id === chosen?.id ? undefined : item)}
          />
        )}
      </List>
    </Screen>
  );
}

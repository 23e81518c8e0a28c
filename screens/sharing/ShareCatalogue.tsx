/*
 * Lets the member pick one item from the catalogue that `params.shareType` names, then opens the
 * review step with that item in the params. The outer component finds the catalogue, and `Choice`
 * holds the search text, the filter and the selection. The debounced search and the filter drive
 * the loading, while the selection stays local until Continue is pressed.
 */
import { useState } from 'react';
import { shareTypeFor } from '@/member-frame/data/shares';
import { Button, ErrorState, Screen } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import type { RouteParams, ScreenProps } from '@/utils/routes';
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
  // Returning here means that `Choice` can count on a catalogue and run its hooks unconditionally.
  if (!catalogue) {
    return (
      <Screen title="Share" onBack={onBack}>
        <ErrorState title="That cannot be shared yet." text="" onBack={onBack} />
      </Screen>
    );
  }
  // The incoming params are spread first, so the recipient's details reach the review step, while
  // `shareType` and `item` are set afresh.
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
  const look = { isRound: rowVisual === 'avatar', icon: shareTypeFor(catalogue.key)?.icon };
  const [search, setSearch] = useState('');
  // Starts on the catalogue's first filter, even when there is just one and the list therefore
  // shows no filter bar.
  const [filter, setFilter] = useState(filters[0]?.key ?? '');
  // Holds the whole item rather than its id, so Continue still works after a search has removed
  // the item from the visible rows.
  const [chosenItem, setChosenItem] = useState<CatalogueItem>();
  const q = useDebounced(search, PAUSE_MS);
  const { id: recipientId, name } = recipientIn(params);
  // Everything the request reads is also in the dependency list; a value left out would leave old
  // rows on screen after it changed.
  const load = useAsync(
    () => catalogue.load({ q, filter, recipientId }),
    [catalogue, q, filter, recipientId],
  );
  // The hint to choose needs loaded rows as well as no selection, so it doesn't appear over an
  // empty or failed list.
  return (
    <Screen
      title={heading}
      sub={blurb(name)}
      onBack={onBack}
      scroll={false}
      missing={!chosenItem && Boolean(load.data?.length) && { text: 'Choose one from the list.' }}
      footer={
        <Button
          title="Continue"
          disabled={!chosenItem}
          onPress={() => chosenItem && onChoose(chosenItem)}
        />
      }
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }, index) => `${id}/${index}`}
        search={{ value: search, onChange: setSearch, placeholder: searchPlaceholder }}
        filters={
          filters.length > 1
            ? {
                value: filter,
                options: filters,
                // Another filter may not contain the chosen item, so the selection is dropped with
                // it. A new search keeps it.
                onChange: (key) => {
                  setFilter(key);
                  setChosenItem(undefined);
                },
              }
            : undefined
        }
        failure={{ text: toMemberText(load.error) }}
        empty={{ title: q ? `Nothing matches “${q}”.` : catalogue.empty }}
      >
        {(item) => (
          <ItemCard
            item={item}
            look={look}
            isChosen={item.id === chosenItem?.id}
            onPress={() => setChosenItem(item.id === chosenItem?.id ? undefined : item)}
          />
        )}
      </List>
    </Screen>
  );
}

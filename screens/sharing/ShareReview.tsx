/*
 * Shows what is about to be shared and with whom, takes an optional note, and sends the share into
 * the chat. The outer component turns the route params into a catalogue, a share type, an item and
 * a recipient, or shows an error. `Review` then works with checked values: its form builds the
 * request through `requestFor`, sends it and goes on to the conversation.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import { shareIntoChat, shareOnce, shareTypeFor } from '@/member-frame/data/shares';
import type { ShareType } from '@/member-frame/data/shareTypes';
import { Button, Card, ErrorState, Heading, Screen } from '@/member-frame/kit';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { Notice } from '@/member-frame/kit/Notice';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import { isRecord, records, text } from '@/utils/json';
import type { RouteParams, RouteTarget, ScreenProps } from '@/utils/routes';
import { shareCatalogueFor } from './catalogues';
import type { CatalogueItem, ShareCatalogue } from './catalogues/catalogue';
import { ItemPicture, type Look, MetaRows } from './ItemCard';
import { NoteBox } from './NoteBox';
import { type Recipient, recipientIn, threadWith } from './recipient';

type ReviewProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** The last step of sharing in a chat: add a message and send. */
export default function CommunityShareReview({ params, onNavigate, onBack }: ReviewProps) {
  const catalogue = shareCatalogueFor(params.shareType);
  const kind = shareTypeFor(params.shareType);
  // The item has travelled through the route params, so it arrives untyped. `itemIn` insists on a
  // record with a title and passes `metaRows` through `records`, because later steps filter and
  // slice them. The other fields are cast without a check.
  const item = itemIn(params.item);
  // The catalogue and the share type come from separate lookups with the same key, and the page
  // needs both: one for the texts and the route, the other for the label, the icon and the
  // commission flag.
  if (!catalogue || !kind || !item) {
    return (
      <Screen title="Share" onBack={onBack}>
        <ErrorState title="Nothing was chosen to share." text="" onBack={onBack} />
      </Screen>
    );
  }
  const recipient = recipientIn(params);
  // The cast lets `onChange` below navigate to a target put together at run time, which the
  // compiler can't match to a known route. The key in `kind` must therefore have a
  // `community-share-` route.
  const go = onNavigate as (target: RouteTarget, params: RouteParams) => void;
  return (
    <Review
      catalogue={catalogue}
      kind={kind}
      item={item}
      recipient={recipient}
      onBack={onBack}
      onChange={() => go(`community-share-${kind.key}` as RouteTarget, params)}
      onShared={() => onNavigate('community-thread', threadWith(recipient))}
    />
  );
}

/** Returns the item from the params, as the previous page passed it on. */
const itemIn = (param: unknown): CatalogueItem | undefined =>
  isRecord(param) && text(param.title)
    ? ({ ...param, metaRows: records(param.metaRows) } as unknown as CatalogueItem)
    : undefined;

/**
 * Values that the outer component has already resolved, so `Review` needs no fallback for a
 * missing catalogue, type or item.
 */
interface ReviewStep {
  catalogue: ShareCatalogue;
  kind: ShareType;
  item: CatalogueItem;
  recipient: Recipient;
  onBack: () => void;
  onChange: () => void;
  onShared: () => void;
}

function Review({ catalogue, kind, item, recipient, onBack, onChange, onShared }: ReviewStep) {
  const { reviewTitle, benefits, phrases, rowVisual } = catalogue;
  const { name, avatar, conversationId } = recipient;
  // `isRound` follows the catalogue's row style, so people and groups get a round picture in the
  // preview. The summary row overrides it with `false`.
  const look = { isRound: rowVisual === 'avatar', icon: kind.icon };
  // Holds the note as the form's only value. `NoteBox` writes to it through `form.change`, and the
  // footer button submits it.
  const form = useForm({
    name: 'note',
    initial: { note: '' },
    // The request is built from the form's values when they are handed in, so it carries the note
    // as it stands then, next to the fixed item and recipient.
    request: ({ note }: { note: string }) => requestFor(catalogue, item, recipient, note),
    // Resolves to the request that was sent, not to the reply of `shareIntoChat`.
    send: (request) => shareIntoChat(request).then(() => request),
    alert: 'Not shared',
    once: shareOnce(conversationId, name),
    onDone: onShared,
  });
  return (
    <Screen
      title={reviewTitle}
      sub={`To: ${name}`}
      onBack={onBack}
      right={<PersonAvatar uri={avatar} name={name} size={40} />}
      footer={
        <Button
          title={reviewTitle}
          icon="share-social"
          busy={form.busy}
          onPress={() => conversationId !== '' && form.submit()}
        />
      }
    >
      <Preview item={item} look={look} />
      <Card>
        <Heading>{`Why ${name} might like this`}</Heading>
        <View style={styles.benefits}>
          {benefits.map((benefit) => (
            <View key={benefit.text} style={styles.benefit}>
              <Icon name={benefit.icon} size={22} color={c.green} />
              <Text numberOfLines={2} style={styles.benefitText}>
                {benefit.text}
              </Text>
            </View>
          ))}
        </View>
      </Card>
      <NoteBox
        note={form.values.note}
        onChange={(note) => form.change({ note })}
        placeholder={`Tell ${name} why...`}
        label="Add a message"
        phrases={phrases}
        nameOf={(phrase) => `Use "${phrase}"`}
      />
      {kind.commission && (
        <Notice
          icon="bar-chart"
          title="Earn when your recommendation helps"
          text={`You may earn 10% if ${name} buys through this recommendation.`}
        >
          <Text style={type.small}>{`${name} will see that you may earn a commission.`}</Text>
        </Notice>
      )}
      <Card>
        <Heading>Summary</Heading>
        <View style={styles.row}>
          <PersonAvatar uri={avatar} name={name} size={38} />
          <LabelledValue label="Recipient" value={name} />
          <Touch
            role="button"
            aria-label="Change what you are sharing"
            hitSlop={12}
            onPress={onChange}
          >
            <Text style={styles.change}>Change</Text>
          </Touch>
        </View>
        <View style={[styles.row, styles.ruled]}>
          <ItemPicture item={item} look={{ ...look, isRound: false }} size={38} />
          <LabelledValue label={kind.label} value={item.title} />
        </View>
      </Card>
    </Screen>
  );
}

/**
 * Translates the item into the field names of the share request. The `card` part carries its own
 * copy of the title, picture, route and rows, while `target_id` identifies the item itself.
 */
function requestFor(
  { key, cta, route }: ShareCatalogue,
  item: CatalogueItem,
  { id, conversationId }: Recipient,
  note: string,
) {
  // Rows are filtered before they are cut to three, so a price row doesn't use up a place. With
  // the price label "KSh 500" and the rows "KSh 500" and "Daily plays", only "Daily plays" is sent
  // as a row.
  const { title, subtitle, image, priceLabel, metaRows } = item;
  // The card already shows the price.
  const rows = metaRows.filter((row) => !priceLabel || row.text !== priceLabel);
  // Optional fields are spread in so that their keys are absent when there is no value; a group
  // share has no `recipient_id`, for example. `image_url` is different: it is always present, and
  // null without a picture.
  return {
    share_type: key,
    conversation_id: conversationId,
    ...(id !== undefined && { recipient_id: id }),
    target_id: item.id,
    note,
    card: {
      title,
      ...(subtitle && { subtitle }),
      image_url: image || null,
      cta,
      route: route(item),
      meta_rows: rows.slice(0, 3),
      ...(priceLabel && { price_label: priceLabel }),
    },
  };
}

/**
 * Passes on all of the item's rows, including one that repeats the price, so it can show more than
 * the card that is sent.
 */
function Preview({ item, look }: { item: CatalogueItem; look: Look }) {
  const { title, subtitle, metaRows } = item;
  return (
    <Card style={styles.preview}>
      <ItemPicture item={item} look={look} size={look.isRound ? 96 : 170} wide />
      <Heading style={type.h2}>{title}</Heading>
      {subtitle ? <Text style={type.small}>{subtitle}</Text> : null}
      <MetaRows rows={metaRows} lines={2} />
    </Card>
  );
}

/**
 * The `grow` style takes the free width of the row, which pushes the Change link to the far end. A
 * long value is cut to one line instead of making the row taller.
 */
function LabelledValue({ label, value }: { label: string; value: string }) {
  return (
    <View style={styles.grow}>
      <Text style={type.small}>{label}</Text>
      <Text numberOfLines={1} style={styles.value}>
        {value}
      </Text>
    </View>
  );
}

/**
 * `ruled` is combined with `row`: the margin separates it from the recipient above, and the top
 * border draws the dividing line.
 */
const styles = StyleSheet.create({
  preview: { gap: 6 },
  benefits: { flexDirection: 'row', gap: space.sm, marginTop: 12 },
  benefit: { flex: 1, alignItems: 'center', gap: 6 },
  benefitText: { fontSize: 13, lineHeight: 17, textAlign: 'center', color: c.textSoft },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingTop: 12 },
  ruled: { marginTop: 12, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: c.border },
  grow: { flex: 1 },
  value: { fontSize: 15, fontWeight: '600', color: c.text },
  change: { fontSize: 14, fontWeight: '700', color: c.green },
});

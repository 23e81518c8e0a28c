/*
 * Shows one article with buttons for recording and sharing it. The route params are reduced to a
 * single id, which drives both the cached read and the public link. A null result means the
 * article was refused and shows a fixed message, while every other state goes through Async, which
 * hands a loaded article to ArticleBody. The params also supply a cover for articles that have
 * none.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { mediaSource } from '@/api/media';
import { withCode } from '@/member-frame/data/shareLinks';
import { Async, Button, EmptyState, Heading, Row } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { openOutside } from '@/member-frame/kit/openOutside';
import { offerOnWhatsApp } from '@/member-frame/kit/share';
import { useCached } from '@/member-frame/kit/useCached';
import { Picture } from '@/platform/Picture';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { colors } from '@/theme/colors';
import { withoutMarkup } from '@/utils/html';
import { firstFilled, isRecord, text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import { refusalOf, requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { toPathSegment } from '@/utils/url';
import { type Article, toArticle } from './parts/article';
import { Tag } from './parts/Tag';

/**
 * Stands for "no usable id". The screen puts it in place of an empty id, and readArticle answers
 * it without a request, so both have to use the same value.
 */
const NO_ID = '0';
const UNTITLED = 'Blog Post';

/** Returns `null` if the server refuses the article, because trying again wouldn't help. */
async function readArticle(id: string): Promise<Article | null> {
  // The result is whatever toArticle makes of no input, not null, so this case doesn't show the
  // unavailable message.
  if (id === NO_ID) return toArticle();
  const reply = await api.getBlogDetail(Number(id));
  // Checked before the reply is unpacked, so a refusal ends as null and can't reach the throw
  // below.
  if (refusalOf(reply) !== undefined) return null;
  const { article, title } = requireReply(reply);
  // The article can come as a nested record or as fields of the reply itself. The nested one wins,
  // and a title marks the flat form.
  if (isRecord(article)) return toArticle(article);
  // Throwing makes this a failed read. Returning null would tell the member that the article is
  // unavailable.
  if (!title) throw new Error();
  return toArticle(reply);
}

interface BlogDetailProps extends Pick<ScreenProps, 'params' | 'onBack'> {
  onRecReady: () => void;
}

export default function BlogDetailScreen({ params, onBack, onRecReady }: BlogDetailProps) {
  // The order decides which param wins; the news list sends articleId, the first one. In the next
  // step ".." is emptied and becomes "0", while "a.b" passes unchanged because the pattern must
  // match the whole id.
  const rawId = text(firstFilled(params.articleId, params.id, params.slug, params.postId));
  // An id of only dots would change where the link leads.
  const id = rawId.replace(/^\.+$/, '') || NO_ID;
  const load = useCached('article', () => readArticle(id), [id]);
  // Covers data that is still undefined, null after a refusal, or loaded with an empty title, so
  // the WhatsApp text has a title in each case.
  const title = load.data?.title || UNTITLED;
  // Built from the id and not from the loaded article, so sharing doesn't have to wait for the
  // read.
  const link = `${PUBLIC_WEB_ORIGIN}/blog/${toPathSegment(id)}`;

  const onWhatsApp = () => void offerOnWhatsApp(`${title}\n\n${withCode(link)}`);

  const footer = (
    <View style={styles.footer}>
      <Button
        title="🔴 Record and Share"
        accessibilityLabel="Record and Share"
        onPress={onRecReady}
      />
      <Row style={styles.buttons}>
        <Button
          title="Share"
          variant="secondary"
          onPress={() => void openOutside(link)}
          style={styles.button}
        />
        <Button title="WhatsApp" variant="secondary" onPress={onWhatsApp} style={styles.button} />
      </Row>
    </View>
  );
  // The strict comparison matters: data that is undefined must go on to Async, or the message
  // about a missing article would show before the read has finished.
  return (
    <MintPage title="Blog" onBack={onBack} footer={footer}>
      {load.data === null ? (
        <EmptyState emoji="📰" title="This article is not available." />
      ) : (
        <Async load={load}>
          {(article) => <ArticleBody article={article} fallbackCover={text(params.image_url)} />}
        </Async>
      )}
    </MintPage>
  );
}

/**
 * Content is preferred and the teaser stands in when it is empty. If no text is left once the
 * markup is removed, "No content." appears. The author's initial is taken by spreading the name,
 * which splits by code point, so a first character made of a surrogate pair stays whole.
 */
function ArticleBody({ article, fallbackCover }: { article: Article; fallbackCover: string }) {
  const { category, date, readTime, title, author, content, teaser, visits } = article;
  // Only a null or undefined cover falls back to the one from the params. If that is empty too,
  // the picture is left out.
  const cover = article.cover ?? fallbackCover;
  return (
    <>
      {cover !== '' && <Picture source={mediaSource(cover)} style={styles.cover} />}
      <Row style={styles.line}>
        <Tag label={category || 'Blog'} color={colors.greenVal} />
        <Text style={styles.small}>{[date, readTime].filter(Boolean).join(' · ')}</Text>
      </Row>
      <Heading style={styles.title}>{title || UNTITLED}</Heading>
      {author !== '' && (
        <Row style={styles.author}>
          <Disc aria-hidden size={34} background={colors.btnBg}>
            <Text allowFontScaling={false} style={styles.letter}>
              {[...author][0]}
            </Text>
          </Disc>
          <Text style={styles.name}>{author}</Text>
        </Row>
      )}
      <Text selectable style={styles.text}>
        {withoutMarkup(content || teaser) || 'No content.'}
      </Text>
      {visits > 0 && <Text style={styles.small}>{pluralize(visits, 'view')}</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 10 },
  buttons: { gap: 10 },
  button: { flex: 1 },
  cover: { aspectRatio: 2, marginBottom: 14, borderRadius: 14, backgroundColor: colors.bg3 },
  line: { flexWrap: 'wrap', gap: 8 },
  small: { fontSize: 13, color: colors.text3 },
  title: { marginTop: 10, fontSize: 24, lineHeight: 31, fontWeight: '800', color: colors.text1 },
  author: { gap: 10, marginTop: 12 },
  letter: { fontSize: 16, fontWeight: '800', color: colors.btnInk },
  name: { flex: 1, fontSize: 15, fontWeight: '600', color: colors.text1 },
  text: { marginVertical: 14, fontSize: 16, lineHeight: 25, color: colors.text1 },
});

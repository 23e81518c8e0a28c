import { Notice } from '../../member-frame/kit/Notice';
import { Live } from '../../platform/Live';

/** Diamonds may have moved or not: the next try, under the same key, tells. */
export function NoAnswer({ title, text }: { title: string; text: string }) {
  return (
    <Live urgent>
      <Notice tone="orange" icon="alert-circle-outline" title={title} text={text} />
    </Live>
  );
}

import { type ComponentType, useEffect, useState } from 'react';
import { api } from '../api/visitor';
import { whenIdle } from '../platform/idle';
import { APP_VERSION, IS_PLAY_BUILD } from '../platform/settings';
import { record, text } from '../utils/json';
import { compareVer } from '../utils/version';
import type { Update } from './UpdateNotice';

/**
 * Looks for a newer version once after each start. The notice's code is only loaded if there is
 * one.
 */
export function UpdateChecker() {
  const [notice, setNotice] = useState<{ Shown: ComponentType<Update>; update: Update }>();
  useEffect(() => {
    if (IS_PLAY_BUILD) return;
    const checkVersion = async () => {
      const update = await findUpdate();
      if (update) setNotice({ Shown: (await import('./UpdateNotice')).default, update });
    };
    whenIdle(() => void checkVersion().catch(() => undefined));
  }, []);
  return notice ? <notice.Shown {...notice.update} /> : null;
}

async function findUpdate(): Promise<Update | undefined> {
  const reply = record(
    await api.call('/app/version', {}, { forAnyone: true, soon: true, reads: true }),
  );
  const latest = text(reply.latest_version);
  const oldest = text(reply.min_required_version);
  if (!latest) return undefined;
  const isForced = oldest !== '' && compareVer(APP_VERSION, oldest) < 0;
  if (!isForced && compareVer(APP_VERSION, latest) >= 0) return undefined;
  return { forced: isForced, latest, changelog: text(reply.changelog), url: text(reply.apk_url) };
}

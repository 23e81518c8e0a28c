/*
 * Asks the server for the latest and the minimum version, and shows a notice if the installed one
 * is behind. findUpdate turns the reply into the notice's props, or into undefined if there is
 * nothing to show. If the request or the import fails, the app goes on without a notice.
 */
import { type ComponentType, useEffect, useState } from 'react';
import { api } from '@/api/visitor';
import { whenIdle } from '@/platform/idle';
import { APP_VERSION, IS_PLAY_BUILD } from '@/platform/settings';
import { record, text } from '@/utils/json';
import { compareVer } from '@/utils/version';
import type { Update } from './UpdateNotice';

/**
 * Looks for a newer version once after each start. The notice's code is only loaded if there is
 * one.
 */
export function UpdateChecker() {
  const [notice, setNotice] = useState<{ Notice: ComponentType<Update>; update: Update }>();
  useEffect(() => {
    if (IS_PLAY_BUILD) return;
    const checkVersion = async () => {
      const update = await findUpdate();
      // The component is wrapped in an object, because React would call a bare function given to
      // setNotice as an updater.
      if (update) setNotice({ Notice: (await import('./UpdateNotice')).default, update });
    };
    whenIdle(() => void checkVersion().catch(() => undefined));
  }, []);
  return notice ? <notice.Notice {...notice.update} /> : null;
}

async function findUpdate(): Promise<Update | undefined> {
  const reply = record(
    await api.call('/app/version', {}, { isForAnyone: true, isQuick: true, isRepeatable: true }),
  );
  const latestVersion = text(reply.latest_version);
  const minVersion = text(reply.min_required_version);
  if (!latestVersion) return undefined;
  // Decided before the latest version is compared, so a minimum of 1.21 forces an update even if
  // the latest is 1.20.91.
  const isForced = minVersion !== '' && compareVer(APP_VERSION, minVersion) < 0;
  if (!isForced && compareVer(APP_VERSION, latestVersion) >= 0) return undefined;
  return { isForced, latestVersion, changelog: text(reply.changelog), url: text(reply.apk_url) };
}

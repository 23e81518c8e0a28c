/*
 * Loads a short list after a pause and then draws all the sections one below the other. The load
 * exists to exercise the screen itself: its result is not passed on, but it drives the loading
 * state, the pull to refresh and the badge that counts the loads.
 */
import { useState } from 'react';
import { Async, Badge, Button, Screen } from '@/member-frame/kit';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { pause } from '@/utils/pause';
import { Controls } from './Controls';
import { Display } from './Display';
import { TOWNS } from './examples';
import { Form } from './Form';
import { Inputs } from './Inputs';
import { Layers } from './Layers';
import { Lists } from './Lists';
import { MintKit } from './MintKit';
import { Pages } from './Pages';
import { Payment } from './Payment';
import { People } from './People';
import { Portal } from './Portal';
import { Sharing } from './Sharing';

/** Shows every component of both kits in every state, for developers who change them. */
export default function KitGallery() {
  const [loadCount, setLoadCount] = useState(0);
  // Counting inside the loader makes the badge show runs of the load, not renders. The dependency
  // list must not name `loadCount`, since the loader changes it and each load would then call for
  // another.
  const load = useAsync(async () => {
    setLoadCount((count) => count + 1);
    await pause(300);
    return TOWNS;
  }, []);
  return (
    <Screen
      title="Kit"
      onBack={() => window.history.back()}
      right={<Badge label={`Loaded ${loadCount}`} />}
      refresh={pullToRefresh(load)}
      footer={<Button title="In the footer" icon="cart-outline" />}
    >
      <Async load={load}>{() => <Sections />}</Async>
    </Screen>
  );
}

function Sections() {
  return (
    <>
      <Controls />
      <Display />
      <People />
      <Layers />
      <Pages />
      <Lists />
      <Sharing />
      <Portal />
      <Form />
      <MintKit />
      <Inputs />
      <Payment />
    </>
  );
}

/*
 * Runs a timed benchmark in three steps: an introduction, the animated scene while frames are
 * counted, and the result. `start` resets the samples and sets the end time, and the effect then
 * collects frame rates for as long as the state is `running`. The run ends when the countdown
 * does, or earlier if the samples are too slow.
 */
import { useEffect, useState } from 'react';
import { Button, Card } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import type { ScreenProps } from '@/utils/routes';
import { serverNow } from '@/utils/time';
import { Result } from './Result';
import { Scene } from './Scene';
import { frameCounter, isTooSlow } from './samples';

const SECONDS = 60;

/** Tells whether a phone is fast enough to record the screen and the camera together. */
export default function PerfTestScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [state, setState] = useState<'idle' | 'running' | 'over'>('idle');
  const [samples, setSamples] = useState<readonly number[]>([]);
  const [endsAt, setEndsAt] = useState<number>();
  const isRunning = state === 'running';
  // Gets an end time only during a run.
  const left = useCountdown(isRunning ? endsAt : undefined, () => setState('over'));

  useEffect(() => {
    if (!isRunning) return;
    // Kept outside the React state, because the frame callback would otherwise see only the
    // samples from the render that started it.
    const newSamples: number[] = [];
    const countFrame = frameCounter(performance.now());
    let frameRequest = requestAnimationFrame(function onFrame(time) {
      const sample = countFrame(time);
      // Not each frame completes a sample, so most of the work is skipped in between.
      if (sample !== undefined) {
        newSamples.push(sample);
        // Passes a copy, since React wouldn't notice a change inside the same array.
        setSamples([...newSamples]);
        // Returns before the next frame is requested, which ends the loop.
        if (isTooSlow(newSamples)) return setState('over');
      }
      // Stores the newest request, so that the cleanup cancels the one still pending.
      frameRequest = requestAnimationFrame(onFrame);
    });
    return () => cancelAnimationFrame(frameRequest);
  }, [isRunning]);

  function start(): void {
    setSamples([]);
    setEndsAt(serverNow() + SECONDS * 1_000);
    setState('running');
  }

  // With 45 seconds left, the progress is (60 - 45) / 60 = 0.25. The rate is 0 until the first
  // sample arrives.
  if (isRunning) {
    return <Scene rate={samples.at(-1) ?? 0} left={left} progress={(SECONDS - left) / SECONDS} />;
  }
  if (state === 'over') {
    return (
      <Result
        samples={samples}
        duration={`${SECONDS - left}s / ${SECONDS}s`}
        onRestart={() => setState('idle')}
        onStudio={() => onNavigate('studio')}
        onBack={onBack}
      />
    );
  }
  return (
    <MintPage onBack={onBack} backLabel="< Back">
      <Headline
        symbol="⚡"
        title="Performance Benchmark"
        text={
          'Tests whether your device can run the in-app recorder\n(camera + quiz animation simultaneously).'
        }
      />
      <Card>
        <ValueRow label="DEVICE" value="Android" />
        <ValueRow label="TEST DURATION" value={`${SECONDS}s`} />
        <ValueRow label="PASS THRESHOLD" value="≥20 fps average" />
      </Card>
      <Button title="Start Benchmark" onPress={start} />
    </MintPage>
  );
}

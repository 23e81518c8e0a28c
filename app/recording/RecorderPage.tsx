/*
 * Runs the recorder outside the app and shows what it hands over. Record arms it, and the
 * navigation function given to it ignores the route and keeps the params as state, so the end of a
 * recording shows its length, a player and an upload button instead of another screen.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { Button, Screen, Section } from '@/member-frame/kit';
import { figures } from '@/services/headerFigures';
import { armRecorder } from '@/services/videos/recording';
import { uploadManager } from '@/services/videos/uploads';
import { text } from '@/utils/json';
import type { RouteParams } from '@/utils/routes';
import { Recorder } from './Recorder';

/** A page for developers that shows the recorder, its result and the upload. */
export default function RecorderPage() {
  const [preview, setPreview] = useState<RouteParams>();
  const videoUri = text(preview?.videoUri);
  // The watermark is drawn only if there is a referral code, so one is set after the first render.
  // The other figures are kept.
  useEffect(() => figures.set({ ...figures.get(), referralCode: 'ZURI42' }), []);
  return (
    <View style={{ flex: 1 }}>
      <Screen title="Recorder">
        <Button
          title="Record"
          onPress={() => armRecorder()}
          style={{ marginRight: 80, marginBottom: 20 }}
        />
        {preview && (
          <Section title={`${preview.recordedSeconds} seconds`}>
            {/* biome-ignore lint/a11y/useMediaCaption: a new recording has no captions */}
            <video
              src={videoUri}
              controls
              style={{ width: '100%', maxHeight: 320, marginBottom: 14 }}
            />
            <Button title="Upload" onPress={() => uploadManager.enqueue(1, videoUri, 'clip.mp4')} />
          </Section>
        )}
      </Screen>
      <Recorder routeKey="community-home" go={(_, ...[params]) => setPreview(params)} />
    </View>
  );
}

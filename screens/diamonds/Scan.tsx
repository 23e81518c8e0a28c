/*
 * Lets a member identify a merchant by camera or by typing the code, and shows the shop once it is
 * found. The state from useScan is shared by the viewfinder and the typed form, so both ways end
 * in the same result or the same problem text. A result takes precedence over everything else,
 * then refused camera access, then the normal scanning view.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading, Screen } from '@/member-frame/kit';
import { InSight } from '@/member-frame/kit/InSight';
import { Notice } from '@/member-frame/kit/Notice';
import { type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { HowItWorks } from './scan/HowItWorks';
import { ScannedShop } from './scan/ScannedShop';
import { TypedCode } from './scan/TypedCode';
import { useCamera } from './scan/useCamera';
import { useScan } from './scan/useScan';
import { Viewfinder } from './scan/Viewfinder';

type ScanProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** Scans the merchant's code, to prove that the member is at the counter. */
export default function V1Scan({ params, onNavigate: go, onBack }: ScanProps) {
  const scan = useScan({ params, onNavigate: go });
  const { access, ask } = useCamera();
  // params.manual counts on the first render only. It starts the field as an empty string, which
  // differs from undefined: TypedCode receives the one or the other.
  const [typedCode, setTypedCode] = useState(params.manual ? '' : undefined);
  // Built once for two of the views below. The text is held in this component, so it survives a
  // switch between the refused view and the scanning view.
  const codeForm = <TypedCode typedCode={typedCode} onChange={setTypedCode} scan={scan} />;

  // Must come before the check of camera access: a member without a camera can still type a code,
  // and would otherwise never see the shop that was found.
  if (scan.result) {
    return (
      <Screen title="Scan merchant QR" step="found" onBack={onBack}>
        <ScannedShop result={scan.result} go={go} onAgain={scan.restart} />
      </Screen>
    );
  }
  // While access is still unknown this is skipped, and the viewfinder is shown with hasCamera
  // false, so the request for permission doesn't flash up before the answer. Within this view,
  // canAskAgain decides between the button that asks and the directions to the phone's settings;
  // the typed form is there in both cases.
  if (access && !access.granted) {
    return (
      <Screen title="Scan merchant QR" onBack={onBack}>
        <Card>
          <Heading>Camera access needed</Heading>
          <Text style={styles.text}>
            Brivano uses the camera only to read the QR code on a merchant's counter. Nothing is
            recorded and no image leaves your phone.
          </Text>
          {!access.canAskAgain && (
            <Text style={styles.text}>
              You have declined before, so this has to be switched on in your phone's Settings under
              Apps → Brivano → Permissions.
            </Text>
          )}
        </Card>
        {access.canAskAgain && (
          <Button title="Allow camera" icon="camera-outline" onPress={ask} style={styles.button} />
        )}
        {codeForm}
        {scan.problem && (
          <InSight>
            <Notice tone="red" icon="alert-circle" text={scan.problem} />
          </InSight>
        )}
        <Button
          title="Browse merchants instead"
          variant="secondary"
          onPress={() => go('community-merchants')}
        />
      </Screen>
    );
  }
  return (
    <Screen
      title="Scan merchant QR"
      sub="Scan the code at the counter to use your Diamonds."
      onBack={onBack}
    >
      <Notice
        icon="shield-checkmark-outline"
        title="Secure merchant verification"
        text="Your discount is confirmed with the merchant — not from a screenshot."
      />
      <Viewfinder scan={scan} hasCamera={Boolean(access)} />
      {scan.problem && (
        <Notice tone="red" icon="alert-circle" text={scan.problem}>
          <Text style={type.small}>Point the camera at the code again, or type it below.</Text>
        </Notice>
      )}
      {codeForm}
      <HowItWorks onHelp={() => go('support-tickets')} />
    </Screen>
  );
}

const styles = StyleSheet.create({
  text: { ...type.body, marginTop: 8, lineHeight: 20 },
  button: { marginBottom: 14 },
});

type Detector = InstanceType<typeof import('qr/decode.js').BarcodeDetector>;
type DetectorClass = typeof import('qr/decode.js').BarcodeDetector;

let detector: Promise<Detector> | undefined;

/** Returns the text of a QR code in a picture or a video, in the browser. */
export async function qrTextIn(source: ImageBitmapSource): Promise<string | undefined> {
  detector ??= findDetector();
  const [code] = await (await detector).detect(source);
  return code?.rawValue;
}

/** Returns the browser's own detector if it can read QR codes, or else loads one. */
async function findDetector(): Promise<Detector> {
  const { BarcodeDetector: BuiltIn } = globalThis as { BarcodeDetector?: DetectorClass };
  const formats = await BuiltIn?.getSupportedFormats().catch(() => undefined);
  const canReadQr = BuiltIn && formats?.includes('qr_code');
  const Supported = canReadQr ? BuiltIn : (await import('qr/decode.js')).BarcodeDetector;
  return new Supported({ formats: ['qr_code'] });
}

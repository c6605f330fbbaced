import type { BarcodeDetector } from 'barcode-detector/ponyfill';

let detector: Promise<BarcodeDetector> | undefined;

async function loadDetector(): Promise<BarcodeDetector> {
  const { BarcodeDetector, prepareZXingModule } = await import('barcode-detector/ponyfill');
  // It would otherwise fetch its WebAssembly file from outside.
  prepareZXingModule({ overrides: { locateFile: (file: string) => `assets/codes/${file}` } });
  return new BarcodeDetector();
}

/** The text of the first QR or bar code in a picture, if there is one. */
export async function codeInPicture(picture: Blob | HTMLVideoElement): Promise<string | undefined> {
  detector ??= loadDetector();
  detector.catch(() => (detector = undefined));
  const [code] = await (await detector).detect(picture);
  return code?.rawValue;
}

/** Lets the user pick one of a browser's pictures. Fails when none is picked, or when it holds no code. */
export async function codeInPickedPicture(): Promise<string> {
  const chooser = Object.assign(document.createElement('input'), { type: 'file', accept: 'image/*' });
  const picture = await new Promise<File | undefined>((resolve) => {
    chooser.onchange = chooser.oncancel = () => resolve(chooser.files?.[0]);
    chooser.click();
  });
  const code = picture && (await codeInPicture(picture));
  if (code === undefined) throw new Error(picture ? 'The picture holds no code.' : 'No picture was picked.');
  return code;
}

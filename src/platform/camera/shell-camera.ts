import type { CameraDevice } from './camera-device';

/** A plugin must not be what a promise resolves with: it would be taken for a promise itself. */
const scanning = () => import('@capacitor-mlkit/barcode-scanning');

/** The camera of a real phone. */
export class ShellCamera implements CameraDevice {
  async start(onText: (text: string) => void): Promise<void> {
    const { BarcodeScanner } = await scanning();
    const { camera } = await BarcodeScanner.requestPermissions();
    if (camera !== 'granted' && camera !== 'limited') throw new Error('The camera may not be used.');
    await BarcodeScanner.removeAllListeners();
    await BarcodeScanner.addListener('barcodesScanned', ({ barcodes: [code] }) => {
      if (code) onText(code.rawValue ?? code.displayValue);
    });
    await BarcodeScanner.startScan();
  }

  async stop(): Promise<void> {
    const { BarcodeScanner } = await scanning();
    await BarcodeScanner.removeAllListeners();
    await BarcodeScanner.stopScan();
  }

  async setTorch(isOn: boolean): Promise<void> {
    const { BarcodeScanner } = await scanning();
    await (isOn ? BarcodeScanner.enableTorch() : BarcodeScanner.disableTorch());
  }
}

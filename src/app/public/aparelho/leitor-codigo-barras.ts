import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { falhaDe } from './falha-aparelho';

const DESISTENCIA = 'OS-PLUG-BARC-0006';
const CAUSAS = {
  'OS-PLUG-BARC-0007': 'cameraNegada',
  NotAllowedError: 'cameraNegada',
  NotFoundError: 'semCamera',
  TypeError: 'semCamera',
} as const;

/** Reads bar codes through the camera, on a phone and in a browser alike. */
@Service()
export class LeitorCodigoBarras {
  /** Nothing when the seller closes the scanner. Fails with `FalhaAparelho`. */
  async buscandoCodigo(): Promise<{ text: string } | undefined> {
    try {
      if (!Capacitor.isNativePlatform()) await pedeCamera();
      // Brings a reader of its own for browsers, which only the first scan needs.
      const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import('@capacitor/barcode-scanner');
      const { ScanResult: text } = await CapacitorBarcodeScanner.scanBarcode({
        hint: CapacitorBarcodeScannerTypeHint.ALL,
        scanInstructions: 'Aponte a câmera para o código de barras',
      });
      return { text };
    } catch (erro) {
      if (desistiu(erro)) return undefined;
      throw falhaDe(erro, CAUSAS, 'cameraFalhou');
    }
  }
}

/** In a browser the scanner itself never ends when there is no camera, or when it may not use it. */
async function pedeCamera(): Promise<void> {
  const imagem = await navigator.mediaDevices.getUserMedia({ video: true });
  imagem.getTracks().forEach((faixa) => faixa.stop());
}

function desistiu(erro: unknown): boolean {
  const { code, message } = erro as { code?: string; message?: string };
  return code === DESISTENCIA || /cancelled/.test(message ?? '');
}

/**
 * The dialogs take HTML, and with that switched on the library shows the chosen option of an `ion-select` as HTML too.
 * Options are names from the account's tables: they stay text, whatever signs they hold.
 */
export async function mantemTextoDosSelects(): Promise<void> {
  const { prototype } = await customElements.whenDefined('ion-select');
  Object.defineProperty(prototype, 'customHTMLEnabled', { get: () => false, set: () => undefined });
}

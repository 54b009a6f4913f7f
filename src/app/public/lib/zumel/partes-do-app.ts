/** What browsers say when a part of the app that was not needed before can't be fetched. */
const NAO_VEIO = /dynamically imported module|Importing a module script failed/i;

export function faltaParteDoApp(erro: unknown): boolean {
  return NAO_VEIO.test(String(erro));
}

/**
 * A newer version has taken the place of the one that this tab runs, so its parts have gone. Loads the app anew, unless
 * its server is out of reach: then the page that is open is better than none.
 */
export async function carregaDeNovo(endereco = window.location.href): Promise<boolean> {
  const noAr = await fetch(document.baseURI, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  );
  if (noAr) window.location.assign(endereco);
  return noAr;
}

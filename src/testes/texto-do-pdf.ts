import { inflateSync } from 'node:zlib';

/** Of the fonts that every reader has. */
const OCIDENTAL = new TextDecoder('windows-1252');

/** What is written on each page of a PDF that the app made. */
export async function textoDoPdf(pdf: Blob): Promise<string[]> {
  const bruto = Buffer.from(await pdf.arrayBuffer()).toString('latin1');
  const objetos = new Map([...bruto.matchAll(/^(\d+) 0 obj\n([^]*?)\nendobj/gm)].map(([, id, texto]) => [id, texto]));
  const ligado = (dono: string, chave: string) =>
    objetos.get(new RegExp(`/${chave} (\\d+) 0 R`).exec(dono)?.[1] ?? '') ?? '';

  return [...objetos.values()]
    .filter((objeto) => objeto.includes('/Type /Page\n'))
    .map((pagina) => {
      const recursos = ligado(pagina, 'Resources');
      let letras: string[] | undefined;
      let texto = '';
      for (const [, fonte, trecho] of conteudo(ligado(pagina, 'Contents')).matchAll(
        /\/(F\d+) [\d.]+ Tf|\[(.*)\] TJ/g,
      )) {
        if (fonte) {
          const mapa = ligado(ligado(recursos, fonte), 'ToUnicode');
          letras = mapa ? letrasDe(conteudo(mapa)) : undefined;
        } else {
          for (const [, codigos] of trecho.matchAll(/<(\w+)>/g)) {
            texto += letras
              ? quatroAQuatro(codigos)
                  .map((c) => letras![c])
                  .join('')
              : OCIDENTAL.decode(Buffer.from(codigos, 'hex'));
          }
        }
      }
      return texto.replaceAll('\u00a0', ' ');
    });
}

function conteudo(objeto: string): string {
  // Its last byte may be a "\r".
  const fluxo = /stream\n([^]*)\nendstream/.exec(objeto)?.[1] ?? '';
  return inflateSync(Buffer.from(fluxo, 'latin1')).toString('latin1');
}

/** By the code of each sign; a ligature stands for several letters. */
function letrasDe(mapa: string): string[] {
  const lista = [...mapa.matchAll(/\[(.*?)\]/g)].flatMap(([, codigos]) => [...codigos.matchAll(/<(.*?)>/g)]);
  return lista.map(([, letras]) => String.fromCharCode(...quatroAQuatro(letras)));
}

function quatroAQuatro(codigos: string): number[] {
  return (codigos.match(/\w{4}/g) ?? []).map((codigo) => parseInt(codigo, 16));
}

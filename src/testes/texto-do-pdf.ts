import { inflateSync } from 'node:zlib';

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
      let letras: string[] = [];
      let texto = '';
      for (const [, fonte, trecho] of conteudo(ligado(pagina, 'Contents')).matchAll(
        /\/(F\d+) [\d.]+ Tf|\[(.*)\] TJ/g,
      )) {
        if (fonte) letras = letrasDe(conteudo(ligado(ligado(recursos, fonte), 'ToUnicode')));
        else
          texto += [...trecho.matchAll(/<(\w+)>/g)].flatMap((m) => quatroAQuatro(m[1]).map((c) => letras[c])).join('');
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

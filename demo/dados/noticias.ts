/*
 * Fills the news and image tables with four fixed items and their pictures. The pictures are read
 * from disk before the first insert, so a missing file stops the function with nothing written,
 * and the same texts are then reused for the other image tables.
 */
import { readFileSync } from 'node:fs';
import { EMPRESAS } from './empresas.ts';
import type { Gerador } from './gerador.ts';

const NOTICIAS = [
  {
    titulo: 'Campanha de Inverno começou',
    descricao:
      'Antigripais, xaropes e vitamina C com até 18% de desconto. Ofereça o kit Gripe e Resfriado já na abertura.',
    imagem: 'campanha-inverno',
  },
  {
    titulo: 'Premiação do trimestre',
    descricao: 'Quem bater a meta de quatro fornecedores recebe a premiação em dobro. Acompanhe no mapa do sucesso.',
    imagem: 'premiacao',
  },
  {
    titulo: 'Semana da Higiene e Beleza',
    descricao: 'Três produtos da linha no pedido garantem 15% de desconto. Vale até o fim do mês.',
    imagem: 'higiene-beleza',
  },
  {
    titulo: 'Novo depósito em Joinville',
    descricao: 'Pedidos de Santa Catarina feitos até as 16h saem no mesmo dia e chegam na manhã seguinte.',
    imagem: 'novo-deposito',
  },
];

export function geraNoticias(gerador: Gerador): void {
  const imagens = NOTICIAS.map(({ imagem }) =>
    readFileSync(new URL(`noticia-${imagem}.jpg`, import.meta.url), 'base64'),
  );
  gerador.insere('NOTICIA', NOTICIAS);
  // Relies on NOTICIA numbering its rows from 1 in the order of the list.
  gerador.insere(
    'IMAGEM_NOTICIA',
    imagens.map((urlImage, i) => ({ noticiaId: i + 1, urlImage })),
  );
  gerador.insere(
    'COND_IMG',
    imagens.slice(0, 2).map((imagem) => ({ imagem })),
  );
  gerador.insere('TOLVEX_IMG', [{ imagem: imagens[0] }]);
  // This table gets a full data URL, where the others get bare base64.
  gerador.insere(
    'CONFIGURACAO_IMAGEM_EMPRESA',
    imagens.map((imagem) => {
      return { empresaId: EMPRESAS[0].id, base64: `data:image/jpeg;base64,${imagem}`, tipo_imagem: 'jpeg' };
    }),
  );
}

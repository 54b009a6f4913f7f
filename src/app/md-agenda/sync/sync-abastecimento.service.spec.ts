/*
 * Runs the sending of refuellings against a fake server and a fake photo store, and looks at the
 * pictures that arrive. Each fake photo holds its own name as its content, so the decoded uploads
 * tell which name was looked up for which refuelling.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { ImagensGuardadas } from '../../public/aparelho/imagens-guardadas';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { AbastecimentoRepository } from '../repositories/abastecimento.repository';
import { SyncAbastecimentoService } from './sync-abastecimento.service';

const GATEWAY = 'http://gateway.test/';

it('each refuelling takes its own receipts along, also one whose photos are named without its key', async () => {
  const servidor = new ServidorFalso({
    [`POST ${GATEWAY}api/abastecimento/salvar/`]: { id: 1 },
    [`POST ${GATEWAY}api/abastecimento/sync/comprovante/`]: {},
  });
  // Only the name ending in "antigo" is missing, so that refuelling has to fall back to
  // ABC1D23_50.
  const existe = async (_: string, nome: string) => !nome.endsWith('antigo');
  const enderecosDe = async (_: string, nome: string) => [`data:text/plain,${nome}`];
  TestBed.configureTestingModule({
    providers: [servidor.provedores, { provide: ImagensGuardadas, useValue: { existe, enderecosDe } }],
  });
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    enderecoIpCliente: GATEWAY,
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  await abreAgenda();
  // Plate and mileage are the same for all three, which leaves the uuid alone to tell their photos
  // apart.
  const parada = { placa: 'ABC1D23', kmAtual: 50, enviado: 0 };
  for (const uuid of ['gasolina', 'etanol', 'antigo']) {
    await TestBed.inject(AbastecimentoRepository).insert({ ...parada, uuid });
  }
  await TestBed.inject(SyncAbastecimentoService).enviaPendentes();
  const fotos = servidor.pedidos.flatMap(({ body }) => (body as { imagens?: string[] }).imagens ?? []);
  // The uploads are base64, and atob turns them back into the names.
  expect(fotos.map(atob)).toEqual(['ABC1D23_50_gasolina', 'ABC1D23_50_etanol', 'ABC1D23_50']);
});

/*
 * Covers the two parts of ClienteUtil that decide something: which search places are ticked as the
 * text changes, and which picture and reasons the message about a blocked client shows.
 */
import { TestBed } from '@angular/core/testing';
import { MessageService } from '../../public/lib/zumel/message.service';
import { ClienteUtil } from './cliente.util';

describe('ClienteUtil', () => {
  const marcadas = (clienteUtil: ClienteUtil) =>
    clienteUtil.opcoesDeFiltro().flatMap(({ val, isChecked }) => (isChecked ? val : []));

  it('looks among the codes while the text is a number, and always somewhere', () => {
    const clienteUtil = TestBed.inject(ClienteUtil);
    clienteUtil.checkIsNumber('123');
    expect(marcadas(clienteUtil)).toEqual(['Código / CNPJ', 'Razão / Fantasia']);
    // Empty text changes nothing, so both ticks from the number stay.
    clienteUtil.checkIsNumber('');
    expect(marcadas(clienteUtil)).toHaveLength(2);
    // With only the codes ticked, a text that is no number unticks the last place, and the names
    // must come back in its stead.
    clienteUtil.opcoesDeFiltro.update((opcoes) => opcoes.map((o) => ({ ...o, isChecked: o.val === 'Código / CNPJ' })));
    clienteUtil.checkIsNumber('farm');
    expect(marcadas(clienteUtil)).toEqual(['Razão / Fantasia']);
  });

  it.each([
    { inativo: 1, titulos: 3, imagem: 'blockPerson', razoes: ['Cliente bloqueado!', 'Títulos Vencidos!'] },
    { inativo: 1, titulos: 0, imagem: 'blockPerson', razoes: ['Cliente bloqueado!'] },
    { inativo: 0, titulos: 2, imagem: 'personMoney', razoes: ['Títulos Vencidos!'] },
  ])('says why a client gets no orders: $razoes', ({ inativo, titulos, imagem, razoes }) => {
    const alerta = vi.spyOn(TestBed.inject(MessageService), 'alertaComOk').mockResolvedValue();
    TestBed.inject(ClienteUtil).openInfoCliente(inativo, titulos);
    const [[mostrada, texto]] = alerta.mock.calls;
    expect(mostrada).toBe(imagem);
    // Picks the phrases that end in an exclamation mark out of the markup. Tags and colons break a
    // match, so "Razão:" drops out, as does the closing sentence about payments, which ends in a
    // full stop.
    expect(
      String(texto)
        .match(/[\wÀ-ú ]+!/g)
        ?.map((t) => t.trim()),
    ).toEqual(['Cliente está bloqueado para fazer pedido!', ...razoes]);
  });
});

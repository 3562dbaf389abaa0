import { createHash } from 'node:crypto';
import { DataHora } from '#/base/DataHora';
import { type Comprovante, guardarComprovante, comprovantes as todos } from '../dados/comprovantes';
import { cotacao } from '../dados/cotacao';
import { pessoas } from '../dados/pessoas';
import { centavos, type Plano, participa } from '../dados/plano';
import { planos } from '../dados/planos';
import { tiposDeItem } from '../dados/tiposDeItem';
import { comId } from '../nucleo/comId';
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import type { Requisicao } from '../nucleo/Requisicao';
import { dataIlegivel, naoEncontrado, semPermissao } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';
import { planoMaisNovo, registrarDespesa, valorCompleto } from './despesas';

/** The parts of a plan that may have a receipt. */
const comRecibo = ({ despesas, pagamentos, devolucoes }: Plano) => [
  ...despesas,
  ...pagamentos,
  ...devolucoes,
];

/** What receipts usually come to, in reais, by the category of their expense. */
const VALORES: Readonly<Record<string, readonly [menor: number, maior: number]>> = {
  Alimentacao: [24, 160],
  Transporte: [14, 95],
  Hospedagem: [230, 780],
};

/**
 * Stands for the amount on the picture, which this back-end can't read: a plausible one in the plan's currency, and
 * always the same one for the same picture.
 */
function valorLido(
  dados: Dados,
  { bytes }: Comprovante,
  { moeda }: Plano,
  tipo: Registro<'TipoDeItemDePlano'>,
): Registro<'ValorConvertido'> {
  const [menor, maior] = VALORES[tipo.categoria] ?? [12, 120];
  const acaso = createHash('sha256').update(bytes).digest().readUInt32BE() / 2 ** 32;
  const total = (menor + acaso * (maior - menor)) * cotacao(dados, 'BRL', moeda);
  return valorCompleto({ valorBase: centavos(total / (tipo.valorUnitario ?? 1)) }, 1, tipo);
}

export const comprovantes: Recurso = ({ rotas, dados }) => {
  const comprovantePedido = (r: Requisicao) => {
    const achado = dados.ler(todos).get(r.id());
    if (!achado) throw naoEncontrado();
    return achado;
  };
  const receber = async (r: Requisicao, idPlano?: number) => {
    const { nome, tipo, bytes } = await r.arquivo();
    return guardarComprovante(dados, { nome, contentType: tipo, bytes, idPlano });
  };

  rotas.post('/api/core.1/expense/comprovantes', 'Comprovante', (r) => receber(r));

  // Makes an expense from a picture alone. The file's name decides whether its date could be read.
  rotas.post('/api/core.1/expense/comprovantes/CriarDespesaComComprovante', 'Comprovante', async (r) => {
    const plano = planoMaisNovo(dados, r);
    const tipos = dados.ler(tiposDeItem);
    const tipo = comId(tipos, Number(r.query('idTipo') ?? tipos.refeicao.id));
    const informada = DataHora.ler(r.query('dataDespesa') ?? '');
    if (!informada && /ileg[ií]vel/i.test((await r.arquivo()).nome)) throw dataIlegivel();
    const recibo = await receber(r, plano.id);
    const data = informada ?? dados.agora;
    registrarDespesa(dados, plano, valorLido(dados, recibo, plano, tipo), {
      tipo,
      data,
      comprovante: recibo,
    });
    return recibo;
  });

  // Accepts a receipt whose text should be read. No result is needed here: it would come later, with the expense.
  rotas.post('/api/fastscan/comprovantes/:id', (r) => {
    comprovantePedido(r);
  });

  rotas.get('/api/core.1/expense/comprovantes/:id/imagem', (r) => {
    const { contentType, bytes } = comprovantePedido(r);
    return r.imagem(contentType, bytes);
  });

  rotas.delete('/api/core.1/expense/comprovantes/:id', (r) => {
    const { id } = comprovantePedido(r);
    const retratado = dados.ler(pessoas).find(({ imagemPerfil }) => imagemPerfil?.id === id);
    if (retratado && retratado !== r.usuario) throw semPermissao();
    if (retratado) retratado.imagemPerfil = undefined;

    const plano = [...dados.ler(planos).values()].find((cada) =>
      comRecibo(cada).some(({ comprovante }) => comprovante?.id === id),
    );
    if (plano && !participa(plano, r.usuario.id)) r.exigirDireito('pagamentos');
    for (const dono of plano ? comRecibo(plano) : []) {
      if (dono.comprovante?.id === id) dono.comprovante = undefined;
    }
    dados.ler(todos).delete(id);
  });
};

import type { ComponentType } from 'react';
import { DataHora } from '#/base/DataHora';
import { useBloc, useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { type Lugar, naRede } from '#/core/pesquisa/PesquisaBloc';
import { AutorizadorDelegadoRepository } from '#/features/autenticacao/dados/AutorizadorDelegadoRepository';
import { InstituicaoBancariaRepository } from '#/features/autenticacao/dados/InstituicaoBancariaRepository';
import { NacionalidadeRepository } from '#/features/autenticacao/dados/NacionalidadeRepository';
import { useEscolherEndereco } from '#/features/autenticacao/enderecos/useEscolherEndereco';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { TipoContaBancaria } from '#/models/enumeracoes';
import { AutorizadorDelegado, Endereco } from '#/models/usuarios';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import { exibirEscolha } from '#/ui/dialogos/exibirEscolha';
import { exibirModal } from '#/ui/dialogos/exibirModal';
import { formatarData } from '#/ui/formatadores';
import { CampoDeMarcacao } from '#/ui/formularios/CampoDeMarcacao';
import { CampoDoFormulario, type NomeDeTexto } from '#/ui/formularios/CampoDoFormulario';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import type { DadosDoPerfil, NomeDoCampo } from './dadosDoPerfil';

interface CampoProps {
  readonly formulario: Formulario<DadosDoPerfil>;
  readonly habilitado: boolean;
}

/** A field as people fill it in: most by typing, the others below. */
export function CampoDoPerfil({ nome, ...campo }: CampoProps & { readonly nome: NomeDoCampo }) {
  const Outro = OUTROS[nome];
  if (Outro) return <Outro {...campo} />;
  const { formulario, habilitado } = campo;
  return (
    <CampoDoFormulario
      formulario={formulario}
      nome={nome as NomeDeTexto<DadosDoPerfil>}
      editable={habilitado}
    />
  );
}

const OUTROS: { readonly [N in NomeDoCampo]?: ComponentType<CampoProps> } = {
  validadePassaporte: (campo) => <Dia {...campo} nome="validadePassaporte" />,
  dataNascimento: (campo) => <Dia {...campo} nome="dataNascimento" ultimaData={DataHora.agora()} />,
  nacionalidade: CampoNacionalidade,
  enderecoResidencia: CampoEndereco,
  'contaBancaria.tipo': CampoTipoDeConta,
  'contaBancaria.banco': CampoBanco,
  autorizadorDelegado: CampoAutorizador,
  inicioVigenciaDaAutorizacaoDelegada: (campo) => (
    <Dia {...campo} nome="inicioVigenciaDaAutorizacaoDelegada" />
  ),
  vigenciaDaAutorizacaoDelegada: (campo) => <Dia {...campo} nome="vigenciaDaAutorizacaoDelegada" />,
  'expense.recebeSolicitacaoAutorizacao': (campo) => (
    <CampoDeMarcacao {...campo} nome="expense.recebeSolicitacaoAutorizacao" />
  ),
  'expense.recebeSolicitacaoPagamento': (campo) => (
    <CampoDeMarcacao {...campo} nome="expense.recebeSolicitacaoPagamento" />
  ),
  'expense.recebeConfirmacaoAutorizacao': (campo) => (
    <CampoDeMarcacao {...campo} nome="expense.recebeConfirmacaoAutorizacao" />
  ),
};

interface DiaProps extends CampoProps {
  readonly nome:
    | 'validadePassaporte'
    | 'dataNascimento'
    | 'inicioVigenciaDaAutorizacaoDelegada'
    | 'vigenciaDaAutorizacaoDelegada';
  readonly ultimaData?: DataHora;
}

/** The record keeps most days as texts. */
const lerDia = (valor: DataHora | string | undefined) =>
  typeof valor === 'string' ? DataHora.ler(valor) : valor;

function Dia({ nome, ultimaData, ...campo }: DiaProps) {
  const escolher = async (valor: DataHora | string | undefined) => {
    const escolha = await exibirModal({
      intervalo: false,
      atual: lerDia(valor),
      ...(ultimaData && { ultimaData }),
    });
    return nome === 'validadePassaporte' ? escolha?.inicio : escolha?.inicio.toJSON();
  };
  return (
    <CampoQueAbre
      {...campo}
      nome={nome}
      pedido={translate('escolher')}
      textoDe={(valor) => {
        const dia = lerDia(valor);
        return dia ? formatarData(dia) : '';
      }}
      escolher={escolher}
    />
  );
}

/** Looks on the device first, then at the back-end. */
function useLugares<T>(repositorio: {
  consultarDoStorage(texto: string): Promise<readonly T[]>;
  consultarDaApi(texto: string): Promise<readonly T[]>;
}): readonly Lugar<T>[] {
  const conexao = useDoEscopo(ConnectivityService);
  return [
    (texto) => repositorio.consultarDoStorage(texto),
    naRede(conexao, (texto) => repositorio.consultarDaApi(texto)),
  ];
}

function CampoNacionalidade(campo: CampoProps) {
  const lugares = useLugares(useDoEscopo(NacionalidadeRepository));
  return (
    <CampoQueAbre
      {...campo}
      nome="nacionalidade"
      pedido={translate('escolher')}
      textoDe={({ nome }) => nome}
      escolher={(atual) =>
        escolherPesquisando({
          pausa: PAUSA,
          titulo: translate('nacionalidade'),
          lugares,
          chave: ({ codigo }) => codigo,
          textoDe: ({ nome }) => nome,
          atual: atual?.codigo,
        })
      }
    />
  );
}

/** These lists are long, and the back-end searches them slowly. */
const PAUSA = 1000;

const SEM_ENDERECO = new Endereco({
  enderecoCompleto: '',
  placeId: '',
  rua: '',
  bairro: '',
  cidade: '',
  estado: '',
  pais: '',
  cep: '',
});

function CampoEndereco(campo: CampoProps) {
  const escolherEndereco = useEscolherEndereco();
  return (
    <CampoQueAbre
      {...campo}
      nome="enderecoResidencia"
      pedido={translate('escolher')}
      textoDe={({ enderecoCompleto }) => enderecoCompleto}
      escolher={(atual) => escolherEndereco({ titulo: translate('endereco_residencia'), atual })}
      aoLimpar={() => campo.formulario.alterar('enderecoResidencia', SEM_ENDERECO)}
    />
  );
}

const ROTULOS_DAS_CONTAS = {
  ContaCorrente: 'conta_corrente',
  ContaFacil: 'conta_facil',
  ContaPoupanca: 'conta_poupanca',
} as const;

/** Who has begun with an account by mistake can take it back; one that is known can only be replaced. */
const desistir = ({ formulario }: CampoProps, ...nomes: readonly NomeDoCampo[]) =>
  formulario.originais['contaBancaria.id'] === undefined
    ? () => {
        for (const nome of nomes) formulario.alterar(nome, undefined as never);
      }
    : undefined;

function CampoTipoDeConta(campo: CampoProps) {
  const opcoes = TipoContaBancaria.membros.map((valor) => ({
    valor,
    rotulo: translate(ROTULOS_DAS_CONTAS[valor]),
  }));
  return (
    <CampoQueAbre
      {...campo}
      nome="contaBancaria.tipo"
      pedido={translate('escolher')}
      textoDe={(tipo) => translate(ROTULOS_DAS_CONTAS[tipo])}
      escolher={async (escolhida) =>
        (await exibirEscolha({ titulo: translate('tipo'), opcoes, escolhida }))?.valor
      }
      aoLimpar={desistir(campo, 'contaBancaria.tipo')}
    />
  );
}

function CampoBanco(campo: CampoProps) {
  const { formulario } = campo;
  const lugares = useLugares(useDoEscopo(InstituicaoBancariaRepository));
  const escolher = async () => {
    const banco = await escolherPesquisando({
      pausa: PAUSA,
      titulo: translate('banco'),
      lugares,
      chave: ({ id }) => id,
      textoDe: ({ descricao }) => descricao,
      atual: formulario.valores['contaBancaria.id'],
    });
    if (banco) formulario.alterar('contaBancaria.id', banco.id);
    return banco?.descricao;
  };
  return (
    <CampoQueAbre
      {...campo}
      nome="contaBancaria.banco"
      pedido={translate('escolher')}
      textoDe={(descricao) => descricao}
      escolher={escolher}
      aoLimpar={desistir(campo, 'contaBancaria.id', 'contaBancaria.banco')}
    />
  );
}

/** What tells the back-end that nobody approves in the user's place any more. */
const NINGUEM = new AutorizadorDelegado({ id: -1, nome: '' });

function CampoAutorizador(campo: CampoProps) {
  const { formulario } = campo;
  const [{ usuario }] = useBloc(UsuarioBloc);
  const idEmpresa = usuario?.empresa?.id;
  const autorizadores = useDoEscopo(AutorizadorDelegadoRepository);
  const lugares = useLugares({
    consultarDoStorage: (texto) => autorizadores.consultarDoStorage(texto),
    consultarDaApi: async (texto) =>
      idEmpresa === undefined ? [] : autorizadores.consultarDaApi(texto, idEmpresa),
  });
  return (
    <CampoQueAbre
      {...campo}
      nome="autorizadorDelegado"
      pedido={translate('escolher')}
      textoDe={({ nome }) => nome}
      escolher={(atual) =>
        escolherPesquisando({
          pausa: PAUSA,
          titulo: translate('autorizador_delegado'),
          lugares,
          chave: ({ id }) => id,
          textoDe: ({ nome }) => nome,
          atual: atual?.id,
        })
      }
      aoLimpar={() => {
        formulario.alterar('autorizadorDelegado', NINGUEM);
        formulario.alterar('inicioVigenciaDaAutorizacaoDelegada', '');
        formulario.alterar('vigenciaDaAutorizacaoDelegada', '');
      }}
    />
  );
}

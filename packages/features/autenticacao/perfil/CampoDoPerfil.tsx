/*
 * Draws any field of the profile form, given its name. A table maps the names of special fields to
 * components, and all other names become text fields. The special components share one pattern:
 * they read the current value from the form, open a dialog or search, and give the choice back to
 * the field that opened it. Some choices touch several form values at once, such as a bank with
 * its id, or an approver with the period of the approval.
 */
import type { ComponentType } from 'react';
import { DataHora } from '#/base/DataHora';
import { useBloc, useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { Formulario } from '#/core/formularios/Formulario';
import { type ChaveDeTraducao, translate } from '#/core/i18n/traducoes';
import { naRede } from '#/core/pesquisa/PesquisaBloc';
import type { PesquisaRepository } from '#/core/pesquisa/PesquisaRepository';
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

/**
 * Every component in `OUTROS` gets just these two props, so it has to know its own field name.
 */
interface CampoProps {
  readonly formulario: Formulario<DadosDoPerfil>;
  readonly habilitado: boolean;
}

/** One field of the profile. Most are text fields; `OUTROS` has the others. */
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

/**
 * Makes a component for one field. Call it only outside of rendering, as `OUTROS` does: a
 * component made anew on each render would be a new type to React, which would then remount the
 * field every time.
 */
const dia = (nome: NomeDeDia) => (campo: CampoProps) => <CampoDeDataDoPerfil {...campo} nome={nome} />;
const marcacao = (nome: `expense.${string}` & NomeDoCampo) => (campo: CampoProps) => (
  <CampoDeMarcacao {...campo} nome={nome} />
);

/**
 * A new field that isn't a text needs an entry here. The compiler won't ask for it, because the
 * entries are optional and `CampoDoPerfil` casts every other name to that of a text field.
 */
const OUTROS: { readonly [N in NomeDoCampo]?: ComponentType<CampoProps> } = {
  validadePassaporte: dia('validadePassaporte'),
  dataNascimento: dia('dataNascimento'),
  nacionalidade: CampoNacionalidade,
  enderecoResidencia: CampoEndereco,
  'contaBancaria.tipo': CampoTipoDeConta,
  'contaBancaria.banco': CampoBanco,
  autorizadorDelegado: CampoAutorizador,
  inicioVigenciaDaAutorizacaoDelegada: dia('inicioVigenciaDaAutorizacaoDelegada'),
  vigenciaDaAutorizacaoDelegada: dia('vigenciaDaAutorizacaoDelegada'),
  'expense.recebeSolicitacaoAutorizacao': marcacao('expense.recebeSolicitacaoAutorizacao'),
  'expense.recebeSolicitacaoPagamento': marcacao('expense.recebeSolicitacaoPagamento'),
  'expense.recebeConfirmacaoAutorizacao': marcacao('expense.recebeConfirmacaoAutorizacao'),
};

type NomeDeDia =
  | 'validadePassaporte'
  | 'dataNascimento'
  | 'inicioVigenciaDaAutorizacaoDelegada'
  | 'vigenciaDaAutorizacaoDelegada';

/** Reads a day: the user's record holds most days as texts. */
const lerDia = (valor: DataHora | string | undefined) =>
  typeof valor === 'string' ? DataHora.ler(valor) : valor;

function CampoDeDataDoPerfil({ nome, ...campo }: CampoProps & { readonly nome: NomeDeDia }) {
  const escolher = async (valor: DataHora | string | undefined) => {
    // Read when the dialog opens, so that it has the latest start. With a start on 10 March at
    // 15:30, the end may be 10 March too, since the limit is the beginning of that day. Without a
    // start, there is no lower limit.
    const inicio = lerDia(campo.formulario.valores.inicioVigenciaDaAutorizacaoDelegada);
    const escolha = await exibirModal({
      intervalo: false,
      atual: lerDia(valor),
      // A birthday can't be in the future.
      ...(nome === 'dataNascimento' && { ultimaData: DataHora.agora() }),
      ...(nome === 'vigenciaDaAutorizacaoDelegada' && inicio && { primeiraData: inicio.inicioDoDia }),
    });
    // The form holds the passport's expiry as a `DataHora`, but the other days as texts. The
    // dialog picks a single day, which comes back as `inicio`; without a choice, the result is
    // undefined.
    return nome === 'validadePassaporte' ? escolha?.inicio : escolha?.inicio.toJSON();
  };
  return (
    <CampoQueAbre
      {...campo}
      nome={nome}
      textoDe={(valor) => {
        const lido = lerDia(valor);
        return lido ? formatarData(lido) : '';
      }}
      escolher={escolher}
    />
  );
}

/** Milliseconds without a new letter before the back-end is asked: it searches these long lists slowly. */
const PAUSA = 1000;

/** Gives a function that opens a search in a repository. */
function useEscolherDe<T extends object, R extends unknown[]>(
  repositorio: PesquisaRepository<T, R>,
  ...resto: R
) {
  // Searches have two sources: what is stored on the device, and the back-end. Only the back-end
  // gets `resto`, so a stored search can't be narrowed by it.
  const conexao = useDoEscopo(ConnectivityService);
  return (titulo: ChaveDeTraducao, atual: string | number | undefined) =>
    escolherPesquisando<T>({
      titulo: translate(titulo),
      atual,
      pausa: PAUSA,
      lugares: [
        (texto) => repositorio.consultarDoStorage(texto),
        naRede(conexao, (texto) => repositorio.consultarDaApi(texto, ...resto)),
      ],
      chave: repositorio.chaveDe,
      textoDe: repositorio.textoDe,
    });
}

function CampoNacionalidade(campo: CampoProps) {
  const escolher = useEscolherDe(useDoEscopo(NacionalidadeRepository));
  return (
    <CampoQueAbre
      {...campo}
      nome="nacionalidade"
      textoDe={({ nome }) => nome}
      escolher={(atual) => escolher('nacionalidade', atual?.codigo)}
    />
  );
}

/**
 * Clearing the address puts this object into the form instead of undefined. Its full address is
 * empty, so the field shows no text.
 */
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
      textoDe={({ enderecoCompleto }) => enderecoCompleto}
      escolher={(atual) => escolherEndereco({ titulo: translate('endereco_residencia'), atual })}
      aoLimpar={() => campo.formulario.alterar('enderecoResidencia', SEM_ENDERECO)}
    />
  );
}

/**
 * Each member of `TipoContaBancaria` needs a key here, since both the options and the chosen value
 * look up their labels in it.
 */
const ROTULOS_DAS_CONTAS = {
  ContaCorrente: 'conta_corrente',
  ContaFacil: 'conta_facil',
  ContaPoupanca: 'conta_poupanca',
} as const;

/** Lets people remove a bank account that they have begun to fill in. A saved one can only be replaced. */
const desistir = ({ formulario }: CampoProps, ...nomes: readonly NomeDoCampo[]) =>
  formulario.originais['contaBancaria.id'] === undefined
    ? () => {
        // The check above uses the original id, not the current one: if there was none and people
        // have just picked bank 7, they can still remove it. The cast is needed because the names
        // have values of different types.
        for (const nome of nomes) formulario.alterar(nome, undefined as never);
      }
    : undefined;

/**
 * Clearing removes only the type. The bank and its id are cleared together in `CampoBanco`.
 */
function CampoTipoDeConta(campo: CampoProps) {
  const opcoes = TipoContaBancaria.membros.map((valor) => ({
    valor,
    rotulo: translate(ROTULOS_DAS_CONTAS[valor]),
  }));
  return (
    <CampoQueAbre
      {...campo}
      nome="contaBancaria.tipo"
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
  const escolher = useEscolherDe(useDoEscopo(InstituicaoBancariaRepository));
  return (
    <CampoQueAbre
      {...campo}
      nome="contaBancaria.banco"
      textoDe={(descricao) => descricao}
      escolher={async () => {
        // The field holds only the bank's description, so the present choice has to come from the
        // id, which is a separate form value.
        const banco = await escolher('banco', formulario.valores['contaBancaria.id']);
        // The id must change along with the description: going from bank 7 to bank 12 would
        // otherwise leave 7 beside the new name. If people pick nothing, the id stays as it is.
        if (banco) formulario.alterar('contaBancaria.id', banco.id);
        return banco?.descricao;
      }}
      aoLimpar={desistir(campo, 'contaBancaria.id', 'contaBancaria.banco')}
    />
  );
}

/** Tells the back-end that nobody approves in the user's place any more. */
const NINGUEM = new AutorizadorDelegado({ id: -1, nome: '' });

function CampoAutorizador(campo: CampoProps) {
  const { formulario } = campo;
  const [{ usuario }] = useBloc(UsuarioBloc);
  const autorizadores = useDoEscopo(AutorizadorDelegadoRepository);
  // Both ids are undefined as long as there is no user, so the search has to cope with that.
  const escolher = useEscolherDe(autorizadores, usuario?.empresa?.id, usuario?.id);
  return (
    <CampoQueAbre
      {...campo}
      nome="autorizadorDelegado"
      textoDe={({ nome }) => nome}
      escolher={(atual) => escolher('autorizador_delegado', atual?.id)}
      aoLimpar={() => {
        // The period belongs to the approver, so all three values go together. `NINGUEM` has an
        // empty name, which leaves the field blank, and the days become empty texts because the
        // form holds them as texts.
        formulario.alterar('autorizadorDelegado', NINGUEM);
        formulario.alterar('inicioVigenciaDaAutorizacaoDelegada', '');
        formulario.alterar('vigenciaDaAutorizacaoDelegada', '');
      }}
    />
  );
}

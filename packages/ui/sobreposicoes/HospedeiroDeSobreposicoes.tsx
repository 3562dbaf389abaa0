import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Aviso } from './Aviso';
import { CamadaModal } from './CamadaModal';
import { escondidoSe } from './escondidoSe';
import { type OpcoesDeAviso, type OpcoesDeModal, type Sobreposicao, useSobreposicoes } from './sobreposicoes';
import { useRotas } from './useRotas';
import { MovimentoReduzido, useMovimentoReduzido } from './useTransicao';

const ehModal = (uma: Sobreposicao): uma is Sobreposicao<OpcoesDeModal> =>
  uma.opcoes.tipo !== 'snackbar' && uma.opcoes.tipo !== 'banner';
const ehDoTipo =
  (tipo: OpcoesDeAviso['tipo']) =>
  (uma: Sobreposicao): uma is Sobreposicao<OpcoesDeAviso> =>
    uma.opcoes.tipo === tipo;

/** Shows what `mostrar` is given, over its children: the navigator stands in it. */
export function HospedeiroDeSobreposicoes({ children }: { readonly children: ReactNode }) {
  const sobreposicoes = useSobreposicoes();
  const rotas = useRotas();
  const movimentoReduzido = useMovimentoReduzido();
  const modais = sobreposicoes.filter(ehModal);
  const banner = sobreposicoes.find(ehDoTipo('banner'));
  const snackbar = sobreposicoes.find(ehDoTipo('snackbar'));
  const emCena = sobreposicoes.filter(
    (uma): uma is Sobreposicao<OpcoesDeModal> | Sobreposicao<OpcoesDeAviso> =>
      ehModal(uma) || uma === banner || uma === snackbar,
  );

  const estaCoberta = ({ rota }: Sobreposicao) =>
    rota !== undefined && rotas.includes(rota) && rota !== rotas.at(-1);
  const daFrente = modais.findLast((uma) => uma.aberta && !estaCoberta(uma));
  return (
    <MovimentoReduzido value={movimentoReduzido}>
      <View style={estilos.app} {...escondidoSe(daFrente !== undefined)}>
        {children}
      </View>
      {/* The newest on top: a message doesn't lie over what people opened after it. */}
      {emCena.map((uma) =>
        ehModal(uma) ? (
          <CamadaModal
            key={uma.chave}
            sobreposicao={uma}
            naFrente={uma === daFrente}
            coberta={estaCoberta(uma)}
          />
        ) : (
          <Aviso key={uma.chave} sobreposicao={uma} />
        ),
      )}
    </MovimentoReduzido>
  );
}

const estilos = StyleSheet.create({ app: { flex: 1 } });

/*
 * Collects the data of a flight search in one form object and passes a checked search on to the
 * results route. The trip type, airport and date fields share that object, so each writes its own
 * value and the page reads them together on submit. The trip type also decides how the dates are
 * written and whether the date dialog asks for a range. No search is made here; that is left to
 * the page that is opened.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { DataHora } from '#/base/DataHora';
import { useBloc } from '#/base/react';
import { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { exibirModal } from '#/ui/dialogos/exibirModal';
import { estilosDeTexto } from '#/ui/fontes';
import { formatarData } from '#/ui/formatadores';
import { BotaoDeEnvio } from '#/ui/formularios/BotaoDeEnvio';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import { PaginaDeFormulario } from '#/ui/formularios/PaginaDeFormulario';
import { useCampo } from '#/ui/formularios/useCampo';
import { abrirRota } from '#/ui/navegacao';
import { AppPalette } from '#/ui/paleta';
import { CampoDeAeroporto } from './CampoDeAeroporto';
import { BUSCA_VAZIA, buscaDe, CAMPOS_DA_BUSCA, diasDaBusca } from './dadosDaBusca';
import { TipoDeViagem } from './TipoDeViagem';

/** The form for a search for flights. */
export function DisponibilidadePage() {
  // The initialiser function makes the form once. Building it directly in the render would discard
  // what was typed each time the page renders.
  const [formulario] = useState(() => new Formulario(CAMPOS_DA_BUSCA, BUSCA_VAZIA));
  const [idaEVolta] = useCampo(formulario, 'idaEVolta');
  const [{ usuario }] = useBloc(UsuarioBloc);
  const buscar = () => {
    // When the check fails, `busca` is false and no route is opened. `buscaDe` runs only on values
    // that passed.
    const busca = formulario.conferir() && buscaDe(formulario.valores);
    if (busca) void abrirRota('/voos_disponiveis', busca);
  };
  return (
    <TelaComTitulo branca titulo={translate('opcao_adicionar_viagem_aerea')}>
      <PaginaDeFormulario
        rodape={<BotaoDeEnvio rotulo={translate('buscar_voos')} ocupado={false} onPress={buscar} />}
      >
        <Text style={estilos.viajante}>
          {[usuario?.nome, usuario?.empresa?.nome].filter(Boolean).join(' · ')}
        </Text>
        <TipoDeViagem formulario={formulario} />
        <CampoDeAeroporto formulario={formulario} nome="origem" />
        <CampoDeAeroporto formulario={formulario} nome="destino" />
        <CampoQueAbre
          formulario={formulario}
          nome="datas"
          pedido={translate('escolher')}
          textoDe={(datas) => diasDaBusca(datas, idaEVolta).map(formatarData).join(' - ')}
          escolher={async (atual) => {
            const [inicio, fim] = diasDaBusca(atual, idaEVolta);
            const escolha = await exibirModal({
              intervalo: idaEVolta,
              atual: inicio,
              fimAtual: fim,
              primeiraData: DataHora.agora(),
            });
            // A falsy result of the dialog is handed on as it is. Otherwise the chosen fields are
            // laid over the current ones, so a field that the dialog leaves out keeps its value.
            return escolha && { ...atual, ...escolha };
          }}
        />
      </PaginaDeFormulario>
    </TelaComTitulo>
  );
}

const estilos = StyleSheet.create({
  viajante: { ...estilosDeTexto.bodyMedium, lineHeight: 18, color: AppPalette.textoCinza },
});

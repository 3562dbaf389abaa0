/*
 * Gives the flight search a form field for an airport, which opens a search dialog. The dialog
 * gets two sources: airports stored on the device, and the back-end by way of `naRede`. The field
 * and the dialog's list write an airport in the same way, as code and name.
 */
import { useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { Formulario } from '#/core/formularios/Formulario';
import { translate } from '#/core/i18n/traducoes';
import { type Lugar, naRede } from '#/core/pesquisa/PesquisaBloc';
import { type AeroportoDisponibilidade, descricaoDoAeroporto } from '#/models/disponibilidade';
import { escolherPesquisando } from '#/ui/dialogos/escolherPesquisando';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import { AeroportosDisponibilidadeRepository } from './dados/AeroportosDisponibilidadeRepository';
import type { DadosDaBusca } from './dadosDaBusca';

/** How many letters the back-end needs to search for airports. */
const MENOR_TEXTO = 3;

/**
 * `nome` picks the field of the form, and with it the label that becomes the dialog's title.
 */
interface CampoDeAeroportoProps {
  readonly formulario: Formulario<DadosDaBusca>;
  readonly nome: 'origem' | 'destino';
}

export function CampoDeAeroporto({ formulario, nome }: CampoDeAeroportoProps) {
  const aeroportos = useDoEscopo(AeroportosDisponibilidadeRepository);
  const conexao = useDoEscopo(ConnectivityService);
  // The stored airports come first and take a text of any length. The back-end is asked from three
  // letters on: "GR" gives undefined without a request, "GRU" is sent.
  const lugares: readonly Lugar<AeroportoDisponibilidade>[] = [
    (texto) => aeroportos.consultarDoStorage(texto),
    naRede(conexao, async (texto) =>
      texto.length < MENOR_TEXTO ? undefined : aeroportos.buscarAeroportos(texto),
    ),
  ];
  // `chave` and `atual` both use descricaoDoAeroporto, so that the current choice can be matched
  // with an entry of the list.
  return (
    <CampoQueAbre
      formulario={formulario}
      nome={nome}
      pedido={translate('escolher')}
      textoDe={({ codAeroporto, nome }) => `${codAeroporto} - ${nome}`}
      escolher={(atual) =>
        escolherPesquisando({
          titulo: translate(formulario.campos[nome].rotulo),
          dica: translate('cidade_ou_codigo'),
          lugares,
          menorTexto: MENOR_TEXTO,
          chave: descricaoDoAeroporto,
          // This `nome` is the airport's own and hides the prop, which names the field.
          textoDe: ({ codAeroporto, nome }) => `${codAeroporto} - ${nome}`,
          // Empty parts are dropped before joining: "SAO", "" and "BR" give "SAO, BR", without a
          // doubled comma.
          detalheDe: ({ codCidade, estado, codPais }) =>
            [codCidade, estado, codPais].filter(Boolean).join(', '),
          atual: atual && descricaoDoAeroporto(atual),
        })
      }
    />
  );
}

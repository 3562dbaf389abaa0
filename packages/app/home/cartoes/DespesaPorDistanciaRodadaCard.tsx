/*
 * Draws the agenda card of a recorded drive in one of two forms, chosen by whether the drive has
 * an end date. A finished drive shows its distance and minutes, opens its day's route on a tap,
 * and can be pulled aside to delete it. One still under way shows a fixed text, opens the drive in
 * progress, and can't be deleted here. If syncing failed, the reason sets the card's colour.
 */
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { abrirPercursoDoDia, tituloDoPercurso } from '#/features/despesas/quilometragem/abrirPercursoDoDia';
import { mostrarTrajetoEmAndamento } from '#/features/despesas/quilometragem/mostrarTrajetoEmAndamento';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { DespesaPorDistanciaRodada } from '#/models/quilometragem';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { AppPalette } from '#/ui/paleta';
import { ItemExcluivel } from './ItemExcluivel';

const { verde, vermelhoPalido, amarelo } = AppPalette.material;

/**
 * A reason mapped to undefined leaves the card without a colour of its own, just as if nothing had
 * failed.
 */
const CORES = {
  FalhaAoCriarDespesa: vermelhoPalido,
  NaoExistePlanoValidoParaCriarDespesaPorKm: amarelo,
  FalhaNaCriacaoDoMapaDaDespesa: undefined,
};

/** The card of a recorded drive that isn't an expense yet, or that is still being recorded. */
export function DespesaPorDistanciaRodadaCard({
  evento,
  objeto: trajeto,
}: CartaoProps<DespesaPorDistanciaRodada>) {
  const { dataInicial, dataFinal, distancia, motivoFalhaDeSincronizacao: motivo } = trajeto;
  // Whole minutes, rounded down: a difference of 150,000 gives 2. If the end lies before the
  // start, the result is 0, not a negative number.
  const minutos = dataFinal
    ? Math.max(0, Math.trunc((dataFinal.instante - dataInicial.instante) / 60_000))
    : 0;
  const cartao = (
    <CardArredondado
      inicio={
        <IconeTipoItem tipo="DespesaPorKm" cor={verde} tamanho={24} corDoFundo={AppPalette.fundoClaro} />
      }
      titulo={tituloDoPercurso(trajeto)}
      subtitulo={
        dataFinal
          ? preencherParametros(translate('quilometros_rodados'), [
              distancia.toFixed(2).replace('.', ','),
              String(minutos),
            ])
          : translate('percuso_em_andamento')
      }
      cor={motivo && CORES[motivo]}
      aoTocar={() => (dataFinal ? abrirPercursoDoDia(trajeto) : void mostrarTrajetoEmAndamento())}
    />
  );
  if (!dataFinal) return cartao;
  return (
    <ItemExcluivel evento={evento} nome={tituloDoPercurso(trajeto)}>
      {cartao}
    </ItemExcluivel>
  );
}

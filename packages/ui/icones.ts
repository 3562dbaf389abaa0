// Written by `npm run pictures`.
import autorizacoesTravelValor from '#/core/assets/icons/autorizacoesTravelValor.png';
import car99 from '#/core/assets/icons/car99.png';
import car99Comfort from '#/core/assets/icons/car99Comfort.png';
import carTaxi from '#/core/assets/icons/carTaxi.png';
import carUber from '#/core/assets/icons/carUber.png';
import carUberComfort from '#/core/assets/icons/carUberComfort.png';
import devolucaoTelaPagamentos from '#/core/assets/icons/devolucaoTelaPagamentos.png';
import google from '#/core/assets/icons/google.png';
import highlightLink from '#/core/assets/icons/highlightLink.png';
import mapaIcon from '#/core/assets/icons/mapaIcon.png';
import marcador_localizacao from '#/core/assets/icons/marcador_localizacao.png';
import pagamento from '#/core/assets/icons/pagamento.png';
import pagamentoTelaPagamentos from '#/core/assets/icons/pagamentoTelaPagamentos.png';
import saindo_de_casa from '#/core/assets/icons/saindo_de_casa.png';
import voltando_pra_casa from '#/core/assets/icons/voltando_pra_casa.png';

/** Small pictures. Those with a single colour can be drawn in another one with `tintColor`. */
export const icones = {
  autorizacoesTravelValor,
  car99,
  car99Comfort,
  carTaxi,
  carUber,
  carUberComfort,
  devolucaoTelaPagamentos,
  google,
  highlightLink,
  mapaIcon,
  marcador_localizacao,
  pagamento,
  pagamentoTelaPagamentos,
  saindo_de_casa,
  voltando_pra_casa,
};

import { registerRootComponent } from 'expo';
import { definirBlocObserver } from '#/base/Bloc';
import { depurar } from '#/base/depurar';
import { idiomaDoSistema, usarIdioma } from '#/core/i18n/traducoes';
import { caixaDeEntradaDoApp } from '#/core/push/caixaDeEntradaDoApp';
import { AppBlocObserver } from '#/core/reporting/AppBlocObserver';
import { armazemDoApp } from '#/core/store/armazemDoApp';
import { ajustes } from '#/platform/ajustes';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { errosNaoTratados } from '#/platform/errosNaoTratados';
import { infoDoApp } from '#/platform/infoDoApp';
import { push } from '#/platform/push';
import { relatorios } from '#/platform/relatorios';
// Must come before the libraries that import React.
import '#/platform/reactComoModulo';
// Must come before anything is drawn, to keep the launch picture.
import '#/platform/AindaSemTela';
// Android may start the app only to deliver a position. The code that receives it must be loaded then.
import '#/platform/posicao';
import '#/platform/respostaAoToque';
import { abrirPrimeirasCaixas } from './inicio/abrirPrimeirasCaixas';
import { QuelvarApp } from './QuelvarApp';

// After a landing, the phones' engine stays in the old time zone as long as it remembers its latest answers. It forgets
// them over a hundred others, for dates that are months apart. This has to listen first, so that whoever hears of
// people's return has the right time.
cicloDeVida.ouvir(() => {
  for (let data = 0; data < 1e12; data += 1e10) new Date(data).getTimezoneOffset();
});
depurar(`app apontando para: ${ajustes.enderecoDoBackend}`);
relatorios.ativarColeta();
errosNaoTratados.ouvir((erro) => relatorios.registrarErro(erro, { fatal: true }));
definirBlocObserver(new AppBlocObserver());
usarIdioma(idiomaDoSistema(infoDoApp.idioma.replace('_', '-').toLowerCase()));
void abrirPrimeirasCaixas(armazemDoApp);
// The system may also start this code only for a message, without drawing any screen.
caixaDeEntradaDoApp.abrir(push);

registerRootComponent(QuelvarApp);

import { registerRootComponent } from 'expo';
import { definirBlocObserver } from '#/base/Bloc';
import { depurar } from '#/base/depurar';
import { idiomaDoSistema, usarIdioma } from '#/core/i18n/traducoes';
import { caixaDeEntradaDoApp } from '#/core/push/caixaDeEntradaDoApp';
import { AppBlocObserver } from '#/core/reporting/AppBlocObserver';
import { armazemDoApp } from '#/core/store/armazemDoApp';
import { ajustes } from '#/platform/ajustes';
import { errosNaoTratados } from '#/platform/errosNaoTratados';
import { infoDoApp } from '#/platform/infoDoApp';
import { push } from '#/platform/push';
import { relatorios } from '#/platform/relatorios';
// Keeps the launch picture before anything is drawn.
import '#/platform/AindaSemTela';
// Android starts the app for a position alone, and then looks for who takes it.
import '#/platform/posicao';
import '#/platform/respostaAoToque';
import { abrirPrimeirasCaixas } from './inicio/abrirPrimeirasCaixas';
import { QuelvarApp } from './QuelvarApp';

depurar(`app apontando para: ${ajustes.enderecoDoBackend}`);
relatorios.ativarColeta();
errosNaoTratados.ouvir((erro) => relatorios.registrarErro(erro, { fatal: true }));
definirBlocObserver(new AppBlocObserver());
usarIdioma(idiomaDoSistema(infoDoApp.idioma.replace('_', '-').toLowerCase()));
void abrirPrimeirasCaixas(armazemDoApp);
// Also when the system has started this code for a message alone, and no screen is ever drawn.
caixaDeEntradaDoApp.abrir(push);

registerRootComponent(QuelvarApp);

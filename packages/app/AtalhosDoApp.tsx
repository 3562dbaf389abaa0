import { useEffect, useEffectEvent } from 'react';
import { useAoMudar, useBloc, useDoEscopo, useOuvir } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { useFotografarComprovante } from '#/features/despesas/comprovantes/useFotografarComprovante';
import { atalhos } from '#/platform/atalhos';
import { abrirRota, trocarPilha } from '#/ui/navegacao';
import { oQuePodeAdicionar } from './home/adicionar/oQuePodeAdicionar';

/** The shortcuts that a long press on the app's icon offers. They depend on what the user may do. */
export function AtalhosDoApp() {
  const [{ usuario, licenciado }] = useBloc(UsuarioBloc);
  const fotografarComprovante = useFotografarComprovante();
  const comDespesas =
    usuario !== undefined &&
    oQuePodeAdicionar(usuario, licenciado, false).includes('Despesa_Comprovante_Foto');
  const todos = [
    comDespesas && {
      tipo: 'add_despesa_comprovante',
      titulo: translate('opcao_adicionar_despesa_comprovante'),
      icone: 'camera',
      abrir: fotografarComprovante,
    },
    { tipo: 'chats', titulo: translate('chat'), icone: 'chats', abrir: () => abrirRota('/chats') },
    {
      tipo: 'pesquisa',
      titulo: translate('pesquisar'),
      icone: 'pesquisa',
      abrir: () => trocarPilha('/home', { abrirPesquisaUniversal: true }),
    },
  ];
  const permitidos = todos.filter((atalho) => atalho !== false);

  const instalar = useEffectEvent(() => void atalhos.instalar(permitidos));
  // biome-ignore lint/correctness/useExhaustiveDependencies: who may do something else has other shortcuts.
  useEffect(() => instalar(), [comDespesas]);
  useOuvir(atalhos.ouvir, (tipo) => void permitidos.find((atalho) => atalho.tipo === tipo)?.abrir());
  useAoMudar(useDoEscopo(UsuarioBloc), (state) => {
    if (state.statusAutenticacao === 'naoAutenticado') void atalhos.instalar([]);
  });
  return null;
}

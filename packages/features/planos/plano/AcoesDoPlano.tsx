import { Appbar } from 'react-native-paper';
import { translate } from '#/core/i18n/traducoes';
import { icone } from '#/ui/componentes/icone';
import { exibirOpcoes, type OpcaoDeMenu } from '#/ui/dialogos/exibirOpcoes';
import { AppPalette } from '#/ui/paleta';
import type { AbaDoPlanoProps } from './abas/AbaDoPlanoProps';
import { exibirImpedimentos } from './exibirImpedimentos';
import { impedimentosDoCancelamento } from './impedimentosDoCancelamento';
import { abrirPaginaDoPlano } from './portas/abrirPaginaDoPlano';

/** What can be done to the whole plan, in the bar above it. */
export function AcoesDoPlano({ estado: { plano }, enviar, usuario }: AbaDoPlanoProps) {
  const cancelar = () => {
    const impedimentos = impedimentosDoCancelamento(plano, usuario);
    if (impedimentos.length) void exibirImpedimentos(impedimentos);
    else enviar({ tipo: 'CancelarPlanoEvent' });
  };
  const opcoes: readonly OpcaoDeMenu[] = [
    {
      rotulo: translate('sincronizar'),
      icone: 'sync',
      acao: () => enviar({ tipo: 'SincronizarPlanoEvent' }),
    },
    ...(!usuario.isFinanceiro
      ? []
      : plano.estaAberto
        ? ([
            {
              rotulo: translate('fechar_plano'),
              icone: 'lock-outline',
              acao: () => enviar({ tipo: 'FecharPlanoEvent' }),
            },
          ] as const)
        : ([
            {
              rotulo: translate('reabrir_plano'),
              icone: 'lock-open',
              acao: () => enviar({ tipo: 'ReabrirPlanoEvent' }),
            },
          ] as const)),
    ...(plano.estaAberto
      ? ([{ rotulo: translate('cancelar_plano'), icone: 'delete-outline', acao: cancelar }] as const)
      : []),
  ];
  const editar = translate('editar_plano');
  return (
    <>
      <Appbar.Action
        icon={icone('edit')}
        color={AppPalette.sobrePrimaria}
        accessibilityLabel={editar}
        onPress={() => abrirPaginaDoPlano({ idPlano: plano.id, pagina: 'edit', titulo: editar, enviar })}
      />
      <Appbar.Action
        icon={icone('more-vert')}
        color={AppPalette.sobrePrimaria}
        accessibilityLabel={translate('opcoes')}
        onPress={() => exibirOpcoes(opcoes)}
      />
    </>
  );
}

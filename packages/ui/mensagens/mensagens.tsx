import { useFocusEffect } from '@react-navigation/native';
import { type ReactElement, useCallback } from 'react';
import { translate } from '#/core/i18n/traducoes';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { AppPalette } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';
import { Mensagem } from './Mensagem';

interface OpcoesDaMensagem {
  readonly icone?: NomeDoIcone | ReactElement | undefined;
  /** Behind the text, which is white. */
  readonly cor?: string | undefined;
}

let telasComBanners = 0;

/**
 * Tells that the screen has a bar at its bottom that messages would hide: while it is in front they come
 * as banners at its top.
 */
export function useBanners(): void {
  useFocusEffect(
    useCallback(() => {
      telasComBanners++;
      return () => {
        telasComBanners--;
      };
    }, []),
  );
}

let atual: { readonly fechar: () => void } | undefined;

/** The newest message is the one that counts: it takes the place of the one before. */
function exibir(texto: string, { icone, cor }: OpcoesDaMensagem, iconePadrao?: NomeDoIcone): void {
  atual?.fechar();
  const banner = telasComBanners > 0;
  atual = mostrar(
    <Mensagem texto={texto} icone={banner ? icone : (icone ?? iconePadrao)} fechavel={!banner} />,
    {
      tipo: banner ? 'banner' : 'snackbar',
      ...(cor && { estilo: { backgroundColor: cor } }),
    },
  );
}

export const ocultarSnackBarAtual = (): void => atual?.fechar();

export const exibirSnackBar = (texto: string, opcoes: OpcoesDaMensagem = {}): void => exibir(texto, opcoes);

export const exibirSnackBarSucesso = (texto: string, opcoes: OpcoesDaMensagem = {}): void =>
  exibir(texto, opcoes, 'check-circle-outline');

export const exibirSnackBarFalha = (texto: string, opcoes: OpcoesDaMensagem = {}): void =>
  exibir(texto, opcoes, 'error-outline');

export const exibirSnackBarAviso = (texto: string): void => exibir(texto, { icone: 'warning-amber' });

export const exibirSnackBarIcone = (texto: string): void => exibir(texto, {}, 'info-outline');

export const exibirSnackBarSemInternet = (): void => exibirSnackBarAviso(translate('usuario_sem_internet'));

export const exibirSincronizando = (): void =>
  exibir(translate('sincronizando'), {
    icone: <IndicadorDeCarregamento cor={AppPalette.sobrePrimaria} tamanho={24} />,
  });

export const exibirSincronizacaoFinalizada = (): void =>
  exibir(translate('sincronizacao_finalizada'), { icone: 'check' });

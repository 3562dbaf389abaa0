import { useState } from 'react';
import { translate } from '#/core/i18n/traducoes';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import type { IrParaAsAbasProps } from './IrParaAsAbas';

/**
 * Leads people who use the keyboard past the content, which may be an agenda of years, to the tabs below it. It is the
 * first thing that the Tab key reaches, and is seen only then.
 */
export function IrParaAsAbas({ abas }: IrParaAsAbasProps) {
  const [emFoco, definirEmFoco] = useState(false);
  const ir = () =>
    (abas.current as unknown as HTMLElement | null)
      ?.querySelector<HTMLElement>('[aria-selected="true"]')
      ?.focus();
  return (
    <button
      type="button"
      onClick={ir}
      onFocus={() => definirEmFoco(true)}
      onBlur={() => definirEmFoco(false)}
      style={{ ...estilo, top: emFoco ? 4 : -100 }}
    >
      {translate('ir_para_as_abas')}
    </button>
  );
}

const estilo = {
  ...estilosDeTexto.titleMedium,
  position: 'absolute',
  left: 4,
  zIndex: 1,
  padding: 14,
  border: 0,
  borderRadius: 12,
  color: AppPalette.preto87,
  background: AppPalette.branco,
} as const;

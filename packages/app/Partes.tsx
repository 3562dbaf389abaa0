import { useState } from 'react';
import type { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { PaginaDePartes } from '#/ui/amostras/PaginaDePartes';
import { HospedeiroDeSobreposicoes } from '#/ui/sobreposicoes/HospedeiroDeSobreposicoes';
import { criarEscopoDoLogin } from './escopos';

/** In place of the screens: every shared part on one page. */
export function Partes({ escopoDoApp }: { readonly escopoDoApp: Escopo }) {
  const [escopo] = useState(() => criarEscopoDoLogin(escopoDoApp));
  return (
    <ProvedorDeEscopo escopo={escopo}>
      <HospedeiroDeSobreposicoes>
        <PaginaDePartes />
      </HospedeiroDeSobreposicoes>
    </ProvedorDeEscopo>
  );
}

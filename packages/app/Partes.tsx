import { useState } from 'react';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { PaginaDePartes } from '#/ui/amostras/PaginaDePartes';
import { HospedeiroDeSobreposicoes } from '#/ui/sobreposicoes/HospedeiroDeSobreposicoes';

/** In place of the screens: every shared part on one page. */
export function Partes({ escopoDoApp }: { readonly escopoDoApp: Escopo }) {
  const [escopo] = useState(() => new Escopo(escopoDoApp));
  return (
    <ProvedorDeEscopo escopo={escopo}>
      <HospedeiroDeSobreposicoes>
        <PaginaDePartes />
      </HospedeiroDeSobreposicoes>
    </ProvedorDeEscopo>
  );
}

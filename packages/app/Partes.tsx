import { useState } from 'react';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { PaginaDePartes } from '#/ui/amostras/PaginaDePartes';
import { HospedeiroDeSobreposicoes } from '#/ui/sobreposicoes/HospedeiroDeSobreposicoes';
import { escopoDoApp } from './escopos';

/** In place of the screens: every shared part on one page. */
export function Partes() {
  const [escopo] = useState(() => new Escopo(escopoDoApp));
  return (
    <ProvedorDeEscopo escopo={escopo}>
      <HospedeiroDeSobreposicoes>
        <PaginaDePartes />
      </HospedeiroDeSobreposicoes>
    </ProvedorDeEscopo>
  );
}

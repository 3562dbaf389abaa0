import { useState } from 'react';
import { Escopo } from '#/base/Escopo';
import { ProvedorDeEscopo } from '#/base/react';
import { PaginaDePartes } from '#/ui/amostras/PaginaDePartes';
import { HospedeiroDeSobreposicoes } from '#/ui/sobreposicoes/HospedeiroDeSobreposicoes';
import { escopoDoApp } from './escopos';

/** Shows all shared parts of screens on a page, in place of the app's screens. */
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

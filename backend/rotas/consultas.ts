import { bancos, paises } from '../dados/consultas';
import { enderecos } from '../dados/enderecos';
import { perfisDeAcesso } from '../dados/perfisDeAcesso';
import { perfisDePolitica } from '../dados/perfisDePolitica';
import { contem } from '../nucleo/contem';
import { naoEncontrado } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

const comId = <T extends { id: number }>(registros: Readonly<Record<string, T>>, id: number): T => {
  const registro = Object.values(registros).find((cada) => cada.id === id);
  if (!registro) throw naoEncontrado();
  return registro;
};

export const consultas: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/core.1/paises', ['Nacionalidade'], (r) =>
    dados.ler(paises).filter(({ nome }) => contem(nome, r.query('nome'))),
  );

  rotas.get('/api/core.1/instituicoesBancarias', ['InstituicaoBancaria'], (r) =>
    dados.ler(bancos).filter(({ descricao }) => contem(descricao, r.query('descricao'))),
  );

  // One address answers both the search and the details of what it found.
  rotas.get('/api/core.1/googleapi', (r) => {
    const lugar = r.query('place_id');
    if (lugar === undefined) {
      const achados = dados
        .ler(enderecos)
        .filter(({ EnderecoCompletoFormatado }) => contem(EnderecoCompletoFormatado, r.query('local')));
      return r.json(
        { predictions: [{ place_id: 't', description: 't' }] },
        {
          predictions: achados.map((endereco) => ({
            place_id: endereco.Place_id,
            description: endereco.EnderecoCompletoFormatado,
          })),
        },
      );
    }
    const endereco = dados.ler(enderecos).find(({ Place_id }) => Place_id === lugar);
    if (!endereco) throw naoEncontrado();
    return r.json('Endereco', endereco);
  });

  rotas.get('/api/core.1/perfisAcesso/:id', 'PerfilDeAcesso', (r) =>
    comId(dados.ler(perfisDeAcesso), r.id()),
  );

  rotas.get('/api/core.1/perfisPolitica/:id', 'PerfilDePolitica', (r) =>
    comId(dados.ler(perfisDePolitica), r.id()),
  );
};

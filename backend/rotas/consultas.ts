/*
 * Serves the lists and single records that forms look things up in, such as countries, banks,
 * currencies, addresses and types of item. The routes read from the store and filter by query
 * parameters, without changing anything. Where the shape of the answer depends on the request, the
 * route declares no notation and builds the response itself with `r.json`.
 */
import { aeroportos } from '../dados/aeroportos';
import {
  bancos,
  camposExtras,
  justificativasDePlano,
  justificativasDeViagem,
  moedas,
  paises,
} from '../dados/consultas';
import { enderecos } from '../dados/enderecos';
import { perfisDeAcesso } from '../dados/perfisDeAcesso';
import { perfisDePolitica } from '../dados/perfisDePolitica';
import { planos } from '../dados/planos';
import { tiposDeItem } from '../dados/tiposDeItem';
import { tiposDePlano } from '../dados/tiposDePlano';
import { comId } from '../nucleo/comId';
import { contem } from '../nucleo/contem';
import { naoEncontrado } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

export const consultas: Recurso = ({ rotas, dados }) => {
  rotas.get('/api/core.1/paises', ['Nacionalidade'], (r) =>
    dados.ler(paises).filter(({ nome }) => contem(nome, r.query('nome'))),
  );

  rotas.get('/api/core.1/instituicoesBancarias', ['InstituicaoBancaria'], (r) =>
    dados.ler(bancos).filter(({ descricao }) => contem(descricao, r.query('descricao'))),
  );

  // Answers the search for addresses, and also the details of a single one.
  rotas.get('/api/core.1/googleapi', (r) => {
    // The mere presence of `place_id` selects the details; without it, `local` is the text to
    // search for.
    const lugar = r.query('place_id');
    if (lugar === undefined) {
      const achados = dados
        .ler(enderecos)
        .filter(({ EnderecoCompletoFormatado }) => contem(EnderecoCompletoFormatado, r.query('local')));
      // The search answers with a wrapper of `predictions` that holds just an ID and a text, and
      // the app asks again with `place_id` for the rest. No match gives an empty list, not an
      // error.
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
    // Unlike the search, a request for one place must find it.
    if (!endereco) throw naoEncontrado();
    return r.json('Endereco', endereco);
  });

  rotas.get('/api/core.1/perfisAcesso/:id', 'PerfilDeAcesso', (r) =>
    comId(dados.ler(perfisDeAcesso), r.id()),
  );

  rotas.get('/api/core.1/perfisPolitica/:id', 'PerfilDePolitica', (r) =>
    comId(dados.ler(perfisDePolitica), r.id()),
  );

  rotas.get('/api/core.1/moedas', ['Moeda'], () => dados.ler(moedas));

  rotas.get('/api/core.1/aeroportos', 'Aeroporto', (r) => {
    // The code must match exactly, including its case, and a request without one ends as not
    // found.
    const aeroporto = dados.ler(aeroportos).find(({ codigo }) => codigo === r.query('codAeroporto'));
    if (!aeroporto) throw naoEncontrado();
    return aeroporto;
  });

  // Without `categoria` the filter lets every type through, since the query is then `undefined`,
  // the first value of the list. Otherwise the category must be equal.
  rotas.get('/api/core.1/expense/tiposPlano', ['TipoDePlano'], (r) =>
    r.pagina(
      Object.values(dados.ler(tiposDePlano)).filter(({ categoria }) =>
        [undefined, categoria].includes(r.query('categoria')),
      ),
    ),
  );

  // IDs are compared as text, because query parameters are strings. Without `idEmpresa` nothing
  // matches and the list is empty.
  rotas.get('/api/core.1/expense/camposextras', ['CampoExtra'], (r) =>
    dados.ler(camposExtras).filter(({ idEmpresa }) => String(idEmpresa) === r.query('idEmpresa')),
  );

  // The list of types. With a parameter, it only gives the type for mileage.
  rotas.get('/api/core.1/expense/tiposItemPlano', (r) => {
    const tipos = dados.ler(tiposDeItem);
    // Gives a single object and not a list of one, so the caller must expect a different shape.
    if (r.query('tipoPadraoParaDespesaPorkM') === 'true') {
      return r.json('TipoDeItemDePlano', tipos.quilometragem);
    }
    // The policy is that of the plan's beneficiary, who may not be the user who asks. Without a
    // known plan there is no profile.
    const perfil = dados.ler(planos).get(Number(r.query('idPlano')))?.favorecido.perfilPolitica;
    // `undefined` means no restriction, whereas an empty list of policies would exclude every
    // type. Both cases must stay distinct.
    const permitidos = perfil?.bloqueiaItemSemPoliticaAssociada ? perfil.politicas : undefined;
    const achados = Object.values(tipos).filter(
      ({ id, nome }) =>
        contem(nome, r.query('nome')) &&
        (!permitidos || permitidos.some(({ tipoItemPlano }) => tipoItemPlano?.id === id)),
    );
    // Filtered before paging, so that types which aren't permitted take no place on a page.
    return r.json(['TipoDeItemDePlano'], r.pagina(achados));
  });

  rotas.get('/api/core.1/expense/justificativasPlano', ['Justificativa'], () =>
    dados.ler(justificativasDePlano),
  );

  // Belongs to a company, unlike the justifications for plans above, which are given unfiltered.
  rotas.get('/api/core.1/travel/justificativas', ['Justificativa'], (r) =>
    dados.ler(justificativasDeViagem).filter(({ idEmpresa }) => String(idEmpresa) === r.query('idEmpresa')),
  );
};

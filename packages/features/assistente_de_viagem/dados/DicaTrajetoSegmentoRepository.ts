import { doLogin } from '#/base/Escopo';
import { comFalhasDe, type NomesDasFalhas } from '#/base/falhas';
import type { DicaDoTrajeto } from '#/models/assistencia';
import { DicasDoTrajetoDataSource } from './DicasDoTrajetoDataSource';

/** Tips for the way to a flight. They aren't stored, since they only hold for the moment. */
export class DicaTrajetoSegmentoRepository {
  readonly falhas: NomesDasFalhas = {
    pacote: 'dicasTrajetoSegmento',
    texto: 'Erro no tratamento de erros em dicaTrajetoSegmentoRepository',
  };

  static readonly receita = doLogin(
    (ler) => new DicaTrajetoSegmentoRepository(ler(DicasDoTrajetoDataSource)),
  );

  constructor(private readonly dicas: Pick<DicasDoTrajetoDataSource, 'buscarDicasDoTrajeto'>) {}

  /** Fetches the tips, in a language such as "pt_BR". */
  sincronizarDicas(idSegmento: number, idioma: string): Promise<readonly DicaDoTrajeto[]> {
    return comFalhasDe(this, 'sincronizarDicas', () => this.dicas.buscarDicasDoTrajeto(idSegmento, idioma));
  }
}

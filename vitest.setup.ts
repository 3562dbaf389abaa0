import { configure } from '@testing-library/dom';
import { vi } from 'vitest';

// On a busy machine, it may take long until something appears or happens.
const PACIENCIA = 10_000;
configure({ asyncUtilTimeout: PACIENCIA });
const { waitFor } = vi;
vi.waitFor = (tentar, opcoes = PACIENCIA) => waitFor(tentar, opcoes);

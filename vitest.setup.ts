import { configure } from '@testing-library/dom';

// On a busy machine, it may take long until something appears.
configure({ asyncUtilTimeout: 10_000 });

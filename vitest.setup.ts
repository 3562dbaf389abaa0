import { configure } from '@testing-library/dom';

// What a test waits for may come late on a busy machine.
configure({ asyncUtilTimeout: 10_000 });

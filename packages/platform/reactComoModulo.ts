import React from 'react';

/**
 * Says that React is a module of today's kind, which those who import all of it use as it is. Otherwise each of the
 * hundred files of libraries that do so would copy it when it is loaded, property by property.
 */
Object.assign(React, { __esModule: true, default: React });

/**
 * Lets TypeScript accept imports of stylesheets, whose contents then have the type any.
 */
declare module '*.css';

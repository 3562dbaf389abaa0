/**
 * Stands in for a helper that libraries were built with, `{ ...a, b }` in old browsers (`metro.config.js`). It defines
 * each property by itself: ten calls for each, and every view of a browser spreads its properties several times.
 */
export default Object.assign;

/**
 * Stands in for the library `color`, which the navigation imports for badges and buttons (`metro.config.js`). The true
 * one prepares some 200 conversions between colours when it is loaded: it is loaded when somebody asks for a colour.
 */
export default (...de: readonly unknown[]): unknown => require('color')(...de);

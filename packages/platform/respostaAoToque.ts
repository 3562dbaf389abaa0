// Nothing to do on phones: they show by themselves what is being touched.
export {};

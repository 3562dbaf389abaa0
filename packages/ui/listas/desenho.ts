/** Lists draw a screenful at once, and then a little of what lies beyond it. */
export const DESENHO = { drawDistance: 400, overrideProps: { initialDrawBatchSize: 8 } };

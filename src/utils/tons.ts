/** A scale's kilograms in tons, with two decimals at most. What is no weight counts as 0. */
export const tons = (kilograms: unknown) => Number(((parseFloat(String(kilograms)) || 0) / 1000).toFixed(2))

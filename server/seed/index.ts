/** The first world. It runs once, as one transaction, when the data folder is new. */
export function seed(): void {}

/** The browser database of `storage`, which contains JSON texts. The tests and the local backend use these names, too. */
export const database = { name: 'lumeko', version: 1, store: 'values' }

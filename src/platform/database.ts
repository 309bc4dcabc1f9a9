/**
 * The phone's database, in which `storage` keeps the app's values: each as JSON text under its key. Its names stand apart,
 * since the local backend and the tests also put values there.
 */
export const database = { name: 'lumeko', version: 1, store: 'values' }

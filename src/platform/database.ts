/**
 * The browser database in which `storage` keeps its values, as JSON texts. These names are in a file of their own, because the tests and a
 * script in the local backend's HTML page also write values into the database.
 */
export const database = { name: 'lumeko', version: 1, store: 'values' }

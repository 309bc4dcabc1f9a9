/** What nearly every page uses, under one name. */
export * from './navigation'
export * from './notices'

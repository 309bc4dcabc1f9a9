/** What nearly every page uses, under one name. */
export * from './counts'
export * from './dates'
export * from './device'
export { guid } from './guid'
export * from './navigation'
export * from './notices'

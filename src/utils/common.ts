/** What nearly every page uses, under one name. */
export { toast } from '@/platform/notices'
export * from './counts'
export * from './dates'
export { delay } from './delay'
export * from './device'
export { guid } from './guid'
export * from './navigation'

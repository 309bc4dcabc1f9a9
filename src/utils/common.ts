/** Exports the helpers of several modules together. Pages import them from the single modules instead. */
export { toast } from '@/platform/notices'
export * from './counts'
export * from './dates'
export { delay } from './delay'
export * from './device'
export { guid } from './guid'
export * from './navigation'

/** Exports the helpers of several modules together. The app itself imports each helper from its own module. */

export { toast } from '@/platform/notices'
export * from './counts'
export * from './dates'
export { delay } from './delay'
export * from './device'
export { guid } from './guid'
export * from './navigation'

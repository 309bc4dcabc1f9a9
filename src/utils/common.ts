/** The small helpers of many modules under one name. Pages take each from its own module. */
export { toast } from '@/platform/notices'
export * from './counts'
export * from './dates'
export { delay } from './delay'
export * from './device'
export { guid } from './guid'
export * from './navigation'

import { IMClient } from './IM'

export { connectEnum } from '@/socket'
export { dictateTypes, msgTypes } from '@/api/imMessage'

/** The app's one messaging client. */
export default new IMClient()

import { IMClient } from './IM'

export { connectEnum } from '@/socket'
export { dictateTypes, msgTypes } from '@/api/imMessage'

export default new IMClient()

import { IM_BASE_URL } from '@/config'
import { bindApi } from './bindApi'

/** The functions that call the messaging API ("IM" means instant messaging). */
export const { ajax, request, post, get, change, rows } = bindApi(IM_BASE_URL)

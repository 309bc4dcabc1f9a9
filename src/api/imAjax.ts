import { IM_BASE_URL } from '@/config'
import { bindApi } from './bindApi'

/** Calls to the messaging API. */
export const { ajax, request, post, get, change, rows } = bindApi(IM_BASE_URL)

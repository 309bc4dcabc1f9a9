import { MALL_BASE_URL } from '@/config'
import { bindApi } from './bindApi'

/** Calls to the mall API. */
export const { ajax, request, post, get, change, rows } = bindApi(MALL_BASE_URL)

import { MALL_BASE_URL } from '@/config'
import { bindApi } from './bindApi'

export const { ajax, request, post, get, change, rows } = bindApi(MALL_BASE_URL)

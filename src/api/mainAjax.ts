import { BASE_URL } from '@/config'
import { bindApi } from './bindApi'

/** Calls to the main API. */
export const { ajax, request, post, load, get, change, rows } = bindApi(BASE_URL)

import { BASE_URL } from '@/config'
import { bindApi } from './bindApi'

/** The main API. */
export const { ajax, request, post, load, get, change, rows } = bindApi(BASE_URL)

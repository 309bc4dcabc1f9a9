import { BASE_URL } from '@/config'
import { bindApi } from './bindApi'

export const { ajax, request, post, load, get, change, rows } = bindApi(BASE_URL)

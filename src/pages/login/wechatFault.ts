import { ServiceError } from '@/platform/standIn'
import { reasonOf } from '@/utils/reasonOf'

const faults: Partial<Record<number, string>> = {
  [-1]: '参数错误',
  [-2]: '用户取消',
  [-3]: '此功能不支持',
  [-4]: '文件不存在',
  [-5]: 'IO错误',
  [-6]: '网络错误',
  [-7]: '业务参数配置缺失',
  [-8]: '客户端未安装',
  [-9]: '快捷方式已存在',
  [-10]: '授权失败',
  [-99]: '未知错误',
  [-100]: '业务内部错误',
}

/** Returns the message for a failed login with WeChat: the text for the error's code, the error's own message, or a general text. */
export function wechatFault(error: unknown): string {
  const text = error instanceof ServiceError ? (faults[error.code] ?? error.message) : reasonOf(error)
  return text || '登录失败'
}

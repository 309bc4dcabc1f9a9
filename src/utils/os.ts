import { systemInfo } from '@/platform/system'

export const os = () => systemInfo.platform
export const sys = () => systemInfo

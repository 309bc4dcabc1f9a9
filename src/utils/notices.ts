import { showToast } from '@/platform/notices'

export function toast(title: string, duration = 1500): void {
  showToast(title, { duration })
}

export function delay(milliseconds: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, milliseconds))
}

import { createEmitter } from './emitter'

/** Notifications that the app itself raises on the phone. Where they aren't allowed, nothing shows. */
export interface LocalNotification {
  title: string
  text: string
  /** Comes back when the user taps the notification. */
  payload?: unknown
}

export const notificationEvents = createEmitter<{ click: unknown }>()

export function areNotificationsEnabled(): boolean {
  return 'Notification' in window && Notification.permission === 'granted'
}

export function notify({ title, text, payload }: LocalNotification): void {
  if (!areNotificationsEnabled()) return
  try {
    const shown = new Notification(title, { body: text, icon: '/icon.svg' })
    shown.onclick = () => {
      window.focus()
      shown.close()
      notificationEvents.emit('click', payload)
    }
  } catch {
    // Browsers on Android leave notifications to installed apps.
  }
}

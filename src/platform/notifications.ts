import { createEmitter } from './emitter'

/**
 * Notifications that the app itself raises on the phone. Where they aren't allowed, nothing shows. Phones take them only
 * from the app's worker, which lives on when the app is closed.
 */
interface LocalNotification {
  title: string
  text: string
  /** Comes back when the user taps the notification. */
  payload?: unknown
}

export const notificationEvents = createEmitter<{ click: unknown }>()

export function areNotificationsEnabled(): boolean {
  return 'Notification' in window && Notification.permission === 'granted'
}

/** Whether the system would ask the user now: they have neither allowed nor refused them. */
export function canAskForNotifications(): boolean {
  return 'Notification' in window && Notification.permission === 'default'
}

export async function notify({ title, text, payload }: LocalNotification): Promise<void> {
  if (!areNotificationsEnabled()) return
  const look = { body: text, icon: '/icon-192.png' }
  const worker = await navigator.serviceWorker?.getRegistration()
  if (worker?.active) return worker.showNotification(title, { ...look, data: payload })
  try {
    const shown = new Notification(title, look)
    shown.onclick = () => {
      window.focus()
      shown.close()
      notificationEvents.emit('click', payload)
    }
  } catch {
    // Until the worker is there, Android shows nothing.
  }
}

/** Takes away all that the app has raised. */
export async function clearNotifications(): Promise<void> {
  const worker = await navigator.serviceWorker?.getRegistration()
  for (const shown of (await worker?.getNotifications()) ?? []) shown.close()
}

/** Hands over the taps: the one that started the app, and those from now on. */
export function watchNotifications(): void {
  navigator.serviceWorker?.addEventListener('message', ({ data }) => notificationEvents.emit('click', data))
  const opened = new URLSearchParams(location.search).get('opened')
  if (!opened) return
  history.replaceState(history.state, '', location.pathname + location.hash)
  try {
    notificationEvents.emit('click', JSON.parse(opened))
  } catch {
    // Anybody can write an address: this one came from no notification.
  }
}

import { createEmitter } from './emitter'

/** A notification that the app itself shows on the phone. */
interface LocalNotification {
  title: string
  text: string
  /** Sent with the `click` event when the user taps the notification. */
  payload?: unknown
}

export const notificationEvents = createEmitter<{ click: unknown }>()

export function areNotificationsEnabled(): boolean {
  return 'Notification' in window && Notification.permission === 'granted'
}

/** Returns whether the system can still show its permission prompt: the user has neither allowed nor refused notifications. */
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
    // Android allows notifications only from the service worker, which isn't ready yet. So no notification is shown.
  }
}

/** Removes the notifications that the service worker has shown. */
export async function clearNotifications(): Promise<void> {
  const worker = await navigator.serviceWorker?.getRegistration()
  for (const shown of (await worker?.getNotifications()) ?? []) shown.close()
}

/** Sends a `click` event for each tapped notification, including the one that has started the app. */
export function watchNotifications(): void {
  navigator.serviceWorker?.addEventListener('message', ({ data }) => notificationEvents.emit('click', data))
  const opened = new URLSearchParams(location.search).get('opened')
  if (!opened) return
  history.replaceState(history.state, '', location.pathname + location.hash)
  try {
    notificationEvents.emit('click', JSON.parse(opened))
  } catch {
    // Anybody can write an address with `opened`. A value that isn't JSON doesn't come from a notification, so it is ignored.
  }
}

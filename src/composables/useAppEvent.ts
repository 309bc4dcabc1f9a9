import { onScopeDispose } from 'vue'
import { appEvents, type AppEvents } from '@/appEvents'

/** Hears an app-wide event for as long as the component lives. */
export function useAppEvent<Name extends keyof AppEvents>(name: Name, handler: (payload: AppEvents[Name]) => void): void {
  onScopeDispose(appEvents.on(name, handler))
}

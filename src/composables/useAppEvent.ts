import { onScopeDispose } from 'vue'
import { appEvents, type AppEvents } from '@/appEvents'

/** Listens to an app-wide event until the component is unmounted. */
export function useAppEvent<Name extends keyof AppEvents>(name: Name, handler: (payload: AppEvents[Name]) => void): void {
  onScopeDispose(appEvents.on(name, handler))
}

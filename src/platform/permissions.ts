import { createEmitter } from './emitter'

/** The Android names of the requested permissions, grouped by the result. Permissions that browsers don't know count as granted. */
interface PermissionAnswers {
  granted: string[]
  /** Refused this time. The app can ask for these permissions again. */
  deniedPresent: string[]
  /** Refused permanently. The user can only allow these permissions in the settings of the browser or the phone. */
  deniedAlways: string[]
}

/** `askPermissions` sends `asking` when it starts and `asked` when it ends, even without a prompt. The value lists the requested permissions. */
export const permissionEvents = createEmitter<{ asking: string[]; asked: string[] }>()

interface Question {
  name: PermissionName
  ask: () => Promise<void>
}

const questions: Record<string, Question> = {
  'android.permission.CAMERA': { name: 'camera', ask: () => tryDevice({ video: true }) },
  'android.permission.RECORD_AUDIO': { name: 'microphone', ask: () => tryDevice({ audio: true }) },
  'android.permission.ACCESS_COARSE_LOCATION': { name: 'geolocation', ask: tryPosition },
}

/** The last known state of each permission. */
const states = new Map<string, PermissionState>()
for (const permission in questions) void look(permission)

/**
 * Shows the necessary permission prompts, and sorts the permissions by the result. Rejects if a permission can't be requested, for example
 * because the phone has no camera.
 */
export async function askPermissions(permissions: string[]): Promise<PermissionAnswers> {
  const answers: PermissionAnswers = { granted: [], deniedPresent: [], deniedAlways: [] }
  permissionEvents.emit('asking', permissions)
  try {
    for (const permission of permissions) answers[await ask(permission)].push(permission)
  } finally {
    permissionEvents.emit('asked', permissions)
  }
  return answers
}

/** Returns whether the permission was granted when the app last checked it. Permissions that browsers don't know count as granted. */
export function isGranted(permission: string): boolean {
  return !(permission in questions) || states.get(permission) === 'granted'
}

async function ask(permission: string): Promise<keyof PermissionAnswers> {
  const question = questions[permission]
  const state = question ? await look(permission) : 'granted'
  if (state === 'granted') return 'granted'
  if (state === 'denied') return 'deniedAlways'
  try {
    await question?.ask()
    states.set(permission, 'granted')
    return 'granted'
  } catch (error) {
    if (!(error instanceof DOMException && error.name === 'NotAllowedError')) throw error
    return (await look(permission)) === 'denied' ? 'deniedAlways' : 'deniedPresent'
  }
}

/** Returns the state of a permission, or "prompt" if the browser doesn't report the state. Such a browser may show a prompt each time. */
async function look(permission: string): Promise<PermissionState> {
  const name = questions[permission]?.name
  const status = name && (await navigator.permissions?.query({ name }).catch(() => undefined))
  const state = status?.state ?? 'prompt'
  states.set(permission, state)
  return state
}

async function tryDevice(wishes: MediaStreamConstraints): Promise<void> {
  const stream = await navigator.mediaDevices.getUserMedia(wishes)
  stream.getTracks().forEach((track) => track.stop())
}

/**
 * Asks for the location. Rejects only if the browser reports that this isn't allowed. If the phone just doesn't find its position, the
 * permission still counts as granted.
 */
function tryPosition(): Promise<void> {
  return new Promise((resolve, reject) => {
    const refuse = (error: GeolocationPositionError) =>
      error.code === error.PERMISSION_DENIED ? reject(new DOMException(error.message, 'NotAllowedError')) : resolve()
    navigator.geolocation.getCurrentPosition(() => resolve(), refuse, { maximumAge: Infinity, timeout: 1000 })
  })
}

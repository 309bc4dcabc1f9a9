import { createEmitter } from './emitter'

/**
 * The results for some of the phone's permissions, which have their Android names. Permissions that browsers don't know, such as reading
 * photos, count as granted.
 */
interface PermissionAnswers {
  granted: string[]
  /** The user has refused them this time. */
  deniedPresent: string[]
  /** The user has refused them permanently, and can only allow them in the phone's settings. */
  deniedAlways: string[]
}

/** Sent before and after each permission prompt, with the permissions that it asks for. */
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

/** Shows the necessary permission prompts, and sorts the permissions by the result. Rejects if the phone can't show a prompt. */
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

/** Returns the last known state, without a prompt. */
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

/** Reads the state of a permission. Some browsers don't report it, and show a prompt each time. */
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

/** Only a refusal counts. If the phone doesn't find its position, the user has still allowed the app to read it. */
function tryPosition(): Promise<void> {
  return new Promise((resolve, reject) => {
    const refuse = (error: GeolocationPositionError) =>
      error.code === error.PERMISSION_DENIED ? reject(new DOMException(error.message, 'NotAllowedError')) : resolve()
    navigator.geolocation.getCurrentPosition(() => resolve(), refuse, { maximumAge: Infinity, timeout: 1000 })
  })
}

import { createEmitter } from './emitter'

/**
 * The phone's permissions, by their Android names. `askPermissions` lets the system ask its question where one is due
 * and sorts the permissions by the answer; it rejects when the system can't ask. What a browser asks for nowhere, like
 * the photos that its own picker shows, is granted.
 */
interface PermissionAnswers {
  granted: string[]
  /** Refused this time. */
  deniedPresent: string[]
  /** Refused for good: only the settings can change it. */
  deniedAlways: string[]
}

/** Heard around every question: the permissions that it is about. */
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

/** The last known answer to each question. */
const states = new Map<string, PermissionState>()
for (const permission in questions) void look(permission)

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

/** Known at once, without asking. */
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

/** Some browsers don't tell; they ask each time. */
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

/** A phone that doesn't know where it is has still been allowed to say so. */
function tryPosition(): Promise<void> {
  return new Promise((resolve, reject) => {
    const refuse = (error: GeolocationPositionError) =>
      error.code === error.PERMISSION_DENIED ? reject(new DOMException(error.message, 'NotAllowedError')) : resolve()
    navigator.geolocation.getCurrentPosition(() => resolve(), refuse, { maximumAge: Infinity, timeout: 1000 })
  })
}

import { ref } from 'vue'
import type { CodeReply } from '@/api/user'
import { showToast } from '@/platform/notices'

/** The work of a page that asks the server: one thing at a time, and a failure is told. */
export function useAttempt() {
  const isBusy = ref(false)

  /** Gives whether the work went well; nothing while something else runs. */
  async function attempt(work: () => Promise<void>, failure: string): Promise<boolean | undefined> {
    if (isBusy.value) return
    isBusy.value = true
    try {
      await work()
      return true
    } catch (error) {
      showToast(readable(error, failure))
      return false
    } finally {
      isBusy.value = false
    }
  }

  return { isBusy, attempt }
}

/** The failure's own words, or `otherwise` where only a programmer would understand them. */
function readable(error: unknown, otherwise: string): string {
  return error instanceof Error && error.name === 'Error' && error.message ? error.message : otherwise
}

/** Verification calls succeed even when they refuse; from here on a refusal is a failure. */
export function accepted(reply: CodeReply, refusal: string): CodeReply {
  if (!reply.status) throw new Error(reply.message || refusal)
  return reply
}

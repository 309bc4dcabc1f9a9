import { ref } from 'vue'
import type { Mention } from '@/api/records'

/** Whom a text that is being written mentions. Somebody counts for as long as "@", their name and a blank stand in it. */
export function useMentions(begun: Mention[] = []) {
  const mentions = ref([...begun])

  function mention({ userId, userName }: Mention): string {
    if (!mentions.value.some((each) => each.userId === userId)) mentions.value.push({ userId, userName })
    return `@${userName} `
  }

  /** The ids for a text that goes out, which takes them along. The text still has the blanks at its end. */
  function take(text: string): string {
    const counting = mentions.value.filter(({ userName }) => text.includes(`@${userName} `))
    mentions.value = []
    return counting.map(({ userId }) => userId).join(',')
  }

  return { mentions, mention, take }
}

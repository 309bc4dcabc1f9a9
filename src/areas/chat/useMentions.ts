import { ref } from 'vue'
import type { Mention } from '@/api/records'

/** Keeps a list of the users who are mentioned in a message while it is being written. `begun` contains the mentions of a saved draft. */
export function useMentions(begun: Mention[] = []) {
  const mentions = ref([...begun])

  /** Adds a user to the mentions and returns the text to insert, such as "@Amy ". */
  function mention({ userId, userName }: Mention): string {
    if (!mentions.value.some((each) => each.userId === userId)) mentions.value.push({ userId, userName })
    return `@${userName} `
  }

  /**
   * Returns the ids of the users whose "@name " is still in the text, joined by ",". Then clears the list. Don't trim the text before this
   * call, because the space after a name is part of the mention.
   */
  function take(text: string): string {
    const counting = mentions.value.filter(({ userName }) => text.includes(`@${userName} `))
    mentions.value = []
    return counting.map(({ userId }) => userId).join(',')
  }

  return { mentions, mention, take }
}

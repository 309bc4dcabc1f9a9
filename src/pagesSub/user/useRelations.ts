import { ref } from 'vue'
import type { Acquaintance } from '@/api/attention'
import { usePagedList, type PageRequest } from '@/composables/usePagedList'
import { usePage } from '@/platform/page'

type Question<Person> = PageRequest<Person> & { userId?: string; userName: string }
export type Relations<Person extends Acquaintance> = ReturnType<typeof useRelations<Person>>

/** Loads the fans of a user, or the people this user follows. The list can be searched by name. */
export function useRelations<Person extends Acquaintance>(load: (question: Question<Person>) => Promise<Person[]>) {
  const { id } = usePage().query
  const words = ref('')
  const people = usePagedList<Person>((page) => load({ userId: id, userName: words.value, ...page }), { key: 'userId' })

  function search(asked: string) {
    words.value = asked
    void people.restart()
  }

  void people.refresh()
  return { id, words, people, search }
}

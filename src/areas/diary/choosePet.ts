import { useAction } from '@/composables/useAction'
import { chooseOne, showModal } from '@/platform/dialogs'
import { stillHere } from '@/platform/layers'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/** Whether the user has a pet to write about, and still waits for it. Whoever has none finds the way to a new one. */
export async function hasPet(): Promise<boolean> {
  const user = useUserStore()
  const isHere = stillHere()
  // They may still be on their way, or have failed to come.
  if (!user.pets.length && !(await useAction().run(user.fetchPets, { loading: '' }))) return false
  if (!isHere()) return false
  if (user.pets.length) return true
  if (await showModal({ content: '您还没有宠物呢,现在就去创建?', confirmText: '立即创建' })) openPage('petSub/my/list')
  return false
}

/** The id of the pet that the user chooses. `petId` is the one that holds now, also where nothing is chosen. */
export async function choosePet(petId: string, title?: string): Promise<string> {
  if (!(await hasPet())) return petId
  const { pets } = useUserStore()
  const place = await chooseOne(pets.map(({ petName }) => petName), { title, current: pets.findIndex((pet) => pet.petId === petId) })
  return pets[place ?? -1]?.petId ?? petId
}

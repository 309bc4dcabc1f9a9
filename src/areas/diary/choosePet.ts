import { isMetNow } from '@/composables/isMetNow'
import { chooseOne, showModal } from '@/platform/dialogs'
import { openPage } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'

/** Returns true if the user has a pet and is still on the same page. A user without a pet is asked whether to create one. */
export function hasPet(): Promise<boolean> {
  const user = useUserStore()
  const offerCreation = async () => (await showModal({ content: '您还没有宠物呢,现在就去创建?', confirmText: '立即创建' })) && openPage('petSub/my/list')
  return isMetNow(() => user.pets.length > 0, offerCreation, user.fetchPets)
}

/** Lets the user choose one of their pets. Returns the id of the chosen pet, or `petId` if the user chooses none. */
export async function choosePet(petId: string, title?: string): Promise<string> {
  if (!(await hasPet())) return petId
  const { pets } = useUserStore()
  const place = await chooseOne(pets.map(({ petName }) => petName), { title, current: pets.findIndex((pet) => pet.petId === petId) })
  return pets[place ?? -1]?.petId ?? petId
}

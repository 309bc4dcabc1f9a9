import { ref, watch } from 'vue'
import type { PetInfo } from '@/api/pet'
import { feedPet } from '@/api/petFeed'
import { showFailure } from '@/composables/useAction'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'
import { vibrateShort } from '@/utils/device'
import { openLogin } from '@/utils/openLogin'

/** The length of the animation of a feeding, in milliseconds. A feeding doesn't change the shown amount before its animation ends. */
const flight = 300

/** The food that a pet has received, and a function that feeds the pet. `feed` can be called again before the server has responded. */
export function useFeeding(pet: () => PetInfo | undefined, onFed: () => void) {
  const user = useUserStore()

  /** All food that the pet has received, in grams. Responses may arrive in the wrong order, but the largest amount is always the newest. */
  const food = ref(0)
  const raiseTo = (total = 0) => (food.value = Math.max(food.value, total))
  /** By how many grams the latest response to a feeding has raised `food`. */
  const gain = ref(0)
  watch(pet, (known) => raiseTo(known?.foodNumber), { immediate: true })

  /** The ids of the pending feedings. Each is shown as a heart that flies to the can. */
  const hearts = ref<number[]>([])
  let lastHeart = 0

  async function feed() {
    if (!user.isLogin) return openLogin()
    const fed = pet()
    if (!fed) return
    const heart = (lastHeart += 1)
    hearts.value.push(heart)
    vibrateShort()
    try {
      // If `userId` is missing, the pet is from the list of the user's own pets, so the user is the owner.
      const [total] = await Promise.all([feedPet({ petId: fed.petId, ownerId: fed.userId || user.userId }), delay(flight)])
      gain.value = Math.max(total - food.value, 0)
      raiseTo(total)
      const own = user.pets.find(({ petId }) => petId === fed.petId)
      if (own) own.foodNumber = food.value
      onFed()
    } catch (error) {
      showFailure(error, '投食失败，请稍后重试')
    } finally {
      hearts.value = hearts.value.filter((each) => each !== heart)
    }
  }

  return { food, gain, hearts, feed }
}

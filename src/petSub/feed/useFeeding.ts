import { ref, watch } from 'vue'
import type { PetInfo } from '@/api/pet'
import { feedPet } from '@/api/petFeed'
import { showFailure } from '@/composables/useAction'
import { useUserStore } from '@/store/modules/user'
import { delay } from '@/utils/delay'
import { vibrateShort } from '@/utils/device'
import { openLogin } from '@/utils/openLogin'

/** How long a heart flies to the can, which gets no fuller before. */
const flight = 300

/** What a pet has collected, and how one adds to it: each tap feeds once. */
export function useFeeding(pet: () => PetInfo | undefined, onFed: () => void) {
  const user = useUserStore()

  /** Grams. Answers overtake each other, but the largest total is always the newest. */
  const food = ref(0)
  const raiseTo = (total = 0) => (food.value = Math.max(food.value, total))
  /** By how much the last feeding has raised it. */
  const gain = ref(0)
  watch(pet, (known) => raiseTo(known?.foodNumber), { immediate: true })

  /** The feedings that the server hasn't answered yet. */
  const hearts = ref<number[]>([])
  let lastHeart = 0

  async function feed() {
    if (!user.isLogin) return openLogin()
    // Until its record is there this is one of the user's own, which some servers send without an owner.
    const fed = pet()
    if (!fed) return
    const heart = (lastHeart += 1)
    hearts.value.push(heart)
    vibrateShort()
    try {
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

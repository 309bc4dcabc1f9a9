import { computed, ref, watch } from 'vue'
import { getPetById, update, type PetDraft, type PetInfo } from '@/api/pet'
import { isSet } from '@/api/records'
import { choosePetDay } from '@/areas/pets/choosePetDay'
import { leavePage } from '@/composables/leavePage'
import { typeWeight } from '@/composables/typeWeight'
import { useAction } from '@/composables/useAction'
import { useCroppedPicture } from '@/composables/useCroppedPicture'
import { ownOnly, useRecord } from '@/composables/useRecord'
import { useUnsaved } from '@/composables/useUnsaved'
import { toast } from '@/platform/notices'
import { usePage } from '@/platform/page'
import { openPage } from '@/platform/pageStack'
import { readDate } from '@/utils/dates'

/** The form with which owners change the profile of a pet. Changes only take effect when the owner saves them. */
export function usePetForm() {
  const page = usePage()
  const action = useAction()
  const picture = useCroppedPicture({ width: 600, failureText: '上传失败' })
  const record = useRecord(() => getPetById(page.query.id ?? '', { mustBeNew: true }).then(ownOnly), { forForm: true })

  const pet = ref<PetDraft & Pick<PetInfo, 'petId' | 'profiles'>>()
  watch(
    () => record.value,
    (stored) => {
      if (!stored) return
      // A profile may have no date of birth or arrival.
      const { birthDate = '', birthTime = birthDate, homeDate = '', isMarried } = stored
      pet.value = { ...stored, birthDate: birthTime.slice(0, 10), homeDate: homeDate.slice(0, 10), isMarried: isSet(isMarried) ? '1' : '0' }
      picture.load(stored.avatarUrl)
    },
  )
  const change = (fields: Partial<PetInfo>) => pet.value && Object.assign(pet.value, fields)

  /** The weight in kilograms, as typed. Undefined until the user changes the stored weight. */
  const typed = ref<string>()
  const weight = computed(() => typed.value ?? String((pet.value?.weight ?? 0) / 1000))
  const grams = () => (typed.value === undefined ? (pet.value?.weight ?? 0) : Math.round(Number(typed.value) * 1000))

  useUnsaved(() => pet.value && [pet.value, weight.value, picture.shown], action)

  function changeName() {
    openPage('petSub/edit/name', { name: pet.value?.petName ?? '' })?.on('confirm_petName', (petName) => change({ petName }))
  }
  function changeMotto() {
    openPage('petSub/edit/motto', { motto: pet.value?.profiles ?? '' })?.on('confirm_petMotto', (profiles) => change({ profiles }))
  }
  function changeVariety() {
    openPage('petSub/create/pick-species', { type: String(pet.value?.petType ?? 1) })?.on('picked_species', (varietyType) => change({ varietyType }))
  }
  async function changeBirthday() {
    const birthDate = await choosePetDay('出生日期', pet.value?.birthDate)
    if (birthDate) change({ birthDate })
  }
  async function changeHomeday() {
    const homeDate = await choosePetDay('到家日期', pet.value?.homeDate)
    if (homeDate) change({ homeDate })
  }

  function problem({ petName, varietyType, birthDate, homeDate }: PetDraft): string | undefined {
    if (picture.isUploading) return '头像正在上传中,请稍后尝试'
    if (!picture.address) return '请设置宠物头像'
    if (!petName) return '请设置宠物名字'
    if (!varietyType) return '请设置宠物品种'
    if (!grams()) return '请设置宠物体重'
    if (!birthDate) return '请设置宠物出生日期'
    if (!homeDate) return '请设置宠物到家日期'
    if (readDate(birthDate) > readDate(homeDate)) return '到家日期不能早于出生日期'
  }

  async function save() {
    if (!pet.value) return
    const reason = problem(pet.value)
    if (reason) return toast(reason)
    const told = { ...pet.value, avatarUrl: picture.address, weight: grams() }
    // A sterilised pet can't look for a mate.
    if (Number(told.isSterilization) === 1) told.isMarried = '0'
    const isSaved = await action.run(() => update(told))
    if (!isSaved) return
    await leavePage(page, { message: '保存成功', icon: 'success' })
  }

  return {
    record, picture, pet, weight, action, save,
    changeName, changeMotto, changeVariety, changeBirthday, changeHomeday,
    typeWeight: (key: string) => (typed.value = typeWeight(weight.value, key, 2)),
    eraseWeight: () => (typed.value = weight.value.slice(0, -1)),
  }
}

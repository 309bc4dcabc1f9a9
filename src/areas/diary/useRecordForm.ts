import { computed, reactive, watch } from 'vue'
import { addDiary, editDiary, getDetail, type DiaryExtras, type PetRecord } from '@/api/diary'
import { appEvents } from '@/appEvents'
import { leavePage } from '@/composables/leavePage'
import { typeWeight } from '@/composables/typeWeight'
import { useAction } from '@/composables/useAction'
import { useDraft } from '@/composables/useDraft'
import { useMediaEntries } from '@/composables/useMediaEntries'
import { ownOnly, useRecord } from '@/composables/useRecord'
import { useUnsaved } from '@/composables/useUnsaved'
import { storageKey } from '@/config'
import { chooseDate, chooseOne, showModal } from '@/platform/dialogs'
import { toast } from '@/platform/notices'
import { onBackPress, onLoad, usePage } from '@/platform/page'
import { noteInAddress, pages } from '@/platform/pageStack'
import { useUserStore } from '@/store/modules/user'
import { Format } from '@/utils/dates'
import { choosePet } from './choosePet'
import { timelines, type Kind } from './kinds'
import { useChoices } from './useChoices'

export const scopes = [
  { label: '公开', value: 'public' },
  { label: '保密', value: 'private' },
] as const

interface Form extends Pick<PetRecord, 'petId' | 'recordDate' | 'content' | 'scope'> {
  /** In kilograms. */
  weight: string
}

/** The contents of the form, as stored in a draft or a record. */
type Contents = Pick<PetRecord, 'petId' | 'recordDate' | 'content' | 'scope' | 'imageList' | 'videoList'> & Omit<DiaryExtras, 'weight'> & { weight?: string | number }

/** The state of the form for a diary record. If the page's address contains an `id`, the form edits that record. */
export function useRecordForm(kind: Kind) {
  const page = usePage()
  const user = useUserStore()
  const { id, doConfirm } = page.query
  const media = useMediaEntries({ pictures: 9, videoSeconds: 40, failureText: '文件上传失败,请稍后尝试' })
  const choices = useChoices(kind)
  const action = useAction()
  onBackPress(() => action.isBusy)
  const form: Form = reactive({ petId: page.query.petId ?? '', recordDate: new Date(), content: '', scope: 'public', weight: '' })
  const pet = computed(() => user.pets.find(({ petId }) => petId === form.petId))

  /** The record to edit. Saving replaces the whole record, so the form isn't shown until the record is loaded. */
  const record = useRecord(async () => (id ? getDetail(id, { mustBeNew: true }).then(ownOnly) : { isNew: true }), { forForm: true })
  watch(
    () => record.value,
    (stored) => stored && 'id' in stored && restore(stored),
  )

  function restore({ petId, recordDate, content = '', scope, imageList, videoList, weight, ...extras }: Contents) {
    Object.assign(form, { petId, recordDate, content, scope, weight: String(weight ?? '') })
    media.restore('picture', imageList)
    media.restore('video', videoList.slice(0, 1))
    choices.restore(extras)
  }

  const read = (): Contents => ({ ...form, ...choices.extras(), imageList: media.stored('picture'), videoList: media.stored('video') })
  const draft = id
    ? undefined
    : useDraft({
        key: `${storageKey.diaryDraft}${kind.tag}_`,
        offer: { title: '提示', content: '检测到一份草稿，是否继续编辑?', confirmText: '继续编辑', cancelText: '丢弃草稿' },
        isOfferedOnce: true,
        action,
        isWorthKeeping: () => Boolean(form.content || media.hasStored),
        read,
        restore: (kept) => restore({ ...kept, recordDate: new Date(kept.recordDate) }),
        changes: read,
        isUploading: () => media.isUploading,
      })
  if (draft) onLoad(draft.offer)
  else useUnsaved(() => record.value && [read(), media.entries], action)

  const pickPet = async () => (form.petId = await choosePet(form.petId, '记录宠物'))

  async function pickTime() {
    form.recordDate = (await chooseDate({ title: '记录时间', value: form.recordDate, hasTime: true })) ?? form.recordDate
  }

  async function pickScope() {
    const place = await chooseOne(scopes.map(({ label }) => label), { current: scopes.findIndex(({ value }) => value === form.scope) })
    form.scope = scopes[place ?? -1]?.value ?? form.scope
  }

  function problem(): string | undefined {
    if (media.isUploading) return media.hasVideo ? '视频正在上传中,请稍后...' : '图片正在上传中,请稍后...'
    // The pet's id can come from the page's address, so it can be the id of a deleted pet or of another user's pet.
    if (!form.petId || (user.pets.length && !pet.value)) return '请选择宠物'
    if (kind.hasWeight && !Number(form.weight)) return '请输入体重'
    return choices.problem.value
  }

  function extras(): DiaryExtras {
    const weight = Number(form.weight)
    const weighed = kind.hasWeight && { subTitle: `${weight}kg`, weight }
    return { ...choices.extras(), ...weighed }
  }

  async function submit() {
    const reason = problem()
    if (reason) return toast(reason)
    if (doConfirm && user.pets.length > 1 && !(await showModal({ content: `发布"${pet.value?.petName ?? ''}"档案?` }))) return

    const { type, tag } = kind
    const { petId, content, scope } = form
    const saved = { type, tag, petId }
    const written = {
      ...saved,
      recordDate: `${Format(form.recordDate, 'yyyy-MM-dd HH:mm')}:00`,
      scope,
      content,
      images: media.stored('picture'),
      videos: media.stored('video'),
      ...extras(),
    }
    const isSaved = await action.run(() => (id ? editDiary({ ...written, id }) : addDiary(written)))
    if (!isSaved) return
    draft?.end()
    if (id) appEvents.emit('edit_diary', { ...saved, id })
    else appEvents.emit('publish_diary', saved)
    const list = timelines.find((timeline) => timeline.type === type)?.route ?? ''
    const below = pages.at(-2)
    const isBelow = below?.route === list
    // After a reload, the list page below this page isn't created yet, so it misses the event. Its address is changed instead, so that it
    // opens with the pet and the kind of the new record.
    if (isBelow && !below.isAwake) noteInAddress(below, { petId, tag })
    await leavePage(page, { message: id ? '修改成功' : '添加成功', icon: 'success', wait: 500, next: id || isBelow ? undefined : [list, { petId, tag }] })
  }

  return {
    id, form, pet, record, media, choices, action,
    pickPet, pickTime, pickScope, submit,
    typeWeight: (key: string) => (form.weight = typeWeight(form.weight, key, 3)),
    eraseWeight: () => (form.weight = form.weight.slice(0, -1)),
  }
}

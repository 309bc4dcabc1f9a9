import { onScopeDispose, ref, shallowReactive, toRaw, watch } from 'vue'
import type { ProductMedia } from '@/api/goods'
import { isSet } from '@/api/records'
import { addGood, getProductInfo, updateGood, type GoodsForm, type ShopProduct } from '@/api/shopGoods'
import { leavePage } from '@/composables/leavePage'
import { useAction } from '@/composables/useAction'
import { useAppEvent } from '@/composables/useAppEvent'
import { useDraft } from '@/composables/useDraft'
import { useMediaEntries, type MediaEntry } from '@/composables/useMediaEntries'
import { useRecord } from '@/composables/useRecord'
import { useUnsaved } from '@/composables/useUnsaved'
import { storageKey } from '@/config'
import { toast } from '@/platform/notices'
import { onLoad, usePage } from '@/platform/page'
import { openPage } from '@/platform/pageStack'
import { isRefusal } from '@/utils/reasonOf'
import { getInfo, setInfo } from './goodDetailHolder'
import { lessSold } from './soldMeanwhile'
import { checkAll, clearBus, cloneDetail, initBus, openRows } from './specBus'

type Draft = Omit<GoodsForm, 'subimages'> & { isRecommend: boolean }

const blank: Draft = {
  name: '', subtitle: '', categoryId: '', categoryName: '', detail: '', postage: '',
  price: '', stock: '', originalPrice: '', skuList: [], totalSales: '', isRecommend: false,
}

const isMissing = (value: unknown) => value === undefined || value === ''

/**
 * The data and functions of the form for goods. If the page's address contains an `id`, the seller edits existing goods. Otherwise, they
 * add new goods.
 */
export function useGoodsForm() {
  const page = usePage()
  const { id } = page.query

  /** Only shallowly reactive, because there can be many variants. This is enough, because their list is always replaced as a whole. */
  const form = shallowReactive<Draft>({ ...blank })
  /** True if the switch for variants is on. Each variant has its own price. */
  const plural = ref(false)
  const pictures = useMediaEntries({ pictures: 8, hasSmallCopy: false, isReduced: true, isFromAlbum: true, failureText: '文件上传失败,请稍后尝试' })
  const videos = useMediaEntries({ videoSeconds: 60, failureText: '文件上传失败,请稍后尝试' })

  /** The stored goods as they were when the form was loaded. */
  let filled: ShopProduct | undefined
  const record = useRecord(async () => (id ? getProductInfo({ id }) : { isNew: true }), { forForm: true })
  watch(() => toRaw(record.value), (goods) => {
    if (!goods || 'isNew' in goods) return
    filled = goods
    const { subimages, ...stored } = goods
    fill({ ...stored, isRecommend: isSet(stored.isRecommend) }, subimages)
    plural.value = stored.skuList.length > 0
  })

  function fill(goods: Draft, media: ProductMedia[]) {
    Object.assign(form, goods)
    pictures.restore('picture', media.filter(({ type }) => type === 'img'))
    videos.restore('video', media.filter(({ type }) => type === 'video').slice(-1))
  }

  function toSpecs() {
    clearBus()
    initBus(form.skuList)
    openPage('pagesSub/goods/specs')
  }
  useAppEvent('saveSpecs', () => (form.skuList = cloneDetail()))
  /** The variants to store in the draft. They include unsaved changes on the spec pages. */
  const variants = () => openRows.value ?? form.skuList
  // Clears `openRows` when the form closes, so that the next form doesn't get the variants of these goods.
  onScopeDispose(() => (openRows.value = undefined))

  function toDetail() {
    setInfo(form.detail ?? '')
    openPage('pagesSub/goods/editDetail')
  }
  useAppEvent('saveGoodDetail', () => (form.detail = getInfo()))

  function problem() {
    if (videos.isUploading) return '视频正在上传中,请稍等'
    if (pictures.isUploading) return '图片正在上传中,请稍等'
    if (!form.name) return '请输入商品名'
    if (!pictures.entries.length) return '请添加图片'
    if (!form.categoryId) return '请选择商品分类'
    if (isMissing(form.postage)) return '请输入运费'
    if (plural.value && !checkAll(form.skuList)) return '请设置商品规格'
    if (!plural.value && isMissing(form.price)) return '请输入商品售价'
    if (!plural.value && isMissing(form.stock)) return '请输入商品库存'
    if (!form.detail) return '请设置商品详情'
  }

  function reduceInfo(): GoodsForm {
    const { price, stock, originalPrice, skuList, ...info } = form
    return {
      ...info,
      ...(plural.value ? { skuList } : { price, stock, originalPrice }),
      mainimage: pictures.entries[0]?.mediaUrl,
      subimages: JSON.stringify(media().map(mediaOf)),
      isRecommend: form.isRecommend ? 1 : 0,
    }
  }

  const media = () => [...videos.entries, ...pictures.entries]
  const action = useAction()
  const read = () => ({ goods: { ...form, skuList: variants() }, isPlural: plural.value, media: media().filter(({ finished }) => finished).map(mediaOf) })
  const draft = id
    ? undefined
    : useDraft<ReturnType<typeof read>>({
        key: storageKey.goodsDraft,
        action,
        isWorthKeeping: () => Boolean(form.name || form.detail || variants()?.length || videos.hasStored || pictures.hasStored),
        read,
        restore(kept) {
          fill(kept.goods, kept.media)
          plural.value = kept.isPlural
        },
        changes: read,
        isUploading: () => pictures.isUploading || videos.isUploading,
      })
  if (draft) onLoad(draft.offer)
  else useUnsaved(() => record.value && [reduceInfo(), plural.value], action)
  /** Saves the goods. For new goods, `status` is 1 (on sale) or 2 (not on sale). Existing goods keep their status. */
  async function save(status = form.status) {
    const reason = problem()
    if (reason) return toast(reason)
    const goods = { ...reduceInfo(), status }
    const isSaved = await action.run(() => (filled ? change(goods, filled) : addGood(goods)), { loading: 'loading...' })
    if (isSaved) draft?.end()
    if (isSaved) void leavePage(page, { message: '保存成功', icon: 'success' })
  }

  /** True if an earlier save got no response, so the server may have stored the changes already. */
  let isUnheard = false
  async function change(goods: GoodsForm, then: ShopProduct) {
    const changed = lessSold(goods, then, await getProductInfo(then), isUnheard)
    try {
      await updateGood({ ...changed, id: then.id })
    } catch (error) {
      isUnheard ||= !isRefusal(error)
      throw error
    }
  }

  return { id, form, plural, pictures, videos, record, action, toSpecs, toDetail, save }
}

function mediaOf({ kind, width, height, duration, mediaUrl, smallUrl }: MediaEntry): ProductMedia {
  const isVideo = kind === 'video'
  return { width, height, ...(isVideo && { duration }), mediaUrl, smallUrl: smallUrl || mediaUrl, type: isVideo ? 'video' : 'img' }
}

import { nextTick, reactive } from 'vue'
import { regeo } from '@/api/address'
import type { ShopInfo } from '@/api/shop'
import { useAction } from '@/composables/useAction'
import { useCroppedPicture } from '@/composables/useCroppedPicture'
import { useMediaEntries } from '@/composables/useMediaEntries'
import { toast } from '@/platform/notices'
import { useScroller } from '@/platform/page'
import { chooseLocation } from '@/utils/device'
import { isValidPhone } from '@/utils/validate'

const licenceType = 5
const failureText = '上传失败请稍后尝试'
/** Characters that the name of a shop must not contain. */
const special = /[!-/:-@[-`{-~·—‘’“”…、。《》【】！（），：；？￥]/

type Field = 'shopLogo' | 'shopName' | 'intro' | 'tel' | 'pcaCode' | 'shopAddress' | 'licence'

/** The form for the data of a new or an existing shop. The fields in `required` are checked before the form is sent. */
export function useShopForm(required: readonly Field[]) {
  const form = reactive({ id: '', shopName: '', intro: '', tel: '', province: '', city: '', area: '', pcaCode: '', shopAddress: '', shopLng: 0, shopLat: 0 })
  const logo = useCroppedPicture({ width: 300, failureText })
  const licence = useMediaEntries({ pictures: 1, hasSmallCopy: false, isReduced: true, failureText })

  function load({ shopLogo, shopPhotosList, ...texts }: ShopInfo) {
    Object.assign(form, texts)
    logo.load(shopLogo)
    const stored = shopPhotosList.filter(({ type }) => type === licenceType).slice(-1)
    licence.restore('picture', stored.map(({ mediaUrl }) => ({ mediaUrl, smallUrl: '', width: 0, height: 0 })))
  }

  const write = (field: 'shopName' | 'intro' | 'tel' | 'shopAddress', text: string) => (form[field] = text)
  const pickLogo = () => (logo.isUploading ? toast('头像上传中...') : logo.pick())

  const placing = useAction()
  const pickPlace = () =>
    placing.run(async () => {
      const { longitude: shopLng, latitude: shopLat } = await chooseLocation()
      const found = await regeo({ longitude: shopLng, latitude: shopLat })
      if (!found?.addressComponent.adcode) throw new Error('没有找到这里的地址，请换个位置')
      const { province, city, district: area, adcode: pcaCode } = found.addressComponent
      const shopAddress = [province, city, area].reduce((rest, name) => rest.replace(name, ''), found.formatted_address)
      Object.assign(form, { province, city, area, pcaCode, shopAddress, shopLng, shopLat })
    })

  const faults: Record<Field, () => string | false> = {
    shopLogo: () => !logo.shown && '请选择店铺图标',
    shopName: () => (!form.shopName.trim() && '请输入店铺名字') || (special.test(form.shopName) && '不能含有特殊字符'),
    intro: () => !form.intro && '请输入店铺简介',
    tel: () => (!form.tel && '请输入手机号') || (!isValidPhone(form.tel) && '请输入正确的手机号'),
    pcaCode: () => !form.pcaCode && '请选择所在区域',
    shopAddress: () => !form.shopAddress.trim() && '请输入详细地址',
    licence: () => !licence.entries.length && '请上传营业执照',
  }
  /** The fields that had a mistake when they were last checked. The message at a field disappears as soon as the value is right. */
  const told = reactive(new Set<Field>())
  const check = (field: Field) => (faults[field]() ? told.add(field) : told.delete(field))
  const faultOf = (field: Field) => (told.has(field) && faults[field]()) || undefined

  const scroller = useScroller()
  /** Returns whether the form can be sent. If not, shows why: a toast if something is still loading, otherwise the first field with a mistake. */
  function isReady(): boolean {
    if (logo.isUploading) toast('头像上传中,请稍后尝试')
    else if (licence.isUploading) toast('执照上传中,请稍后尝试')
    else if (placing.isBusy) toast('地址获取中,请稍后尝试')
    else {
      required.forEach(check)
      void nextTick(() => scroller.element.value?.querySelector('.row-fault')?.scrollIntoView({ block: 'center', behavior: 'smooth' }))
      return !told.size
    }
    return false
  }

  const filled = () => ({ ...form, shopLogo: logo.address, imgUrlList: licence.stored('picture').map(({ mediaUrl }) => ({ type: licenceType, mediaUrl })) })

  return reactive({ form, logo, licence, placing, load, write, pickLogo, pickPlace, check, faultOf, isReady, filled })
}

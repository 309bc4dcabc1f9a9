import type { Component } from 'vue'
import DoneIcon from '~icons/ph/seal-check-duotone'
import PackedIcon from '~icons/ph/package-duotone'
import SentIcon from '~icons/ph/truck-duotone'
import UnpaidIcon from '~icons/ph/wallet-duotone'
import ClosedIcon from '~icons/ph/x-circle-duotone'
import { orderEnum } from '@/api/order'

const icons: Partial<Record<number, Component>> = {
  [orderEnum.unpaid]: UnpaidIcon,
  [orderEnum.paid]: PackedIcon,
  [orderEnum.sent]: SentIcon,
  [orderEnum.received]: DoneIcon,
}

export const orderIcon = (status?: number) => icons[status ?? orderEnum.closed] ?? ClosedIcon

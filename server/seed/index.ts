import { seedArticles } from './fillArticles.ts'
import { seedChats } from './fillChats.ts'
import { seedCircleLife } from './fillCircles.ts'
import { seedDiary } from './fillDiary.ts'
import { seedGifts } from './fillGifts.ts'
import { seedGroups } from './fillGroups.ts'
import { seedPeople } from './fillPeople.ts'
import { seedPolls } from './fillPolls.ts'
import { seedPosts } from './fillPosts.ts'
import { seedRewards } from './fillRewards.ts'
import { seedRooms } from './fillRooms.ts'
import { seedTalk, seedWriters } from './fillTalk.ts'
import { seedVisits } from './fillVisits.ts'
import { seedWallets } from './fillWallets.ts'
import { seedCoupons } from './mall/coupons.ts'
import { seedAddresses } from './mall/fillAddresses.ts'
import { seedOrders } from './mall/fillOrders.ts'
import { seedShops } from './mall/fillShops.ts'

/** Fills an empty database with the demo data. Must be called in a transaction. */
export function seed(): void {
  seedPeople()
  seedRooms()
  seedPosts()
  seedArticles()
  seedTalk()
  seedPolls()
  seedGroups()
  seedVisits()
  seedDiary()
  seedChats()
  seedCircleLife()
  seedShops()
  seedAddresses()
  seedOrders()
  seedCoupons()
  seedGifts()
  seedRewards()
  seedWallets()
  seedWriters()
}

import { shallowReactive } from 'vue'
import { fetchGroupInfo } from '@/api/group'
import { getPortalUserInfo } from '@/api/user'
import * as groups from './Group'
import * as users from './User'

/** Caches users or groups until the session ends. All pages get the same object for an id, so all of them show its changes. */
class Records<Item extends object> {
  private readonly held = new Map<string, { item: Item; fetched?: Promise<Item>; hasCome?: boolean }>()

  constructor(
    private readonly nameOfId: string,
    private readonly blank: (id: string) => Item,
    private readonly fetch: (id: string) => Promise<Item>,
  ) {}

  has(id: string): boolean {
    return this.held.has(id)
  }

  /** Returns the object if its record has been loaded, else undefined. */
  known(id: string): Item | undefined {
    const entry = this.held.get(id)
    return entry?.hasCome ? entry.item : undefined
  }

  /** Returns the object at once, and loads its record in the background if necessary. */
  get(id: string): Item {
    const known = this.held.get(id)
    // `fetched` is also undefined after a failed request, so the next `get` tries again.
    if (!known?.fetched) void this.refresh(id).catch(() => {})
    return known?.item ?? this.keep(id).item
  }

  /** Returns the object as soon as its record is loaded. */
  load(id: string): Promise<Item> {
    return this.keep(id).fetched ?? this.refresh(id)
  }

  /**
   * Returns the object at once. Unless its record is loaded or loading, the object gets the fields of `face`, for example the name from a row
   * of a list. If one of these fields is empty, the record is loaded instead.
   */
  show(id: string, face: Partial<Item>): Item {
    const { item, fetched } = this.keep(id)
    if (fetched) return item
    return Object.values(face).every(Boolean) ? Object.assign(item, face) : this.get(id)
  }

  /** Updates the object with fields that the app already knows. The record then counts as loaded, so `get` doesn't request it. */
  set(id: string, fields: Partial<Item>): Item {
    const entry = this.keep(id)
    Object.assign(entry, { fetched: Promise.resolve(entry.item), hasCome: true })
    return Object.assign(entry.item, fields)
  }

  /** Loads the record, even if it is already loaded. */
  refresh(id: string): Promise<Item> {
    const entry = this.keep(id)
    const fetched = this.fetch(id).then((record) => {
      entry.hasCome = true
      return Object.assign(entry.item, record)
    })
    fetched.catch(() => (entry.fetched = undefined))
    return (entry.fetched = fetched)
  }

  clear(): void {
    this.held.clear()
  }

  private keep(id: string) {
    // The `retCode` makes this error look like a server's refusal. So pages show that the record doesn't exist, and offer no button to try again.
    if (!id) throw Object.assign(new Error(`${this.nameOfId}不能为空`), { retCode: 'no id' })
    const entry = this.held.get(id) ?? { item: shallowReactive(this.blank(id)), hasCome: false }
    this.held.set(id, entry)
    return entry
  }
}

export const userDB = new Records<users.User>('userId', (userId) => ({ userId }), async (id) => users.origin2Ins(await getPortalUserInfo(id)))
export const groupDB = new Records<groups.Group>('id', (id) => groups.creatNullIns({ id }), async (id) => groups.origin2Ins(await fetchGroupInfo(id)))

export function clearDC(): void {
  userDB.clear()
  groupDB.clear()
}

import { shallowReactive } from 'vue'
import { fetchGroupInfo } from '@/api/group'
import { getPortalUserInfo } from '@/api/user'
import * as groups from './Group'
import * as users from './User'

/**
 * One object for each user and each group, which every screen holds. `get` gives it at once and fetches what is missing, so
 * it belongs where a screen is made, not into a computed value. They live as long as the session.
 */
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

  /** The same object, where its record has come once. */
  known(id: string): Item | undefined {
    const entry = this.held.get(id)
    return entry?.hasCome ? entry.item : undefined
  }

  get(id: string): Item {
    const known = this.held.get(id)
    // A record that never came is asked for again.
    if (!known?.fetched) void this.refresh(id).catch(() => {})
    return known?.item ?? this.keep(id).item
  }

  /** The same object, once its record has come. */
  load(id: string): Promise<Item> {
    return this.keep(id).fetched ?? this.refresh(id)
  }

  /** For a list that brings a name and a picture along: the record is fetched only where these are missing. */
  show(id: string, face: Partial<Item>): Item {
    const { item, fetched } = this.keep(id)
    if (fetched) return item
    return Object.values(face).every(Boolean) ? Object.assign(item, face) : this.get(id)
  }

  /** Takes what somebody knows already, into the object that is there. */
  set(id: string, fields: Partial<Item>): Item {
    const entry = this.keep(id)
    Object.assign(entry, { fetched: Promise.resolve(entry.item), hasCome: true })
    return Object.assign(entry.item, fields)
  }

  /** Reads the record again. */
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
    // No server has a record without an id, so it is refused as one would.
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

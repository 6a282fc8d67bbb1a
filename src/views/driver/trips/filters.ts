/*
 * Remembers the choice in each trip filter in localStorage and turns entries into button labels
 * and request values. storeChoice puts the user's id and the plate before the JSON, and
 * storedChoice accepts only text with the present prefix; anything else is removed and read as
 * ALL. User and truck must therefore be set in their stores before choices are read.
 */
import { useDriverStore } from '@/store/driver'
import { useUserStore } from '@/store/user'
import { parseJson } from '@/utils/json'
import { entriesOf, type Id } from '@/utils/loose'
import { filterKeys } from '../storageKeys'

export type Filter = keyof typeof filterKeys

export interface Entry {
  id: Id
  text: string
}

export const ALL: Entry = { id: -1, text: '全部' }
export const dumpTypes: Entry[] = [ALL, { id: 0, text: '自倒' }, { id: 1, text: '渣土场' }]

export const siteEntries = (titles?: Record<string, string>): Entry[] =>
  entriesOf(titles).map(([id, text]) => ({ id, text }))

/** What a request says for the entry: nothing for 全部. */
export const valueOf = ({ id }: Entry) => (Number(id) >= 0 ? Number(id) : undefined)

/**
 * 全部 alone wouldn't tell which filter it belongs to, so the name goes before it. Other texts are
 * cut after five characters: '123456' becomes '12345...'.
 */
export function labelOf(name: string, { text }: Entry) {
  if (text === ALL.text) return `${name}：${text}`
  return text.length > 5 ? `${text.slice(0, 5)}...` : text
}

/** A choice belongs to one user and one truck. */
const owner = () => `${useUserStore().info.id}&${useDriverStore().plate}&`

export const storeChoice = (filter: Filter, entry: Entry) =>
  localStorage.setItem(filterKeys[filter], owner() + JSON.stringify(entry))

function storedChoice(filter: Filter): Entry {
  const stored = localStorage.getItem(filterKeys[filter]) ?? ''
  const entry = stored.startsWith(owner()) && parseJson<Entry | null>(stored.slice(owner().length), null)
  if (entry && entry.text) return entry
  localStorage.removeItem(filterKeys[filter])
  return ALL
}

export const storedChoices = (): Record<Filter, Entry> => ({
  projectId: storedChoice('projectId'),
  driverId: storedChoice('driverId'),
  isAssign: storedChoice('isAssign'),
})

/*
 * Gives the boss's word lists one common shape, whatever interface stands behind them: list by
 * status, add a word, change a word's status. Work items and fuel companies go through the stores,
 * while soil types, vehicle types and volumes go through carBossApi, whose replies are checked
 * here. A page picks its vocabulary by type, and textsOf derives the dialog texts from it. The
 * owner is looked up anew for each list and each addition, so an administrator works on the lists
 * of the boss he has opened.
 */
import { showToast } from 'vant'
import { carBossApi } from '@/api/endpoints/carBoss'
import type { ApiReply } from '@/api/request'
import type { AddTexts, OnOffTexts } from '@/components/names/nameList'
import { useDiggerBossStore } from '@/store/diggerBoss'
import { useDigMachineStore } from '@/store/digMachine'
import { isOn, listOf, type Id } from '@/utils/loose'
import { Role } from '@/utils/roles'
import { sanitizeDecimalInput } from '@/utils/text'
import { configOwner } from './useSettings'

export interface Word {
  id: Id
  label: string
  note?: string
}

/** What a kind of work counts. */
interface Counted {
  /**
   * Only the work items send these two flags on; the other vocabularies ignore them when adding.
   */
  hours: boolean
  count: boolean
}

type Status = '1' | '-1'

/** One of the boss's lists from which his drivers choose. */
export interface Vocabulary {
  title: string
  noun: string
  addDialog: AddTexts
  list: (status: Status) => Promise<Word[]>
  /** Rejects to keep its dialog open. */
  add: (text: string, counted: Counted) => Promise<unknown>
  change: (id: Id, status: Status) => Promise<unknown>
}

/**
 * The role is passed as text here, unlike the default of configOwner. It applies only while a boss
 * is remembered; otherwise the user's own identity is used.
 */
export const listOwner = () => configOwner(`${Role.diggerBoss}`)

const workItems = (type: '1' | '2', noun: string, addDialog?: AddTexts): Vocabulary => ({
  title: `${noun}配置`,
  noun,
  addDialog: { maxlength: 8, ...addDialog },
  async list(status) {
    const { data } = await useDigMachineStore().AC_diggerItemsList({ ...listOwner(), status, type })
    return listOf(data).map(({ id, work_items, show_hours, show_count }) => {
      // With both flags on, the note reads 统计工时；统计装车数. The filter drops the false that an unset
      // flag leaves, and only type 1 shows the note.
      const notes = [isOn(show_hours) && '统计工时', isOn(show_count) && '统计装车数'].filter(Boolean)
      return { id, label: work_items ?? '', note: type === '1' ? notes.join('；') : '' }
    })
  },
  add: (title, counted) =>
    useDiggerBossStore().AC_Digger_WorkMatters({ ...listOwner(), title, type, ...counted }),
  change: (id, status) => useDiggerBossStore().AC_editDiggerItems({ ...listOwner(), id, status }),
})

const companies: Vocabulary = {
  title: '加油公司配置',
  noun: '加油公司',
  addDialog: { maxlength: 8 },
  async list(status) {
    const { data } = await useDigMachineStore().AC_Digger_getCompanyList({ ...listOwner(), status })
    return listOf(data).map(({ id, title }) => ({ id, label: title }))
  },
  add: (title) => useDiggerBossStore().AC_Digger_addCompany({ ...listOwner(), title }),
  change: (id, status) => useDiggerBossStore().AC_Digger_editCompany({ ...listOwner(), id, status }),
}

interface LoadingChoices<Row> {
  /**
   * At run time the reply is either rows or an envelope; the intersection lets both be tested
   * without casts.
   */
  list: (query: { bossId: Id; status: Status }) => Promise<ApiReply & Row[]>
  labelOf: (row: Row) => string
  add: (bossId: Id, text: string) => Promise<ApiReply>
  change: (record: { id: Id; status: Status }) => Promise<ApiReply>
}

const loadingChoices = <Row extends { id: Id }>(
  noun: string,
  { list, labelOf, add, change }: LoadingChoices<Row>,
  addDialog?: AddTexts,
): Vocabulary => ({
  title: `${noun}名称`,
  noun,
  addDialog: { maxlength: 10, ...addDialog },
  async list(status) {
    // The rows come without an envelope; only a refusal has one.
    const reply = await list({ bossId: listOwner().userId, status })
    // An array has no status and passes. A refusal is thrown whole, so its message reaches the
    // caller.
    if (reply?.status) throw reply
    // Anything that is neither a refusal nor an array, such as an empty reply, counts as an empty
    // list.
    return Array.isArray(reply) ? listOf<Row>(reply).map((row) => ({ id: row.id, label: labelOf(row) })) : []
  },
  async add(text) {
    const reply = await add(listOwner().userId, text)
    // Stricter than in list: adding expects an envelope, and only status 0 is success. Throwing is
    // what keeps the dialog open.
    if (reply.status !== 0) throw reply
    showToast(reply.errmsg || '添加成功')
  },
  async change(id, status) {
    const reply = await change({ id, status })
    // Without this check a refused change would resolve like a successful one.
    if (reply.status !== 0) throw reply
  },
})

/**
 * Used both when the field is left and when the volume is added, so the number shown is the number
 * sent.
 */
const volumeOf = (text: string) => Number(sanitizeDecimalInput(text))

async function addHopper(bossId: Id, text: string) {
  const hopper = volumeOf(text)
  // Both 1 and 100 are allowed. The object has the errmsg of a server's refusal, and it is thrown
  // before a request goes out.
  if (hopper < 1 || hopper > 100) throw { errmsg: '方数大小需在1~100之间' }
  return carBossApi.addHopper({ bossId, hopper })
}

/** By the page's `type`. */
export const vocabularies: Record<string, Vocabulary | undefined> = {
  1: workItems('1', '工作类型', { placeholder: '请输入' }),
  2: workItems('2', '工作内容'),
  3: loadingChoices('土类型', {
    list: carBossApi.mucktypeList,
    labelOf: ({ title }: { id: Id; title: string }) => title,
    add: (bossId, title) => carBossApi.addMucktype({ bossId, title }),
    change: carBossApi.changeMucktype,
  }),
  4: loadingChoices('车型', {
    list: carBossApi.cartypeList,
    labelOf: ({ title }: { id: Id; title: string }) => title,
    add: (bossId, title) => carBossApi.addCartype({ bossId, title }),
    change: carBossApi.changeCartype,
  }),
  5: loadingChoices(
    '方数',
    {
      list: carBossApi.hopperList,
      labelOf: ({ hopper }: { id: Id; hopper: Id }) => `${hopper}方`,
      add: addHopper,
      change: carBossApi.changeHopper,
    },
    { inputmode: 'decimal', unit: '方', leave: (text) => String(volumeOf(text)) },
  ),
  7: companies,
}

/**
 * The order of the spread matters: a vocabulary's own texts replace the defaults, so type 1 shows
 * 请输入 instead of 请输入工作类型. `leave` comes after the spread, because it must wrap the vocabulary's
 * own one and not be replaced by it.
 */
export const textsOf = ({ noun, addDialog }: Vocabulary): OnOffTexts => ({
  heading: noun,
  addDialog: {
    title: `添加${noun}`,
    placeholder: `请输入${noun}`,
    ifEmpty: `${noun}不能为空`,
    ...addDialog,
    leave(text) {
      // A phone's keyboard leaves the page scrolled up, so scroll it back.
      window.scrollTo(0, 0)
      // A vocabulary without its own `leave` keeps the text as typed; the volumes turn it into a
      // plain number first.
      return addDialog.leave?.(text) ?? text
    },
  },
  question: (verb, label) => ({
    title: verb + noun,
    text: [`确认${verb}${noun}： `, { text: label, colour: 'main' }, '? '],
  }),
  done: (verb) => `${verb}${noun}成功`,
})

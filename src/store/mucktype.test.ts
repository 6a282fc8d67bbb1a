/*
 * Checks what the excavator list holds after a failed load: the same site keeps its rows, another
 * site starts from an empty list.
 */
import { expect, test } from 'vitest'
import { answerWith } from '@/api/testServer'
import { useMucktypeStore } from './mucktype'

test("after a failed load a site keeps its excavators, and never gets another one's", async () => {
  window.AppBaseConfig = { PRO_api: '' } as typeof window.AppBaseConfig
  const mucktype = useMucktypeStore()
  const diggers = [{ id: 1, digger_name: '1号挖机' }]
  answerWith(diggers)
  await mucktype.AC_diggerInfoList({ projectId: 7 })

  answerWith(null, -1)
  // The id is text here and a number above, yet both mean site 7, so its list stays.
  await expect(mucktype.AC_diggerInfoList({ projectId: '7' })).rejects.toMatchObject({ status: -1 })
  expect(mucktype.diggerList).toEqual(diggers)
  await expect(mucktype.AC_diggerInfoList({ projectId: 8 })).rejects.toMatchObject({ status: -1 })
  expect(mucktype.diggerList).toEqual([])
})

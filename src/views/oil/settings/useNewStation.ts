/*
 * Connects the creation of a station to `useCreation`, giving it the ways to send a record, list
 * the stations and recognise the new one by its title.
 */
import { ifAny, useCreation } from '@/composables/useCreation'
import { asker } from '@/store/asker'
import { useOilStore } from '@/store/oil'
import type { recordOf } from './stationForm'

/** Creates a fuel station. */
export function useNewStation() {
  const oil = useOilStore()

  return useCreation('station', {
    async send(record: ReturnType<typeof recordOf>) {
      const reply = await oil.AC_createOilProject({ ...record, status: 1, stockNumber: 0 })
      // A refusal arrives as an ordinary reply, so it has to be thrown to count as a failure.
      if (reply.status !== 0) throw reply
    },
    newest: async () => (await oil.AC_getOilProjectList(asker())).data,
    isIt: ({ oilproject }, { title }) => oilproject?.title === title,
    earlier: {
      idOf: (row) => row.project_id_FK,
      shown: () => ifAny(oil.projectList),
    },
  })
}

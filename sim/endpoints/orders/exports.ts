import dayjs from 'dayjs'
import { sameId } from '../../../src/utils/loose.ts'
import { newId } from '../../data/sites.ts'
import { pageOf } from '../../server/reply.ts'
import { serve } from '../../server/serve.ts'
import { timeText } from '../../time.ts'
import { perWorld } from '../../world.ts'
import { siteOf } from '../find.ts'

/** Newest first. Every site's orders were exported last week. */
const exportsOf = perWorld((world) =>
  world.sites.map(({ id, title }) => {
    const made = dayjs().subtract(1, 'week')
    return {
      id: newId(),
      title: `工地数据导出k3Qa-${made.format('YYYYMMDD')}`,
      file: `web/exportExcel/${made.format('YYYYMMDD')}/${title}数据记录.xlsx`,
      user: { username: '陈建国' } as { username?: string },
      project: { id, title },
      create_time: timeText(made),
    }
  }),
)

serve({
  '/api/uploader/accessToken': () => ({
    Credentials: { AccessKeyId: 'any', AccessKeySecret: 'any', SecurityToken: 'any' },
  }),
  '/api/order/uploadExcel': (world, { projectId, title, file, createTime }, user) => {
    const site = siteOf(world, projectId)
    const of = { user: { username: user?.username }, project: { id: site.id, title: site.title } }
    exportsOf(world).unshift({ id: newId(), title, file, ...of, create_time: createTime })
  },
  '/api/order/getUploadExcelList': (world, fields) =>
    pageOf(
      exportsOf(world).filter(({ project }) => sameId(project.id, fields.projectId)),
      fields,
    ),
})

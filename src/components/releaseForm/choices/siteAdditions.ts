import { showToast } from 'vant'
import type { ApiReply } from '@/api/request'
import { useProjectStore } from '@/store/project'
import { failureText } from '@/utils/failure'
import { sameId } from '@/utils/loose'

/** Reloads a list of the selected site. A failed request leaves the list as it was. */
export async function reloadList<Row>(read: Promise<ApiReply<Row[] | null>>, keep: (rows: Row[]) => void) {
  const project = useProjectStore()
  const { id } = project.Selected
  const reply = await read.catch(() => null)
  if (reply?.status === 0 && reply.data?.length && sameId(project.Selected.id, id)) keep(reply.data)
}

export const tellOutcome = (reply: ApiReply) =>
  showToast(reply.status === 0 ? '操作成功' : failureText(reply, '操作失败'))

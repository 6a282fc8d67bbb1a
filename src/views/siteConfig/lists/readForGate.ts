import { useProjectStore } from '@/store/project'
import { whileSelected } from '@/store/project/siteConfig'
import type { Id } from '@/utils/loose'

/** Reads a list of the selected site and hands it on: a form that is open doesn't wait for the next site list. */
export function readForGate(read: (projectId: Id) => Promise<unknown>, handOn: () => void) {
  const project = useProjectStore()
  return async () => {
    const isSameSite = whileSelected(project)
    await read(project.Selected.id)
    if (isSameSite()) handOn()
  }
}

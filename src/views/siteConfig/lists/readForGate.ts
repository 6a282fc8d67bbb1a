import { useProjectStore } from '@/store/project'
import { whileSelected } from '@/store/project/siteConfig'
import type { Id } from '@/utils/loose'

/** Loads a list of the selected site and passes it to the gate, so that an open form has it at once. */
export function readForGate(read: (projectId: Id) => Promise<unknown>, handOn: () => void) {
  const project = useProjectStore()
  return async () => {
    const isSameSite = whileSelected(project)
    await read(project.Selected.id)
    if (isSameSite()) handOn()
  }
}

import { showToast } from 'vant'
import { askQuestion } from '@/components/sheets/question'
import { usePage } from '@/composables/usePage'
import { useSending } from '@/composables/useSending'
import { failureText, isLostNetwork } from '@/utils/failure'

function sayWhomToCall() {
  const { servicePhone } = window.AppBaseConfig
  const hotline = servicePhone ? ['（', { text: servicePhone, colour: 'main' as const }, '）'] : []
  void askQuestion({ title: '提示', text: ['暂无此功能权限\n请联系Terravo', ...hotline] })
}

/** A tap that opens the editor of a new place, for those who may create one. `verify` rejects for the others. */
export function useCreationRight(verify: () => Promise<unknown>, editor: string) {
  const { router, visit } = usePage()
  const { send } = useSending()

  async function create() {
    const isHere = visit()
    try {
      await verify()
    } catch (failure) {
      if (isLostNetwork(failure)) showToast(failureText(failure))
      else if (isHere()) sayWhomToCall()
      return
    }
    if (isHere()) await router.push(editor)
  }

  return () => send(create)
}

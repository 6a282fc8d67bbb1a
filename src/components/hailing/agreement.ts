import { jsbridge } from '@/api/jsbridge'
import { readNativeText } from '@/api/nativeStore'
import { useCarHailingStore } from '@/store/carHailing'
import { useUserStore } from '@/store/user'
import { Role } from '@/utils/roles'

function agreementKey() {
  const { id, selectedRole } = useUserStore().info
  return `${id}-${selectedRole}-carhailingAgreement`
}

/** The agreement is stored only on the phone, so a browser asks every time. */
export const hasAgreed = async () => Boolean(await readNativeText(agreementKey()))

export const rememberAgreement = () => jsbridge.saveData({ key: agreementKey(), value: '1' })

/** Rejects unless the server knows the user as a fleet boss. */
export async function checkFleetBoss() {
  const data = { roleId: Role.carBoss, mobile: String(useUserStore().info.mobile) }
  await useCarHailingStore()
    .AC_carHailing_getInfoByMobile({ data })
    .catch((failure) => {
      throw failure instanceof Error ? failure : { errmsg: '请先加入项目成为泥头车老板' }
    })
}

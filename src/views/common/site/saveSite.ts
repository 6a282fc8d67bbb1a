/*
 * Saves a site form in one of three ways: an administrator creates a site, the boss changes his
 * own directly, and others send a request for a change. The last two share changeOf, which adds
 * the user, the site id and further form fields to the common site fields. Success messages come
 * after the awaited call, so a rejected one shows none.
 */
import { showToast } from 'vant'
import type { StaffUser } from '@/api/endpoints/user'
import { useCreation } from '@/composables/useCreation'
import { useCommonStore } from '@/store/common'
import { useProjectStore } from '@/store/project'
import { useSiteBossStore } from '@/store/siteBoss'
import { useUserStore } from '@/store/user'
import { siteFields, type SiteForm } from './siteForm'

const refreshBadges = () => void useCommonStore().Ac_getPendingCount({ userId: useUserStore().info.id })

/** An administrator creates a site for one of his bosses. */
export function useNewSite() {
  const siteBoss = useSiteBossStore()
  const create = useCreation(siteBoss.AC_createBuildingProject, ({ title }) => title)

  return async (form: SiteForm, boss?: StaffUser) => {
    // Without a boss this is undefined, and spreading it below adds nothing. A boss with id 1 adds
    // userId "1" and isManager 1.
    const owner = boss && ({ userId: String(boss.id), isManager: 1 } as const)
    const { data } = await create({ ...siteFields(form), ...owner })
    const projectId = data?.projecId
    showToast('添加成功')
    refreshBadges()
    const config = JSON.stringify(window.initProjectConifg)
    // Needs the id from the reply, so it comes after the creation. It is not awaited and its
    // failure is swallowed: the site exists by then, with or without its configuration.
    if (projectId) siteBoss.AC_setProjectConfig({ projectId, config }).catch(() => {})
  }
}

const changeOf = (form: SiteForm) => ({
  ...siteFields(form),
  userId: useUserStore().info.id,
  id: form.id,
  cityPath: form.cityPath,
  dumperCompanyName: form.dumperCompanyName,
})

/** Only the boss can change his site directly. */
export async function changeSite(form: SiteForm) {
  const project = useProjectStore()
  await project.AC_modifyBuildingProject({ ...changeOf(form), projectId: project.Selected.id, status: 1 })
  showToast('保存成功')
}

/** Everybody but the boss has to request a change. */
export function useSiteRequest() {
  const request = useCreation(useProjectStore().AC_applyUpdateProject, ({ id }) => id)

  return async (form: SiteForm) => {
    await request({ ...changeOf(form), roleId: useUserStore().info.selectedRole })
    showToast('已发送申请')
    refreshBadges()
  }
}

/*
 * Lists the routes of the pages for sites, joining, staff, invitations and approvals. Each entry
 * gives `page` a path, a route name, a Chinese title and a function that imports the view, so a
 * view is loaded only when that function is called.
 */
import { page } from '@/utils/route'

/**
 * `invitationLink` builds addresses that end in `common/share`, so changing that path breaks links
 * already sent. Route names must be unique: `/apply/downLoad` is named `applyDownLoad` because
 * `downLoad` belongs to the preview. Names are case-sensitive, and `oilTodobusiness` is not spelt
 * like its path.
 */
export default [
  page(
    '/common/siteinformation',
    'siteinformation',
    '工地信息详情',
    () => import('./site/SiteinformationPage.vue'),
  ),
  page('/common/joinProject', 'joinProject', '加入工地项目', () => import('./joining/JoinProjectPage.vue')),
  page('/common/staffmanage', 'staffmanage', '人员管理', () => import('./staff/StaffmanagePage.vue')),
  page('/common/managemodify', 'managemodify', '修改人员信息', () => import('./staff/ManagemodifyPage.vue')),
  page('/common/share', 'share', '邀请加入', () => import('./invitations/SharePage.vue')),
  page('/common/downLoad', 'downLoad', '邀请预览', () => import('./invitations/DownLoadPage.vue')),
  page('/common/shareinfo', 'shareinfo', '邀请确认', () => import('./invitations/ShareinfoPage.vue')),
  page('/common/approval', 'approval', '角色审批', () => import('./approvals/joining/ApprovalPage.vue')),
  page(
    '/common/todobusiness',
    'todobusiness',
    '工地审批',
    () => import('./approvals/changes/TodobusinessPage.vue'),
  ),
  page(
    '/common/todobusinessinfo',
    'todobusinessinfo',
    '修改详情',
    () => import('./approvals/changes/TodobusinessinfoPage.vue'),
  ),
  page(
    '/common/oiltodobusiness',
    'oilTodobusiness',
    '修改详情',
    () => import('./approvals/changes/OilTodobusinessPage.vue'),
  ),
  page('/common/mymsg', 'mymsg', '我的通知', () => import('./approvals/notices/MymsgPage.vue')),
  page('/common/systemmsg', 'systemmsg', '我的通知', () => import('./approvals/notices/SystemmsgPage.vue')),
  page('/common/orderAudit', 'orderAudit', '工单审批', () => import('./approvals/orders/OrderAuditPage.vue')),

  page(
    '/apply/downLoad',
    'applyDownLoad',
    'TerravoAPP下载',
    () => import('./invitations/ApplyDownLoadPage.vue'),
  ),
]

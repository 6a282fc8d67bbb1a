/*
 * Lists the routes of the account pages: login, settings, personal data, security and help. Each
 * entry gives `page` a path, a name, a title and a function that imports the component, so a
 * page's code is not loaded before that function is called.
 */
import { page } from '@/utils/route'

/**
 * Names must stay unique, as vue-router identifies a route by its name; titles may repeat, as they
 * do for the two steps of changing the phone number. The path "/questionNew/detail" is also
 * written into the links that `sharedAnswer` builds, so renaming it here alone would break links
 * that were already sent.
 */
export default [
  page('/login', 'login', '登录', () => import('./LoginPage.vue')),
  page('/userCenter', 'userCenter', '个人中心', () => import('./UserCenterPage.vue')),
  page('/setting', 'setting', '设置', () => import('./SettingPage.vue')),
  page(
    '/accountSecurity',
    'accountSecurity',
    '账号与安全',
    () => import('./security/AccountSecurityPage.vue'),
  ),
  page('/cancelAccount', 'cancelAccount', '注销账号', () => import('./security/CancelAccountPage.vue')),
  page('/myInfo', 'myInfo', '个人资料', () => import('./MyInfoPage.vue')),
  page('/portraitEditor', 'portraitEditor', '更换头像', () => import('./PortraitEditorPage.vue')),
  page('/resetPhone', 'resetPhone', '修改手机号', () => import('./security/ResetPhonePage.vue')),
  page('/resetPhoneTwo', 'resetPhoneTwo', '修改手机号', () => import('./security/ResetPhoneTwoPage.vue')),
  page('/resetPassword', 'resetPassword', '修改密码', () => import('./security/ResetPasswordPage.vue')),
  page('/occupation', 'occupation', '工作选择', () => import('./OccupationPage.vue')),

  page('/common/questioncj', 'questioncj', '帮助', () => import('./help/QuestioncjPage.vue')),
  page('/common/questioninfo', 'questioninfo', '帮助详情', () => import('./help/QuestioninfoPage.vue')),

  page('/questionNew/index', 'questionNew', '常见问题', () => import('./help/QuestionNewPage.vue')),
  page(
    '/questionNew/detail',
    'questionNewDetail',
    '常见问题详情',
    () => import('./help/QuestionNewDetailPage.vue'),
  ),
]

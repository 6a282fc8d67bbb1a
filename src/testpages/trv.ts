/*
 * Offers numbered buttons for a series of native calls, from user data and photos to the tab bar
 * and comments. The rows go to addCalls, which runs each at a press; the two photo rows share
 * showPhotos, while the others alert the raw answer.
 */
import { addCalls, sample } from './buttons'

const { mobile, name, title, content } = sample

function showPhotos({
  code,
  data,
  message,
}: {
  code: unknown
  data?: { image: string }[]
  message?: string
}) {
  // The comparison is strict: a numeric 0 would count as a failure and alert the message.
  if (code !== '0') return alert(message)
  // Just the first picture is displayed, but the alert counts them all: three photos show data[0]
  // and report 3. With none, the old picture stays and the count is 0.
  if (data?.length) document.querySelector('img')!.src = `data:image/png;base64,${data[0].image}`
  alert(`一共选择了${data?.length ?? 0}张`)
}

addCalls([
  ['1.获取用户ID与Token(测试通过)', 'information', 'getCurrentUserInfo'],
  ['2.获取当前城市名称与坐标(测试通过)', 'location', 'getCityName'],
  ['3.切换当前所在城市(测试通过)', 'location', 'changeCurrentLocation'],
  ['4.从相机选择(单选)(测试通过)', 'system', 'pickPhoto', { source: '1', max: '9' }, showPhotos],
  ['5.从相册选择(多选)(测试通过)', 'system', 'pickPhoto', { source: '0', max: '9' }, showPhotos],
  ['6.选择位置(测试通过)', 'location', 'pickLocation'],
  ['7.拨打电话(测试通过)', 'system', 'call', { mobile }],
  [
    '8.显示分享菜单(测试通过)',
    'information',
    'showShareMenu',
    { id: '1', collect_status: '0', title, content },
  ],
  ['9.进入聊天界面(前提是环信已注册用户)(测试通过)', 'information', 'goToChat', { mobile, name }],
  ['10.模拟进入二级界面(测试通过)', 'system', 'showTabBar', { flag: '0' }],
  ['11.模拟回到主界面(测试通过)', 'system', 'showTabBar', { flag: '1' }],
  ['12.页面初始化完成(测试通过)', 'system', 'initDone'],
  ['13.跳转外部网页(测试通过)', 'system', 'openAppBrowser', { url: 'https://example.com/' }],
  ['14.对资讯进行评论', 'information', 'comment', { id: '1' }],
  ['15.对资讯的评论进行回复', 'information', 'reply', { id: '1', name, userId: '1', commentId: '2' }],
])

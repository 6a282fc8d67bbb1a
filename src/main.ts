import dayjs from 'dayjs'
import 'dayjs/locale/zh-cn'
import 'nprogress/nprogress.css'
import 'vant/lib/index.css'
import '@/shell/theme.css'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { jsbridge } from '@/api/jsbridge'
import { loadMapApi } from './api/map/mapLoader'
import { setLoginPage } from '@/api/session'
import { afterFirstPage } from '@/shell/afterFirstPage'
import { describePhone, readWebVersion } from '@/shell/appInfo'
import { installCallbacks } from '@/shell/callbacks'
import { outliveFullStore } from '@/shell/fullStore'
import RootView from '@/shell/RootView.vue'
import { makeRouter } from '@/shell/router'
import { transientKeys } from '@/shell/transientKeys'
import { beginRoleWork } from '@/shell/withRoleWork'
import { storedDiggerConfig } from '@/store/diggerConfig'

dayjs.locale('zh-cn')
// Set first: the router's first navigation, the requests and the stores all read it.
window.trv_app = /QQJSSDK/i.test(navigator.userAgent)
outliveFullStore()
// Pinia's `$patch` needs it; Chrome 87 and Safari 14 lack it.
if (!('hasOwn' in Object))
  Object.assign(Object, { hasOwn: (one: object, key: string) => ({}).hasOwnProperty.call(one, key) })

const app = createApp(RootView).use(createPinia())
const router = makeRouter()
setLoginPage(() => void router.push('/login'))

installCallbacks(router)
for (const key of transientKeys) localStorage.removeItem(key)
describePhone()
readWebVersion()
window.effectiveTime = storedDiggerConfig().effectiveTime || false
window.TRV_SCAN_PAGE = Boolean(localStorage.getItem('TRV_SCAN_PAGE'))

beginRoleWork()
app.use(router).mount('#app')
jsbridge.LoadingCompleted({})
void loadMapApi()
// In a timer, so that the first page is painted first.
const goOn = () => void setTimeout(afterFirstPage)
router.isReady().then(goOn, goOn)

import { ref } from 'vue'

const invitationLink = (address: string) => `trv://jionProject?url=${address}`

/** What public pages offer to those who may not have the app yet. `appLink` hands an address to the app. */
export function useAppDownload(appLink = invitationLink) {
  const { userAgent } = navigator
  const isApple = /iPhone|iPad|iPod|iOS/i.test(userAgent)
  const isAndroid = /Android/i.test(userAgent)
  const isChat = /MicroMessenger| QQ/i.test(userAgent)
  /** Chat apps' browsers block app links and downloads, so a hint shows how to open a real browser. */
  const hint = ref(false)

  /** An installed app opens the page; without one the browser stays here. */
  function openInApp(address = window.location.href) {
    window.location.href = appLink(address)
  }

  return {
    hint,
    label: isApple ? 'ios下载' : '安卓下载',
    icon: `static/images/${isApple ? 'ios' : 'ard'}.png`,
    arrive(address?: string) {
      hint.value = isChat
      openInApp(address)
    },
    tryAgain() {
      if (isChat) hint.value = true
      else openInApp()
    },
    download() {
      const { androidAppUrl, iosAppUrl } = window.AppBaseConfig
      const url = isAndroid ? androidAppUrl : isApple && iosAppUrl
      if (isChat) hint.value = true
      else if (url) window.location.href = url
    },
  }
}

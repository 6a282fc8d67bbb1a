import { computed, onBeforeUnmount, ref, watch, type Ref } from 'vue'
import { sourceOf, startOf, timeAt, type Cue, type Recording } from './recordings'

const RETRIES = 3

/** Plays the files of a day one after another, from the cue on, and tells the real time that they show. */
export function usePlayback(
  video: Readonly<Ref<HTMLVideoElement | null>>,
  cue: Ref<Cue>,
  files: () => Recording[],
  tell: (realTime?: number) => void,
) {
  const file = computed((): Recording | undefined => files()[cue.value.index])
  const state = ref<'loading' | 'playing' | 'refused' | 'retrying' | 'failed' | 'ended'>('loading')
  const isPaused = ref(true)
  const position = ref(0)
  const length = ref(0)
  let errors = 0
  let retry: ReturnType<typeof setTimeout>

  function play() {
    video.value!.play().catch(({ name }) => {
      // A phone that saves power plays only after a tap. Other failures come as events.
      if (name === 'NotAllowedError') state.value = 'refused'
    })
  }

  function seek() {
    video.value!.currentTime = position.value
    play()
  }

  function open() {
    video.value!.src = sourceOf(file.value!)
    video.value!.load()
  }

  /** Removing the source also makes the browser stop downloading. */
  function stop() {
    clearTimeout(retry)
    video.value!.removeAttribute('src')
    video.value!.load()
    isPaused.value = true
    state.value = 'loading'
    length.value = 0
    tell()
  }

  function playCue() {
    clearTimeout(retry)
    errors = 0
    position.value = cue.value.position
    if (!file.value) return stop()
    const element = video.value!
    if (element.getAttribute('src') === sourceOf(file.value) && element.readyState && !element.error) {
      state.value = 'playing'
      return seek()
    }
    // Between two files the last picture stays.
    if (state.value !== 'playing') state.value = 'loading'
    open()
  }

  // Some may still come when the element is gone.
  const events = {
    loadedmetadata: () => video.value && seek(),
    play: () => (isPaused.value = false),
    pause: () => (isPaused.value = true),
    playing() {
      state.value = 'playing'
      errors = 0
    },
    timeupdate() {
      if (!video.value?.readyState || !file.value) return
      position.value = video.value.currentTime
      length.value = video.value.duration
      tell(timeAt(file.value, position.value, length.value))
    },
    ended() {
      const next = cue.value.index + 1
      if (next < files().length) cue.value = startOf(next)
      else state.value = 'ended'
    },
    error() {
      if (!video.value) return
      isPaused.value = true
      state.value = ++errors > RETRIES ? 'failed' : 'retrying'
      clearTimeout(retry)
      if (state.value === 'retrying') retry = setTimeout(open, 1000)
    },
  }

  watch([video, cue, file], () => video.value && playCue(), { flush: 'post' })
  onBeforeUnmount(stop)

  return { file, state, isPaused, position, length, play, events }
}

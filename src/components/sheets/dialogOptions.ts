import type { Sending } from '@/composables/useSending'

/** The options that every dialog takes. */
export interface DialogOptions extends Omit<Sending, 'pause'> {
  title?: string
  /** An empty text hides the button. */
  confirmText?: string
  /** An empty text hides the button. */
  cancelText?: string
  /** Confirming destroys something: its button is red. */
  danger?: boolean
  /** Like `danger`, for the left button. */
  cancelDanger?: boolean
  /** Confirming places a call: its button shows a phone. */
  calls?: boolean
  /** A cross beside the title and a tap outside close it too. */
  closable?: boolean
  /** Runs on confirm; the dialog is busy until it settles. A failure shows a toast and keeps it open. */
  action?: () => unknown
  /** Like `action`, for the left button. */
  cancelAction?: () => unknown
  /** Only for the button and the cross, not when the page is left. */
  onCancel?: () => unknown
}

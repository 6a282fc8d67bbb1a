import type { Wording } from '@/utils/failure'

/** What every dialog can be told. */
export interface DialogOptions {
  title?: string
  /** Empty for no such button. */
  confirmText?: string
  /** Empty for no such button. */
  cancelText?: string
  /** Confirming destroys something: its button is red. */
  danger?: boolean
  /** The same for the left button. */
  cancelDanger?: boolean
  /** Confirming places a call: its button shows a phone. */
  calls?: boolean
  /** A cross beside the title and a tap outside close it too. */
  closable?: boolean
  /** Keeps the dialog busy until it has settled. A failure is told, and the dialog stays. */
  action?: () => unknown
  /** The same for the left button. */
  cancelAction?: () => unknown
  /** For this many milliseconds after an action no other begins. */
  rest?: number
  wording?: Wording
  /** Only for the button and the cross, not when the page is left. */
  onCancel?: () => unknown
}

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
  /** Confirming places a call: its button shows a phone. */
  calls?: boolean
  /** Keeps the dialog busy until it has settled. A failure is told, and the dialog stays. */
  action?: () => unknown
  wording?: Wording
  /** Only for the button, not when the page is left. */
  onCancel?: () => unknown
}

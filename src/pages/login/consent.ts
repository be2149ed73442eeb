import { reactive } from 'vue'

/** The teacher's consent to the two agreements, which every sign-in method requires. */
export function useConsent() {
  let waiting: (() => unknown) | undefined

  const consent = reactive({
    given: false,
    /** Whether the sheet that asks for it is open. */
    asking: false,
    /** Runs the action now, or as soon as the teacher consents in the sheet. */
    before(action: () => unknown) {
      if (consent.given) return action()
      waiting = action
      consent.asking = true
    },
    give() {
      consent.given = true
    },
    toggle() {
      consent.given = !consent.given
    },
    dismiss() {
      consent.asking = false
    },
    giveAndContinue() {
      consent.given = true
      consent.asking = false
      return waiting?.()
    },
  })
  return consent
}

export type Consent = ReturnType<typeof useConsent>

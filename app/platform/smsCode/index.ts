/**
 * Waits for an SMS that brings a sign-in code for this address, and which the user agrees to share.
 * Browsers take it only from messages whose last line is "@host #1234". Without such a message, or
 * where the browser knows nothing of them, there is no code.
 */
export const listenOTP = async (): Promise<string | undefined> => {
  removeOTPListener()
  if (!("OTPCredential" in globalThis)) return undefined
  const listener = new AbortController()
  listening = listener
  const credential = await navigator.credentials
    .get({ otp: { transport: ["sms"] }, signal: listener.signal } as CredentialRequestOptions)
    .catch(() => null)
  return (credential as { code?: string } | null)?.code
}

/** Whoever waits gets no code. */
export const removeOTPListener = (): void => listening?.abort()

let listening: AbortController | undefined
